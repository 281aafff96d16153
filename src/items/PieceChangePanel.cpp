#include "items/PieceChangePanel.h"

#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "core/TextTransformUtils.h"
#include "toolkit/RareHandler.h"

#include <algorithm>

namespace {

enum Text { NothingBetter = 10063, LevelLabel = 10132 };
constexpr int LostLevels = 5;
constexpr std::size_t ShownAttributes = 2;
constexpr double FrameScale = 1.6; // the places are made for cards

} // namespace

PieceChangePanel::PieceChangePanel(Look look, int piece) : TransformPanel(std::move(look))
{
    if (const Value owned = DataModel::roleEquipList[piece]; !owned.isNull()) {
        _curequip = owned["id"].text();
        _hero = owned["role_card_id"];
    }
}

Ref<EquipObject> PieceChangePanel::piece() const
{
    return DataModel::roleEquipList[_curequip].as<EquipObject>();
}

std::string PieceChangePanel::refusal()
{
    return piece() && !after().picture ? getText(NothingBetter) : "";
}

int PieceChangePanel::levelAfter() const
{
    return std::max(0, piece()->level - LostLevels);
}

TransformPanel::Side PieceChangePanel::side(Ref<GameFrame> frame, const std::string& name, int level,
    const Value& attributes, const EquipObject::Given& values) const
{
    frame->setScale(FrameScale);
    Side side{frame, {{name, ""}, {getText(LevelLabel) + ": ", std::to_string(level)}}};
    std::vector<std::string> keys = attributes.keys();
    keys.resize(std::min(keys.size(), ShownAttributes));
    for (const std::string& key : keys)
        side.lines.push_back({RareHandler::getAtuName(key), std::to_string(values[key])});
    return side;
}

std::vector<Material> PieceChangePanel::materialsFrom(const Value& costs) const
{
    std::vector<Material> materials;
    costs.each([&](std::string_view id, const Value& needed) {
        if (kindOfId(id) != ObjectKind::Equip) {
            for (Material& item : itemMaterials(Value::object({{id, needed}})))
                materials.push_back(std::move(item));
            return;
        }
        const auto pieces = DataModel::roleEquipList.items();
        const auto copies = std::ranges::count_if(pieces, [&](const Value& owned) {
            const auto copy = owned.as<EquipObject>();
            return copy && Value(copy->equip_id).same(id) && isFreeCopy(*copy);
        });
        materials.push_back({frameOf(id), static_cast<int>(copies), needed.toInt()});
    });
    return materials;
}
