#include "core/TeamScore.h"

#include "core/DataModel.h"
#include "core/Formations.h"
#include "core/FusionCard.h"
#include "core/Teams.h"
#include "core/records/CardObject.h"
#include "engine/data/Json.h"
#include "engine/data/WholeNumber.h"

#include <algorithm>
#include <set>

namespace {

constexpr int FirstHero = 40009; // every player begins with him

bool isPlace(int number)
{
    constexpr int places = 6;
    return number >= 0 && number < places;
}

// Whom a team gets that was never set up: the first hero, and for the others the strongest one.
Value substituteFor(int team)
{
    Value found;
    int level = 0;
    DataModel::roleCardList.each([&](std::string_view, const Value& card) {
        if (team == 1) {
            if (found["card_id"].toInt() != FirstHero)
                found = card;
        } else if (card["level"].toInt() >= level) {
            level = card["level"].toInt();
            found = card;
        }
    });
    return found;
}

// The mean of the members counts. One who fights on his own already brings the beasts himself.
double fusionScore(const CardObject& fusion, const Value& team)
{
    double sum = 0;
    const auto members = fusion.group.items();
    for (const Value& member : members) {
        if (const auto card = DataModel::roleCardList[member].as<CardObject>())
            sum += card->getFightScorce();
        bool fights = false;
        team.each([&](std::string_view, const Value& card) { fights |= card["id"].same(member); });
        if (!fights)
            sum += fusion.getgroupBeast();
    }
    return sum / members.size();
}

// A reply may have put a new record in the place of a hero's old one. His teams take it, too.
void seatNewRecords(Value team)
{
    for (const auto& [place, card] : team.entries())
        if (const Value record = DataModel::roleCardList[card["id"]]; !record.isNull() && !record.same(card))
            team.set(place, record);
}

} // namespace

void buildTeams()
{
    const Value saved = parseJson(DataModel::result2["result2"].text()).value_or(Value());
    Value teams = Value::object();
    for (int number = 1; number <= Teams::Count; ++number) {
        Value team = Value::object();
        for (const Value& entry : saved[number].items())
            if (const Value card = DataModel::roleCardList[entry[1]]; !card.isNull() && isPlace(entry[0].toInt()))
                team.set(entry[0].toInt(), card);
        if (saved[number].isNull())
            if (const Value card = substituteFor(number); !card.isNull())
                team.set(0, card);
        teams.set(number, team);
    }
    Teams::countTeams = teams;
    Teams::curTeam = std::max(1, DataModel::result1["result1"].toInt());
    markPlaces();
}

void markPlaces()
{
    for (const Value& team : Teams::countTeams.items())
        seatNewRecords(team);
    seatNewRecords(Teams::lent);
    DataModel::roleCardList.each([](std::string_view, const Value& card) { Value(card).set("place", -1); });
    Teams::current().each([](std::string_view place, const Value& card) { Value(card).set("place", place); });
}

void lendTeam(const Value& team)
{
    Teams::lent = team;
    markPlaces();
}

void endTeamLoan()
{
    lendTeam({});
}

Value teamSave(int number, const Value& team)
{
    Value set = Value::list(), places = Value::list(), unset = Value::list();
    std::set<int> members;
    team.each([&](std::string_view key, const Value& card) {
        const int id = card["id"].toInt(), place = Value(key).toInt();
        members.insert(id);
        set.push(Value::list({id, place}));
        places.push(Value::list({place, id}));
    });
    DataModel::roleCardList.each([&](std::string_view, const Value& card) {
        if (!members.contains(card["id"].toInt()))
            unset.push(card["id"].text());
    });
    return Value::object({{"result1", number}, {"set_list", set}, {"set_List2", places}, {"unset_list", unset}});
}

double getTeamFightScroce()
{
    const Value team = Teams::current();
    double score = 0;
    team.each([&](std::string_view, const Value& entry) {
        const auto card = entry.as<CardObject>();
        if (!card)
            return;
        score += card->group.empty() ? card->getFightScorce() : fusionScore(*card, team) * fusionFactor(entry);
    });
    if (Teams::lent.isNull())
        FightInfo::fightValue = static_cast<int>(score);
    return score;
}

std::string scoreText(double score)
{
    return Value(meantSum(score)).text();
}

double zhenfaSource()
{
    double sum = 0;
    eachTeamTerm([&](std::string_view, double points) { sum += points; });
    return sum;
}
