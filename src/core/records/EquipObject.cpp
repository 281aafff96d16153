#include "core/records/EquipObject.h"

#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "core/records/JewelObject.h"

namespace {

constexpr int HighestRefinement = 10;

bool contains(const Value& list, int wanted)
{
    bool found = false;
    list.each([&](std::string_view, const Value& item) { found |= item.toInt() == wanted; });
    return found;
}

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
                                  {MEMBERS(EquipObject, id, equip_id, type, use_flg, role_card_id, level, refine_level,
                                           refine_count, juexing_level, rare, order, stage, isChoose, jewel_id),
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
    _isStrong = row()["isStrong"].truthy();
}

int EquipObject::sell_price() const
{
    return row()["sell"].toInt();
}

int EquipObject::getAttribute(std::string_view attribute, int hero, int refinements) const
{
    const Value piece = row();
    int value = 0;
    if (const int base = piece["prop"][attribute].toInt(); base != 0)
        value = base + level * piece["propRate"][attribute].toInt();
    if (const Value awakening = piece["breakId"]; awakening.truthy())
        value += DataModel::equipBreakList[awakening]["prop"][juexing_level][attribute].toInt();

    const int refined = refine_level + refinements;
    if (value != 0 && refined >= 1 && refined <= HighestRefinement) {
        const double percent = DataModel::parsedSetting("refineUp")[refined - 1].toNumber();
        value = static_cast<int>(value * (1 + percent / 100));
    }
    if (hero != 0 && contains(piece["character"], hero))
        value += piece["propPlus"][attribute].toInt();
    return value;
}

std::vector<Value> EquipObject::jewelGifts() const
{
    std::vector<Value> gifts;
    if (DataModel::setting("OpenJewel").toInt() != 0)
        jewel_id.each([&](std::string_view, const Value& id) {
            if (const auto jewel = DataModel::roleJewelList[id].as<JewelObject>())
                gifts.push_back(jewel->gifts());
        });
    return gifts;
}

int EquipObject::getJewelAttr(std::string_view attribute) const
{
    int sum = 0;
    for (const Value& gift : jewelGifts())
        sum += gift[attribute].toInt();
    return sum;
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
