#include "core/records/CardObject.h"

#include "core/Bonds.h"
#include "core/CardForms.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Teams.h"
#include "core/records/MergedRecord.h"
#include "core/records/ReinforcementObject.h"
#include "core/records/ScrollObject.h"
#include "core/records/SigilObject.h"
#include "core/records/SkillObject.h"

#include <algorithm>
#include <span>

namespace {

// --- Battle attributes. Each is a sum of terms that is cut to a whole number after the first step
// and again after the second, which a support hero does not take. The order of the additions is the
// server's: another one would round differently.

enum class From { Nothing, Life, Body, Ninja, Magic, Mind };
enum class Term { Equipment, Normal, Evolution, Summons, Bloodline, Beast, Country };

constexpr double Defence = 0.7;         // body, ninja and magic count less in defence

constexpr Term lifeFirst[] = {Term::Equipment, Term::Evolution, Term::Normal, Term::Summons};
constexpr Term attackFirst[] = {Term::Equipment, Term::Normal, Term::Evolution, Term::Summons};
constexpr Term defenceFirst[] = {Term::Equipment, Term::Normal, Term::Summons};
constexpr Term tenacityFirst[] = {Term::Equipment, Term::Normal, Term::Beast, Term::Country, Term::Summons};
constexpr Term recoveryFirst[] = {Term::Normal, Term::Beast, Term::Evolution};
constexpr Term bloodThen[] = {Term::Bloodline, Term::Beast, Term::Country};
constexpr Term beastThen[] = {Term::Beast, Term::Country};

struct Formula {
    std::string_view attribute;
    const char* weight;                 // setting of its part in the fight score
    From from;
    double factor;
    std::span<const Term> first, then;
    bool isSupported = true;            // support heroes add to it
};

// In the order in which the fight score adds them.
const Formula formulas[] = {
    {"tenacity", "mod_tenacity", From::Nothing, 0, tenacityFirst, {}, false},
    {"avoid_value", "mod_avoid_value", From::Mind, 1, defenceFirst, beastThen},
    {"atk", "mod_atk", From::Body, 1, attackFirst, beastThen},
    {"skill_atk", "mod_skill_atk", From::Ninja, 1, attackFirst, beastThen},
    {"magic_atk", "mod_magic_atk", From::Magic, 1, attackFirst, beastThen},
    {"hp", "mod_hp", From::Life, 1, lifeFirst, bloodThen},
    {"magic_def", "mod_magic_def", From::Magic, Defence, defenceFirst, bloodThen},
    {"def", "mod_def", From::Body, Defence, defenceFirst, bloodThen},
    {"skill_def", "mod_skill_def", From::Ninja, Defence, defenceFirst, bloodThen},
    {"crit_value", "mod_crit_value", From::Mind, 1, attackFirst, beastThen},
    {"hit_value", "mod_hit_value", From::Mind, 1, attackFirst, beastThen},
    {"sp", "mod_sp", From::Nothing, 0, recoveryFirst, {}, false},
    {"mp_recover", "mod_mp_recover", From::Nothing, 0, recoveryFirst, {}, false},
};

const Formula* formulaOf(std::string_view attribute)
{
    const auto found = std::ranges::find(formulas, attribute, &Formula::attribute);
    return found == std::end(formulas) ? nullptr : found;
}

constexpr int FirstTitle = 10000;       // ids of country titles and science levels follow

bool areSkinsOpen()
{
    return DataModel::userObject && DataModel::userObject->reachOpenLv(DataModel::setting("open_skin_level").toInt());
}

// What several pieces of equipment or summons give.
template <class Given>
double sumOf(const std::vector<Given>& all, std::string_view attribute)
{
    double sum = 0;
    for (const Given& given : all)
        sum += given[attribute];
    return sum;
}

Gains soulGains(int ownedCard)
{
    Gains gains;
    for (const Value& soul : DataModel::getCardSouls(ownedCard).items())
        gains.add(soul);
    return gains;
}

Gains guildGains()
{
    return DataModel::familyObject ? DataModel::familyObject->gains() : Gains();
}

Gains cardBookGains()
{
    Gains gains;
    DataModel::roleCardBook.each([&](std::string_view, const Value& set) {
        if (set["state"].truthy())
            gains.add(DataModel::cardBookInfoList[set["id"]]["getProp"]);
    });
    return gains;
}

// Of the country's science and the player's title in it.
Gains countryGains()
{
    const Value own = DataModel::roleState["countryId"];
    if (own.toInt() == 0)
        return {};
    Gains gains;
    if (const int science = DataModel::countryState[own]["technology"].toInt(); science != 0)
        gains.add(DataModel::technology[FirstTitle + science]["iron"]);
    const int title = DataModel::roleState["title"].toInt();
    gains.add(DataModel::nationalTitleConfig[FirstTitle + title]["getProp"]);
    return gains;
}

} // namespace

