#include "toolkit/MaterialRow.h"

#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

// In design units.
constexpr double CellPitch = 80;
constexpr double CountTop = 34, CountHeight = 30, CountSize = 24;
constexpr Colour Enough = 0x33ff33, Short = 0xff3300;

} // namespace

Colour Material::colour() const
{
    return isEnough() ? Enough : Short;
}

std::vector<Material> itemMaterials(const Value& costs)
{
    std::vector<Material> materials;
    costs.each([&](std::string_view id, const Value& needed) {
        if (kindOfId(id, true) == ObjectKind::Item)
            materials.push_back({frameOf(id), DataModel::roleItemList[id]["num"].toInt(), needed.toInt()});
    });
    return materials;
}

void MaterialRow::build()
{
    BaseSprite::build();
    const double left = -CellPitch * (_cells - 1) / 2;
    for (int i = 0; i < _cells; ++i)
        putImage("evo_item_bg", left + i * CellPitch);
    _shown = put(make<BaseSprite>());
    double x = left;
    for (const Material& material : _materials) {
        _shown->put(material.frame, x);
        const std::string count = std::to_string(material.held) + '/' + std::to_string(material.needed);
        _shown->put(
            make<QuadText>(count, CountSize, material.colour(), CellPitch, CountHeight), x - CellPitch / 2, CountTop);
        x += CellPitch;
    }
}

bool MaterialRow::isComplete() const
{
    return std::ranges::all_of(_materials, &Material::isEnough);
}
