#include "core/records/EquipObject.h"

#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "core/records/JewelObject.h"
#include "engine/data/WholeNumber.h"

#include <cmath>

namespace {

constexpr int HighestRefinement = 10;

int unwornPieces(int equipId)
{
    int count = 0;
    DataModel::roleEquipList.each([&](std::string_view, const Value& piece) {
        count += piece["equip_id"].toInt() == equipId && piece["role_card_id"].toInt() == 0;
    });
    return count;
}

} // namespace

const FieldTable& EquipObject::fieldTable()
{
    static const FieldTable table(BaseObject::fieldTable(),
        {MEMBERS(EquipObject, id, equip_id, type, use_flg, role_card_id, level, refine_level, refine_count,
             juexing_level, rare, order, stage, isChoose, jewel_id),
            {property<EquipObject, &EquipObject::isStrong, &EquipObject::setIsStrong>("isStrong"),
                property<EquipObject, &EquipObject::sell_price>("sell_price")}});
    return table;
}

Value EquipObject::row() const
{
    return DataModel::equipList[equip_id];
}

void EquipObject::setIsStrong(bool)
{
    _isStrong = row()["isStrong"].isSet();
}

int EquipObject::sell_price() const
{
    return row()["sell"].toInt();
}

EquipObject::Given EquipObject::given(int hero, int refinements) const
{
    const Value piece = row();
    Given given{piece["prop"], piece["propRate"], level, {}, 1, {}};
    if (const Value awakening = piece["breakId"]; awakening.isSet())
        given.awakening = DataModel::equipBreakList[awakening]["prop"][juexing_level];
    if (const int refined = refine_level + refinements; refined >= 1 && refined <= HighestRefinement)
        given.refinement = 1 + DataModel::parsedSetting("refineUp")[refined - 1].toNumber() / 100;
    if (hero != 0 && contains(piece["character"], hero))
        given.wearer = piece["propPlus"];
    return given;
}

int EquipObject::Given::operator[](std::string_view attribute) const
{
    double value = 0;
    if (const double start = base[attribute].toNumber(); start != 0)
        value = wholeNumber(start) + double(level) * growth[attribute].toInt();
    value += awakening[attribute].toInt();
    return wholeNumber(std::trunc(value * refinement) + wearer[attribute].toInt());
}

void EquipObject::addJewels(Gains& gains) const
{
    if (DataModel::setting("OpenJewel").toInt() == 0)
        return;
    jewel_id.each([&](std::string_view, const Value& id) {
        if (const auto jewel = DataModel::roleJewelList[id].as<JewelObject>())
            gains.add(jewel->gifts());
    });
}

int EquipObject::getJewelAttr(std::string_view attribute) const
{
    Gains gains;
    addJewels(gains);
    return gains.wholeSumOf(attribute);
}

void EquipObject::resetEquip()
{
    role_card_id = 0;
    use_flg = 0;
}

bool EquipObject::checkCanSmelt() const
{
    const Value piece = row();
    if (piece["combine"].same("") && piece["combine"].isText())
        return true;
    bool enough = true;
    piece["needItem"].each([&](std::string_view id, const Value& count) {
        const bool isEquip = kindOfId(id) == ObjectKind::Equip;
        const int have = isEquip ? unwornPieces(Value(id).toInt()) : DataModel::roleItemList[id]["num"].toInt();
        enough &= have >= count.toInt();
    });
    return enough;
}

bool EquipObject::checkHasJewel() const
{
    bool has = false;
    jewel_id.each([&](std::string_view, const Value& id) { has |= id.toInt() != 0; });
    return has;
}
