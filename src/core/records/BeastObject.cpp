#include "core/records/BeastObject.h"

#include "core/DataModel.h"
#include "core/LevelWalk.h"
#include "engine/data/WholeNumber.h"

#include <algorithm>
#include <cmath>

std::vector<Value> BeastObject::owned()
{
    constexpr int most = 10;
    std::vector<Value> beasts;
    for (int id = 1; id <= most; ++id)
        if (const Value beast = DataModel::roleBeastList[id]; !beast.isNull())
            beasts.push_back(beast);
    return beasts;
}

const FieldTable& BeastObject::fieldTable()
{
    static const FieldTable table(BaseObject::fieldTable(),
        {MEMBERS(BeastObject, beast, exp),
            {property<BeastObject, &BeastObject::level>("level"), property<BeastObject, &BeastObject::expPro>("expPro"),
                property<BeastObject, &BeastObject::itemConfig>("itemConfig")}});
    return table;
}

int BeastObject::level() const
{
    return walkLevels(DataModel::levelList, "beastExp", exp).level;
}

double BeastObject::expPro() const
{
    const auto [level, rest] = walkLevels(DataModel::levelList, "beastExp", exp);
    const double needed = DataModel::levelList[level]["beastExp"].toNumber();
    return needed > 0 ? std::min(rest / needed, 1.0) : 1; // the last level can be overfull
}

Value BeastObject::itemConfig() const
{
    return DataModel::beast[beast];
}

GrowingGains BeastObject::gains() const
{
    const Value row = itemConfig();
    return {row["buffStart"], row["buffGrow"], level()};
}

Value BeastObject::getAllPropAttr() const
{
    Value all = Value::object();
    const GrowingGains gains = this->gains();
    gains.start.each([&](std::string_view attribute, const Value&) { all.set(attribute, gains[attribute]); });
    return all;
}

Value BeastObject::getBloodByNinja(int card) const
{
    const Value row = itemConfig(), liked = row["ninjaSP"];
    return card != 0 && (contains(liked[0], card) || contains(liked[1], card)) ? row["blood"] : Value();
}

bool BeastObject::isSeal() const
{
    return contains(DataModel::beastSealList, beast);
}

bool BeastObject::isCurSealNinja(const Value& ownedCard) const
{
    return DataModel::beastContainer[ownedCard]["beast"].same(beast);
}

int BeastObject::getBeastStatus(const Value& ownedCard)
{
    return DataModel::beastContainer[ownedCard]["beast"].toInt();
}

BeastObject::Sealed BeastObject::sealedInto(const Value& ownedCard)
{
    const Value seal = DataModel::beastContainer[ownedCard];
    const auto sealed = DataModel::roleBeastList[seal["beast"]].as<BeastObject>();
    if (!sealed)
        return {};
    return {sealed->gains(), DataModel::parsedSetting("sealCost")[seal["type"]][2].toNumber()};
}

int BeastObject::Sealed::operator[](std::string_view attribute) const
{
    const int value = beast[attribute];
    return wholeNumber(std::ceil(value * seal + value));
}

void BeastObject::takeSeals(const Value& seals)
{
    DataModel::beastContainer = Value::object();
    seals["sealData"].each([](std::string_view card, const Value& seal) { DataModel::beastContainer.set(card, seal); });
    DataModel::beastSealList = seals["beastSeal"];
}

void BeastObject::freeFrom(const Value& ownedCard)
{
    const int freed = getBeastStatus(ownedCard);
    if (freed == 0)
        return;
    Value others = Value::list();
    for (const Value& beast : DataModel::beastSealList.items())
        if (!beast.same(freed))
            others.push(beast);
    DataModel::beastSealList = others;
    DataModel::beastContainer.remove(ownedCard.text());
}

std::string BeastObject::getALMS(const Value& beast, int exp)
{
    if (exp < 0)
        exp = DataModel::roleBeastList[beast]["exp"].toInt();
    return DataModel::levelList[walkLevels(DataModel::levelList, "beastExp", exp).level]["alms"].text();
}