const FieldTable& CardObject::fieldTable()
{
    static const FieldTable table(
        BaseObject::fieldTable(),
        {MEMBERS(CardObject, id, card_id, place, level, exp, evo_level, break_level, lock, role_skill_id,
                 role_InitiativeSkill_id, role_PassiveSkill_id, role_SecondPassive_id, role_SecondPassive_state, group,
                 role_curSkin, equip_summon, summon_state, name, initskill, heroRank, eatFirst, isEvo, commander,
                 reinforce, isChoose),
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
    card->name = card->heroRow()["name"].text();
    if (const auto before = DataModel::roleCardList[card->id].as<CardObject>()) {
        card->equips = before->equips;          // the reply does not tell what he wears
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
    for (const char* table : {"roleCardList", "roleEquipList", "roleSigilList"})      // what the hero wore is free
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
            role_addValue.set(attribute, value.toInt());        // looks do not add up
        });
    });
}

// --- Base values

Gains CardObject::evolution() const
{
    const Value row = heroRow();
    Gains gains;
    gains.addReached(row["evoChange"], evo_level);
    gains.addReached(row["breakChange"], break_level);
    return gains;
}

CardObject::Summons CardObject::summons() const
{
    Summons all;
    equip_summon.each([&](std::string_view, const Value& summon) {
        if (const auto record = DataModel::rolesummonlist[summon].as<SummonObject>())
            all.push_back(record->given(id));
    });
    return all;
}

double CardObject::baseBonus(std::string_view attribute) const
{
    return double(pillModel->getValueByAttr(attribute)) + role_addValue[attribute].toInt();
}

double CardObject::body(const Gains& evolution, const Summons& summons) const
{
    return heroRow()["body"].toNumber() + fosters->body_atk + evolution.sumOf("body") + baseBonus("body") +
           blood->body + sumOf(summons, "body");
}

double CardObject::ninja(const Gains& evolution, const Summons& summons) const
{
    return heroRow()["nn"].toNumber() + fosters->ninja_atk + evolution.sumOf("ninja") + baseBonus("ninja") +
           blood->ninja + sumOf(summons, "ninja");
}

double CardObject::magic(const Gains& evolution, const Summons& summons) const
{
    return heroRow()["magic"].toNumber() + fosters->magic_atk + evolution.sumOf("magic") + baseBonus("magic") +
           blood->magic + sumOf(summons, "magic");
}

double CardObject::getEnergy() const
{
    return heroRow()["energy"].toNumber() + fosters->mp + evolution().sumOf("energy") + baseBonus("energy") +
           blood->energy + getBeastValue("energy");
}

int CardObject::mind(const Gains& evolution, const Beasts& beasts) const
{
    return wholeNumber(heroRow()["intel"].toNumber() + baseBonus("intel") + fosters->intel + blood->intel +
                       beasts["intel"] + evolution.sumOf("intel"));
}

// --- Battle attributes

// Where his attributes come from. To find all this costs much more than to read it, and it is the same
// for all thirteen attributes, so a fight score finds it once.
struct CardObject::Sources {
    Gains evolution;
    Summons summons;
    Beasts beasts;
    double body, ninja, magic;
    int mind;
    std::vector<EquipObject::Given> equipment;
    std::vector<GrowingGains> scrolls;
    Gains souls, jewels, bonds, guild, cardBook, country;
    bool inTeam;

