#include "core/records/SigilObject.h"

#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "core/records/MergedRecord.h"

#include <algorithm>

namespace {

constexpr int HighestLevel = 10;

struct Quality {
    Colour colour;
    int name; // text
};

// From 2 on; all others count as the lowest.
constexpr Quality qualities[] = {{0x3EFD3E, 18001}, {0x33CCFF, 18002}, {0xB542C3, 18003}, {0xEC7644, 18004}};
constexpr Quality lowest = {0xFFFFFE, 18005};

const Quality& qualityOf(int quality)
{
    const int place = quality - 2;
    return place >= 0 && place < static_cast<int>(std::size(qualities)) ? qualities[place] : lowest;
}

struct AttributeName {
    std::string_view attribute;
    int name; // text
};
constexpr AttributeName attributeNames[] = {
    {"atk", 17000},
    {"skill_atk", 17001},
    {"magic_atk", 17005},
    {"hp", 17017},
    {"mp_recover", 17007},
    {"def", 17003},
    {"skill_def", 17002},
    {"magic_def", 17006},
    {"crit_value", 17010},
    {"avoid_value", 17009},
    {"hit_value", 17008},
    {"sp", 18006},
    {"apart", 18007},
    {"tenacity", 17101},
    {"intel", 17014}, // these two only beasts give
    {"energy", 17015},
};
constexpr int UnknownAttribute = 10138;

} // namespace

const FieldTable& SigilObject::fieldTable()
{
    static const FieldTable table(BaseObject::fieldTable(),
        {MEMBERS(SigilObject, exp, id, level, placeid, role_card_id, role_id, sigil_id),
            {property<SigilObject, &SigilObject::quality>("quality"),
                property<SigilObject, &SigilObject::itemConfig>("itemConfig")}});
    return table;
}

Value SigilObject::itemConfig() const
{
    return DataModel::sigilList[sigil_id];
}

double SigilObject::getAddValueByLv(int level) const
{
    const Value row = itemConfig(), type = row["type"];
    return row["value"][type].toNumber() + (std::clamp(level, 1, HighestLevel) - 1) * row["upValue"][type].toNumber();
}

void SigilObject::resetSigilPos()
{
    if (const auto card = DataModel::roleCardList[role_card_id].as<CardObject>())
        card->removeSigilById(id);
    placeid = -1;
    role_card_id = "0";
}

void SigilObject::updateSigil(const Value& record)
{
    if (!record["id"].isNull())
        DataModel::roleSigilList.set(
            record["id"].text(), mergedRecord<SigilObject>(record, DataModel::sigilList[record["sigil_id"]]));
}

std::vector<Ref<SigilObject>> SigilObject::getAllIdleSigil()
{
    std::vector<Ref<SigilObject>> idle;
    DataModel::roleSigilList.each([&](std::string_view, const Value& record) {
        if (const auto sigil = record.as<SigilObject>(); sigil && Value(sigil->role_card_id).toInt() == 0)
            idle.push_back(sigil);
    });
    return idle;
}

Colour SigilObject::getColorByQuality(int quality)
{
    return qualityOf(quality).colour;
}

std::string SigilObject::getChineseByQuality(int quality)
{
    return getText(qualityOf(quality).name);
}

std::string SigilObject::getPropNameByStr(std::string_view attribute)
{
    const auto found = std::ranges::find(attributeNames, attribute, &AttributeName::attribute);
    return getText(found == std::end(attributeNames) ? UnknownAttribute : found->name);
}
