// What a hero is worth: how his base values and battle attributes come about.

#include "core/Bonds.h"
#include "core/DataModel.h"
#include "core/Teams.h"
#include "core/records/CardObject.h"
#include "core/records/ReinforcementObject.h"
#include "core/records/ScrollObject.h"

#include <algorithm>
#include <span>

namespace {

// --- Battle attributes. Each is a sum of terms that is cut to a whole number after the first step
// and again after the second, which a support hero does not take. The order of the additions is the
// server's: another one would round differently.

enum class From { Nothing, Life, Body, Ninja, Magic, Mind };
enum class Term { Equipment, Normal, Evolution, Summons, Bloodline, Beast, Country };

constexpr double Defence = 0.7; // body, ninja and magic count less in defence

constexpr Term lifeFirst[] = {Term::Equipment, Term::Evolution, Term::Normal, Term::Summons};
constexpr Term attackFirst[] = {Term::Equipment, Term::Normal, Term::Evolution, Term::Summons};
constexpr Term defenceFirst[] = {Term::Equipment, Term::Normal, Term::Summons};
constexpr Term tenacityFirst[] = {Term::Equipment, Term::Normal, Term::Beast, Term::Country, Term::Summons};
constexpr Term recoveryFirst[] = {Term::Normal, Term::Beast, Term::Evolution};
constexpr Term bloodThen[] = {Term::Bloodline, Term::Beast, Term::Country};
constexpr Term beastThen[] = {Term::Beast, Term::Country};

struct Formula {
    std::string_view attribute;
    const char* weight; // setting of its part in the fight score
    From from;
    double factor;
    std::span<const Term> first, then;
    bool isSupported = true; // support heroes add to it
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

constexpr int FirstTitle = 10000; // ids of country titles and science levels follow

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
        if (set["state"].isSet())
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
    if (const int science = BaseObject::toLevel(DataModel::countryState[own]["technology"]); science != 0)
        gains.add(DataModel::technology[FirstTitle + science]["iron"]);
    const int title = BaseObject::toLevel(DataModel::roleState["title"]);
    gains.add(DataModel::nationalTitleConfig[FirstTitle + title]["getProp"]);
    return gains;
}

} // namespace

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
    return heroRow()["body"].toNumber() + fosters->body_atk + evolution.sumOf("body") + baseBonus("body") + blood->body
        + sumOf(summons, "body");
}

double CardObject::ninja(const Gains& evolution, const Summons& summons) const
{
    return heroRow()["nn"].toNumber() + fosters->ninja_atk + evolution.sumOf("ninja") + baseBonus("ninja")
        + blood->ninja + sumOf(summons, "ninja");
}

double CardObject::magic(const Gains& evolution, const Summons& summons) const
{
    return heroRow()["magic"].toNumber() + fosters->magic_atk + evolution.sumOf("magic") + baseBonus("magic")
        + blood->magic + sumOf(summons, "magic");
}

double CardObject::getEnergy() const
{
    return heroRow()["energy"].toNumber() + fosters->mp + evolution().sumOf("energy") + baseBonus("energy")
        + blood->energy + getBeastValue("energy");
}

int CardObject::mind(const Gains& evolution, const Beasts& beasts) const
{
    return wholeNumber(heroRow()["intel"].toNumber() + baseBonus("intel") + fosters->intel + blood->intel
        + beasts["intel"] + evolution.sumOf("intel"));
}

// --- Battle attributes

// Where his attributes come from. To find all this costs much more than to read it, and it is the same
// for all thirteen attributes, so a fight score finds it once.
struct CardObject::Sources {
    const CardObject& card;
    Gains evolution;
    Summons summons;
    Beasts beasts;
    double body, ninja, magic;
    int mind;
    std::vector<EquipObject::Given> equipment;
    std::vector<GrowingGains> scrolls;
    Gains souls, jewels, bonds, guild, cardBook, country;
    bool inTeam;

    explicit Sources(const CardObject& card)
        : card(card), evolution(card.evolution()), summons(card.summons()), beasts(card.beasts()),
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

    double start(const Formula& formula) const; // what the terms are added to
    double of(Term term, std::string_view attribute, bool asSupport) const;
};

double CardObject::Sources::start(const Formula& formula) const
{
    const double tenth = card.level / 10.0; // not the same as dividing the product
    switch (formula.from) {
    case From::Life: {
        const Value row = card.heroRow();
        return row["hp"].toNumber() + wholeNumber(row["upHp"][card.evo_level].toNumber() * card.level);
    }
    case From::Body:
        return body * tenth * formula.factor;
    case From::Ninja:
        return ninja * tenth * formula.factor;
    case From::Magic:
        return magic * tenth * formula.factor;
    case From::Mind:
        return mind;
    case From::Nothing:
        break;
    }
    return 0;
}

double CardObject::Sources::of(Term term, std::string_view attribute, bool asSupport) const
{
    switch (term) {
    case Term::Equipment:
        return sumOf(equipment, attribute) + jewels.wholeSumOf(attribute);
    case Term::Normal:
        return card.normal(*this, attribute, asSupport);
    case Term::Evolution:
        return evolution.sumOf(attribute);
    case Term::Summons:
        return sumOf(summons, attribute);
    case Term::Bloodline:
        return card.bloodline(attribute);
    case Term::Beast:
        return beasts[attribute];
    case Term::Country:
        return country.sumOf(attribute);
    }
    return 0;
}

int CardObject::getAttribute(std::string_view attribute, bool asSupport) const
{
    return attributeFrom(Sources(*this), attribute, asSupport);
}

int CardObject::attributeFrom(const Sources& sources, std::string_view attribute, bool asSupport) const
{
    const Formula* formula = formulaOf(attribute);
    if (!formula)
        return 0;
    const auto add = [&](double sum, std::span<const Term> terms) {
        for (const Term term : terms)
            sum += sources.of(term, attribute, asSupport);
        return wholeNumber(sum);
    };
    int value = add(sources.start(*formula), formula->first);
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
    return attribute == "hp"       ? blood->hp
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
    constexpr std::string_view counted[] = {"tenacity", "intel", "avoid_value", "atk", "skill_atk", "magic_atk", "hp",
        "magic_def", "def", "skill_def", "intel", "crit_value", "intel", "hit_value", "sp", "mp_recover"};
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
    sum += sources.guild.sumOf(attribute); // a sum of its own, or it would round differently
    return sources.cardBook.sumOf(attribute, sum);
}