    explicit Sources(const CardObject& card) :
        evolution(card.evolution()), summons(card.summons()), beasts(card.beasts()),
        body(card.body(evolution, summons)), ninja(card.ninja(evolution, summons)),
        magic(card.magic(evolution, summons)), mind(card.mind(evolution, beasts)), scrolls(card.scrolls()),
        souls(soulGains(card.id)), bonds(card.bonds()), guild(guildGains()), cardBook(cardBookGains()),
        country(countryGains()), inTeam(card.inTeam())
    {
        for (const auto& equip : card.equips) {
            equipment.push_back(equip->given(card.card_id));
            equip->addJewels(jewels);
        }
    }
};

int CardObject::getAttribute(std::string_view attribute, bool asSupport) const
{
    return attributeFrom(Sources(*this), attribute, asSupport);
}

int CardObject::attributeFrom(const Sources& sources, std::string_view attribute, bool asSupport) const
{
    const Formula* formula = formulaOf(attribute);
    if (!formula)
        return 0;

    const auto fromBase = [&]() -> double {
        const double tenth = level / 10.0;      // not the same as dividing the product
        switch (formula->from) {
        case From::Life: {
            const Value row = heroRow();
            return row["hp"].toNumber() + wholeNumber(row["upHp"][evo_level].toNumber() * level);
        }
        case From::Body:
            return sources.body * tenth * formula->factor;
        case From::Ninja:
            return sources.ninja * tenth * formula->factor;
        case From::Magic:
            return sources.magic * tenth * formula->factor;
        case From::Mind:
            return sources.mind;
        case From::Nothing:
            break;
        }
        return 0;
    };
    const auto valueOf = [&](Term term) -> double {
        switch (term) {
        case Term::Equipment:
            return sumOf(sources.equipment, attribute) + sources.jewels.wholeSumOf(attribute);
        case Term::Normal:
            return normal(sources, attribute, asSupport);
        case Term::Evolution:
            return sources.evolution.sumOf(attribute);
        case Term::Summons:
            return sumOf(sources.summons, attribute);
        case Term::Bloodline:
            return bloodline(attribute);
        case Term::Beast:
            return sources.beasts[attribute];
        case Term::Country:
            return sources.country.sumOf(attribute);
        }
        return 0;
    };
    const auto add = [&](double sum, std::span<const Term> terms) {
        for (const Term term : terms)
            sum += valueOf(term);
        return wholeNumber(sum);
    };

    int value = add(fromBase(), formula->first);
    if (asSupport)
        return value;
    value = add(value, formula->then);
    return formula->isSupported && sources.inTeam ? wholeNumber(double(value) + support(attribute)) : value;
}

int CardObject::changeByLevel(std::string_view attribute, int newLevel)
{
    constexpr std::string_view grows[] = {"hp", "atk", "def", "skill_atk", "skill_def", "magic_atk", "magic_def"};
    if (std::ranges::find(grows, attribute) == std::end(grows))
        return 0;
    const int now = getAttribute(attribute);
    const int before = std::exchange(level, newLevel);
    const int then = getAttribute(attribute);
    level = before;
    return wholeNumber(std::abs(double(then) - now));
}

double CardObject::getFightScorce() const
{
    const Sources sources(*this);
    double score = 0;
    for (const Formula& formula : formulas)
        score += attributeFrom(sources, formula.attribute, false) * DataModel::setting(formula.weight).toNumber();
    return score;
}

// --- Terms

double CardObject::bloodline(std::string_view attribute) const
{
    return attribute == "hp"          ? blood->hp
           : attribute == "def"       ? blood->def
           : attribute == "skill_def" ? blood->skill_def
                                      : blood->magic_def;
}

