#include "core/records/CardObject.h"

#include "core/CardForms.h"
#include "core/DataModel.h"
#include "core/Teams.h"
#include "core/records/BeastObject.h"
#include "core/records/ReinforcementObject.h"
#include "core/records/ScrollObject.h"
#include "core/records/SigilObject.h"
#include "core/records/SkillObject.h"
#include "core/records/SummonObject.h"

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

bool contains(const Value& list, const Value& wanted)
{
    bool found = false;
    list.each([&](std::string_view, const Value& item) { found |= item.same(wanted); });
    return found;
}

bool areSkinsOpen()
{
    return DataModel::userObject && DataModel::userObject->reachOpenLv(DataModel::setting("open_skin_level").toInt());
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
    DataModel::roleCardList.set(card->id, card);

    card->fosters = make<FosterObject>(data["foster"]);
    DataModel::roleFosterList.set(card->fosters->id, card->fosters);
    const auto skill = make<SkillObject>(data["skill"]);
    const int skillId = skill->id;
    skill->setObject(DataModel::skillList[skill->skill_id]);
    skill->id = skillId;
    DataModel::roleSkillList.set(skillId, skill);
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
    DataModel::roleCardList.remove(Value(id).text());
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
    return heroRow()["sell"].toInt() * level;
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

double CardObject::evolution(std::string_view attribute) const
{
    const Value row = heroRow();
    double sum = 0;
    const auto add = [&](const Value& stages, int reached) {
        stages.each([&](std::string_view stage, const Value& gains) {
            if (Value(stage).toInt() <= reached)
                sum += gains[attribute].toNumber();
        });
    };
    add(row["evoChange"], evo_level);
    add(row["breakChange"], break_level);
    return sum;
}

double CardObject::baseBonus(std::string_view attribute) const
{
    return (pillModel ? pillModel->getValueByAttr(attribute) : 0) + role_addValue[attribute].toInt();
}

double CardObject::getBaseAtk() const
{
    return heroRow()["body"].toNumber() + fosters->body_atk + evolution("body") + baseBonus("body") + blood->body +
           summons("body");
}

double CardObject::getBaseSkillAtk() const
{
    return heroRow()["nn"].toNumber() + fosters->ninja_atk + evolution("ninja") + baseBonus("ninja") + blood->ninja +
           summons("ninja");
}

double CardObject::getBaseHuanAtk() const
{
    return heroRow()["magic"].toNumber() + fosters->magic_atk + evolution("magic") + baseBonus("magic") + blood->magic +
           summons("magic");
}

double CardObject::getEnergy() const
{
    return heroRow()["energy"].toNumber() + fosters->mp + evolution("energy") + baseBonus("energy") + blood->energy +
           getBeastValue("energy");
}

int CardObject::intel() const
{
    return static_cast<int>(heroRow()["intel"].toNumber() + baseBonus("intel") + fosters->intel + blood->intel +
                            getBeastValue("intel") + evolution("intel"));
}

// --- Battle attributes

// What souls, jewels, bonds, guild and card book give, by attribute. The search is the same for all
// thirteen attributes, so a fight score makes it once.
struct CardObject::Gifts {
    Value souls;
    std::vector<Value> jewels, bonds, guild, cardBook;

    explicit Gifts(const CardObject& card) : souls(DataModel::getCardSoulAttr(card.id)), bonds(card.bonds())
    {
        for (const auto& equip : card.equips)
            for (const Value& gift : equip->jewelGifts())
                jewels.push_back(gift);
        if (DataModel::familyObject)
            guild = DataModel::familyObject->gifts();
        DataModel::roleCardBook.each([&](std::string_view, const Value& set) {
            if (set["state"].truthy())
                cardBook.push_back(DataModel::cardBookInfoList[set["id"]]["getProp"]);
        });
    }
};

int CardObject::getAttribute(std::string_view attribute, bool asSupport) const
{
    return attributeWith(Gifts(*this), attribute, asSupport);
}

int CardObject::attributeWith(const Gifts& gifts, std::string_view attribute, bool asSupport) const
{
    const Formula* formula = formulaOf(attribute);
    if (!formula)
        return 0;

    const auto fromBase = [&]() -> double {
        const double tenth = level / 10.0;      // not the same as dividing the product
        switch (formula->from) {
        case From::Life: {
            const Value row = heroRow();
            return row["hp"].toNumber() + static_cast<int>(row["upHp"][evo_level].toNumber() * level);
        }
        case From::Body:
            return getBaseAtk() * tenth * formula->factor;
        case From::Ninja:
            return getBaseSkillAtk() * tenth * formula->factor;
        case From::Magic:
            return getBaseHuanAtk() * tenth * formula->factor;
        case From::Mind:
            return intel();
        case From::Nothing:
            break;
        }
        return 0;
    };
    const auto valueOf = [&](Term term) -> double {
        switch (term) {
        case Term::Equipment:
            return equipment(gifts, attribute);
        case Term::Normal:
            return normal(gifts, attribute, asSupport);
        case Term::Evolution:
            return evolution(attribute);
        case Term::Summons:
            return summons(attribute);
        case Term::Bloodline:
            return bloodline(attribute);
        case Term::Beast:
            return getBeastValue(attribute);
        case Term::Country:
            return country(attribute);
        }
        return 0;
    };
    const auto add = [&](double sum, std::span<const Term> terms) {
        for (const Term term : terms)
            sum += valueOf(term);
        return static_cast<int>(sum);
    };

    int value = add(fromBase(), formula->first);
    if (asSupport)
        return value;
    value = add(value, formula->then);
    return formula->isSupported && inTeam() ? value + support(attribute) : value;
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
    return std::abs(then - now);
}

double CardObject::getFightScorce() const
{
    const Gifts gifts(*this);
    double score = 0;
    for (const Formula& formula : formulas)
        score += attributeWith(gifts, formula.attribute, false) * DataModel::setting(formula.weight).toNumber();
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

double CardObject::equipment(const Gifts& gifts, std::string_view attribute) const
{
    int sum = 0;
    for (const auto& equip : equips)
        sum += equip->getAttribute(attribute, card_id);
    for (const Value& jewel : gifts.jewels)
        sum += jewel[attribute].toInt();
    return sum;
}

double CardObject::summons(std::string_view attribute) const
{
    double sum = 0;
    equip_summon.each([&](std::string_view, const Value& summon) {
        if (const auto record = DataModel::rolesummonlist[summon].as<SummonObject>())
            sum += record->getsummonvalue(attribute, id);
    });
    return sum;
}

// The beast that fights along with the team, and the one that is sealed into this hero.
int CardObject::getBeastValue(std::string_view attribute) const
{
    int value = 0;
    if (place != -1 && DataModel::userObject && DataModel::userObject->beastId != 0)
        if (const auto beast = DataModel::roleBeastList[DataModel::userObject->beastId].as<BeastObject>())
            value = beast->getPropsByAttr(attribute);
    return value + BeastObject::getBeastContainerVal(id, attribute);
}

int CardObject::getgroupBeast() const
{
    // Evasion, critical and hit contain the mind, so it counts three times.
    constexpr std::string_view counted[] = {"tenacity", "intel",      "avoid_value", "atk",       "skill_atk", "magic_atk",
                                            "hp",       "magic_def",  "def",         "skill_def", "intel",     "crit_value",
                                            "intel",    "hit_value",  "sp",          "mp_recover"};
    int sum = 0;
    for (const std::string_view attribute : counted)
        sum += getBeastValue(attribute);
    return sum;
}

double CardObject::country(std::string_view attribute) const
{
    const Value own = DataModel::roleState["countryId"];
    if (own.toInt() == 0)
        return 0;
    double sum = 0;
    if (const int science = DataModel::countryState[own]["technology"].toInt(); science != 0)
        sum += DataModel::technology[FirstTitle + science]["iron"][attribute].toNumber();
    const int title = DataModel::roleState["title"].toInt();
    return sum + DataModel::nationalTitleConfig[FirstTitle + title]["getProp"][attribute].toNumber();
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
    return static_cast<int>(sum);
}

// What each of his bonds with others of the team gives, by attribute.
std::vector<Value> CardObject::bonds() const
{
    if (place == -1)
        return {};
    std::vector<Value> heroes, ids, members;
    Teams::current().each([&](std::string_view, const Value& card) {
        heroes.push_back(card["card_id"]);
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

    std::vector<Value> gifts;
    DataModel::fateList.each([&](std::string_view, const Value& bond) {
        const auto cards = bond["cards"].items();
        if (isAmong(cards, card_id) && std::ranges::all_of(cards, [&](const Value& card) { return isAmong(heroes, card); }))
            gifts.push_back(bond["effect"]);
    });
    return gifts;
}

double CardObject::scroll(int id, std::string_view attribute) const
{
    const auto record = id == 0 ? nullptr : DataModel::roleScrollList[id].as<ScrollObject>();
    return record ? record->getPassionValue(attribute) : 0;
}

double CardObject::normal(const Gifts& gifts, std::string_view attribute, bool asSupport) const
{
    double sum = gifts.souls[attribute].toInt();
    if (asSupport)
        return sum;
    if (const double sigils = _sigils[attribute].toNumber(); sigils > 0)
        sum += sigils;
    int bonds = 0;
    for (const Value& gift : gifts.bonds)
        bonds += gift[attribute].toInt();
    sum += bonds;
    DataModel::reinforcement.each([&](std::string_view, const Value& place) {
        const auto leader = place.as<ReinforcementObject>();
        if (!leader || !leader->isCommander())
            return;
        const auto skill = DataModel::roleScrollList[leader->card["role_PassiveSkill_id"]].as<ScrollObject>();
        if (skill && skill->skillConfig()["commander"].toInt() == 1)
            sum += skill->getPassionValue(attribute);
    });
    for (const int worn : {role_PassiveSkill_id, role_SecondPassive_id, role_InitiativeSkill_id})
        sum += scroll(worn, attribute);
    double guild = 0;       // a sum of its own, or it would round differently
    for (const Value& gift : gifts.guild)
        guild += gift[attribute].toNumber();
    sum += guild;
    for (const Value& gift : gifts.cardBook)
        sum += gift[attribute].toNumber();
    return sum;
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
