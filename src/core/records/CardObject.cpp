#include "core/records/CardObject.h"

#include "core/CardForms.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/MergedRecord.h"
#include "core/records/SigilObject.h"
#include "core/records/SkillObject.h"

#include <algorithm>

namespace {

bool areSkinsOpen()
{
    return DataModel::userObject && DataModel::userObject->reachOpenLv(DataModel::setting("open_skin_level").toInt());
}

} // namespace

const FieldTable& CardObject::fieldTable()
{
    static const FieldTable table(BaseObject::fieldTable(),
        {MEMBERS(CardObject, id, card_id, place, level, exp, evo_level, break_level, lock, role_skill_id,
             role_InitiativeSkill_id, role_PassiveSkill_id, role_SecondPassive_id, role_SecondPassive_state, group,
             role_curSkin, equip_summon, summon_state, name, initskill, heroRank, eatFirst, isEvo, commander, reinforce,
             isChoose),
            {property<CardObject, &CardObject::rare>("rare"), property<CardObject, &CardObject::skill>("skill"),
                property<CardObject, &CardObject::sort_priority>("sort_priority"),
                property<CardObject, &CardObject::growAdvice>("growAdvice"),
                property<CardObject, &CardObject::curSkin, &CardObject::setCurSkin>("curSkin"),
                property<CardObject, &CardObject::curHeroConfig>("curHeroConfig"),
                property<CardObject, &CardObject::sell_price>("sell_price"),
                property<CardObject, &CardObject::intel>("intel")}});
    return table;
}

// --- Construction and storage

void CardObject::build()
{
    BaseObject::build();
    const int own = id;
    const Value members = group;
    setObject(heroRow());
    setName();
    id = own;
    group = members;
    pillModel->id = own;
}

void CardObject::setName()
{
    const bool hasGrown = evo_level > 0 || break_level > 0;
    name = (hasGrown ? formRow(card_id, evo_level, break_level) : heroRow())["name"].text();
}

void CardObject::updateCard(const Value& data)
{
    const auto card = make<CardObject>(data["card"]);
    card->upValueBySkin();
    if (const auto before = DataModel::roleCardList[card->id].as<CardObject>()) {
        card->equips = before->equips; // the reply does not tell what he wears
        card->sigilInfo = before->sigilInfo;
        card->upValueBySigil();
    }
    DataModel::roleCardList.set(card->id, card);

    card->fosters = make<FosterObject>(data["foster"]);
    DataModel::roleFosterList.set(card->fosters->id, card->fosters);
    const auto skill = mergedRecord<SkillObject>(data["skill"], DataModel::skillList[data["skill"]["skill_id"]]);
    DataModel::roleSkillList.set(skill->id, skill);
    card->blood = make<BloodObject>(data["blood"]);
    DataModel::roleBloodList.set(card->blood->id, card->blood);
    card->pillModel = make<RolePillObject>(data["pill"]);
    DataModel::roleCardPill.set(card->pillModel->id, card->pillModel);
}

void CardObject::deleteCard()
{
    for (const auto& equip : equips)
        equip->resetEquip();
    const auto worn = sigilInfo;
    for (const int sigil : worn)
        if (const auto record = DataModel::roleSigilList[sigil].as<SigilObject>())
            record->resetSigilPos();
    for (const auto& [place, support] : DataModel::reinforcement.entries())
        if (support["card"]["id"].same(id))
            DataModel::reinforcement.remove(place);
    BeastObject::freeFrom(id);
    DataModel::roleCardList.remove(Value(id).text());
    for (const char* table : {"roleCardList", "roleEquipList", "roleSigilList"}) // what the hero wore is free
        hub().noteChange(table);
}

// --- Forms and looks

Value CardObject::heroRow() const
{
    return DataModel::cardList[card_id];
}

Value CardObject::curHeroConfig() const
{
    return formRow(card_id, evo_level);
}

int CardObject::curSkin() const
{
    return role_curSkin != 0 ? role_curSkin : curHeroConfig()["id"].toInt();
}

int CardObject::sell_price() const
{
    return wholeNumber(heroRow()["sell"].toInt() * double(level));
}

std::string CardObject::cardShowSkin(const Value& id, int evo, int skin, int breakLevel)
{
    if (!areSkinsOpen())
        return formRow(id, evo)["className"].text();
    return (skin != 0 ? DataModel::cardList[skin] : formRow(id, evo, breakLevel))["className"].text();
}

bool CardObject::canSkinChange() const
{
    return areSkinsOpen() && !heroRow()["skin"][0].isNull();
}

bool CardObject::haveSkin(const Value& skin) const
{
    const std::string method = skin["method"].text();
    if (method == "evo")
        return skin["cost"].toInt() <= evo_level;
    if (method == "gold" || method == "personal")
        return contains(DataModel::roleSkinSPList[card_id], skin["id"]);
    return method == "init";
}

void CardObject::upValueBySkin()
{
    role_addValue = Value::object();
    DataModel::roleSkinSPList[card_id].each([&](std::string_view, const Value& skin) {
        DataModel::cardList[skin]["evoChange"][0].each([&](std::string_view attribute, const Value& value) {
            role_addValue.set(attribute, value.toInt()); // looks do not add up
        });
    });
}

// --- Sigils

void CardObject::equipSigil(int sigil, int pos)
{
    if (pos < 0 || pos >= static_cast<int>(sigilInfo.size()))
        return;
    if (const auto before = DataModel::roleSigilList[sigilInfo[pos]].as<SigilObject>())
        before->resetSigilPos();
    sigilInfo[pos] = sigil;
}

void CardObject::removeSigilById(int sigil)
{
    if (sigil != 0)
        std::ranges::replace(sigilInfo, sigil, 0);
}

void CardObject::upValueBySigil()
{
    _sigils = Value::object();
    for (const int id : sigilInfo)
        if (const auto sigil = DataModel::roleSigilList[id].as<SigilObject>()) {
            const std::string type = sigil->itemConfig()["type"].text();
            _sigils.set(type, _sigils[type].toNumber() + sigil->getAddValueByLv(sigil->level));
        }
}

std::vector<std::string> CardObject::cardEquipSigilType(std::string_view except) const
{
    std::vector<std::string> types;
    for (const int id : sigilInfo)
        if (const auto sigil = DataModel::roleSigilList[id].as<SigilObject>()) {
            const std::string type = sigil->itemConfig()["type"].text();
            if (type != except && std::ranges::find(types, type) == types.end())
                types.push_back(type);
        }
    return types;
}