CardObject::Beasts CardObject::beasts() const
{
    Beasts beasts{{}, BeastObject::sealedInto(id)};
    if (place != -1 && DataModel::userObject && DataModel::userObject->beastId != 0)
        if (const auto along = DataModel::roleBeastList[DataModel::userObject->beastId].as<BeastObject>())
            beasts.along = along->gains();
    return beasts;
}

int CardObject::getgroupBeast() const
{
    // Evasion, critical and hit contain the mind, so it counts three times.
    constexpr std::string_view counted[] = {"tenacity", "intel",      "avoid_value", "atk",       "skill_atk", "magic_atk",
                                            "hp",       "magic_def",  "def",         "skill_def", "intel",     "crit_value",
                                            "intel",    "hit_value",  "sp",          "mp_recover"};
    const Beasts given = beasts();
    double sum = 0;
    for (const std::string_view attribute : counted)
        sum += given[attribute];
    return wholeNumber(sum);
}

bool CardObject::inTeam() const
{
    if (DataModel::roleCardList[id].isNull())
        return false;
    bool isMember = false;
    Teams::current().each([&](std::string_view, const Value& card) { isMember |= contains(card["group"], id); });
    return isMember || place != -1;
}

int CardObject::support(std::string_view attribute) const
{
    double sum = 0;
    DataModel::reinforcement.each([&](std::string_view, const Value& place) {
        const auto hero = place["card"].as<CardObject>();
        if (!hero)
            return;
        if (const double part = hero->reinforce[card_id][attribute].toNumber(); part != 0)
            sum += hero->getAttribute(attribute, true) * part;
    });
    return wholeNumber(sum);
}

// What each of his bonds with others of the team gives, by attribute.
Gains CardObject::bonds() const
{
    if (place == -1)
        return {};
    std::set<int> heroes;
    std::vector<Value> ids, members;
    Teams::current().each([&](std::string_view, const Value& card) {
        heroes.insert(card["card_id"].toInt());
        ids.push_back(card["id"]);
        for (const Value& member : card["group"].items())
            members.push_back(member);
    });
    const auto isAmong = [](const std::vector<Value>& all, const Value& wanted) {
        return std::ranges::any_of(all, [&](const Value& one) { return one.same(wanted); });
    };
    // A fusion card has no bonds while one of its members stands beside it.
    if (!group.empty() && std::ranges::any_of(members, [&](const Value& member) { return isAmong(ids, member); }))
        return {};

    Gains gains;
    DataModel::fateList.each([&](std::string_view, const Value& bond) {
        if (contains(bond["cards"], card_id) && completesBond(heroes, bond))
            gains.add(bond["effect"]);
    });
    return gains;
}

// The commander's first, then his own.
std::vector<GrowingGains> CardObject::scrolls() const
{
    std::vector<GrowingGains> all;
    DataModel::reinforcement.each([&](std::string_view, const Value& place) {
        const auto leader = place.as<ReinforcementObject>();
        if (!leader || !leader->isCommander())
            return;
        const auto scroll = DataModel::roleScrollList[leader->card["role_PassiveSkill_id"]].as<ScrollObject>();
        if (scroll && scroll->skillConfig()["commander"].toInt() == 1)
            all.push_back(scroll->gains());
    });
    for (const int worn : {role_PassiveSkill_id, role_SecondPassive_id, role_InitiativeSkill_id})
        if (const auto scroll = worn == 0 ? nullptr : DataModel::roleScrollList[worn].as<ScrollObject>())
            all.push_back(scroll->gains());
    return all;
}

double CardObject::normal(const Sources& sources, std::string_view attribute, bool asSupport) const
{
    double sum = sources.souls.wholeSumOf(attribute);
    if (asSupport)
        return sum;
    if (const double sigils = _sigils[attribute].toNumber(); sigils > 0)
        sum += sigils;
    sum += sources.bonds.wholeSumOf(attribute);
    for (const GrowingGains& scroll : sources.scrolls)
        sum += scroll[attribute];
    sum += sources.guild.sumOf(attribute);         // a sum of its own, or it would round differently
    return sources.cardBook.sumOf(attribute, sum);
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
