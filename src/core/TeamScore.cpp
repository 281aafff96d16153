#include "core/TeamScore.h"

#include "core/DataModel.h"
#include "core/Teams.h"
#include "core/records/CardObject.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <string>

namespace {

constexpr int FirstHero = 40009;            // every player begins with him
constexpr int AllTeams = 3;
constexpr int AllFormations = 4;

constexpr int PointsOfATier = 5;
constexpr const char* FormationAttributes[] = {"hp",        "magic_atk", "magic_def",   "skill_atk", "skill_def",
                                               "atk",       "def",       "avoid_value", "hit_value"};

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

double shareOf(const Value& card)
{
    return card["group"].empty() ? 1 : DataModel::fateCardList[card["card_id"]]["upPercent"].toNumber();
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

// Points go into tiers of five, each with its own value for a point.
double positionValue(const Value& tiers, int points)
{
    double sum = 0;
    for (int tier = 1; tier <= points / PointsOfATier; ++tier)
        sum += Value(tiers[tier].toNumber() * PointsOfATier).toInt();
    if (const int rest = points % PointsOfATier; rest > 0)
        sum += tiers[points / PointsOfATier + 1].toInt() * rest;
    return sum;
}

// A reply may have put a new record in the place of a hero's old one. His teams take it, too.
void seatNewRecords()
{
    for (const auto& [number, team] : Teams::countTeams.entries())
        for (const auto& [place, card] : team.entries())
            if (const Value record = DataModel::roleCardList[card["id"]]; !record.isNull() && !record.same(card))
                Value(team).set(place, record);
}

} // namespace

void buildTeams()
{
    const Value saved = parseJson(DataModel::result2["result2"].text()).value_or(Value());
    Value teams = Value::object();
    for (int number = 1; number <= AllTeams; ++number) {
        Value team = Value::object();
        for (const Value& entry : saved[number].items())
            if (const Value card = DataModel::roleCardList[entry[1]]; !card.isNull())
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
    seatNewRecords();
    DataModel::roleCardList.each([](std::string_view, const Value& card) { Value(card).set("place", -1); });
    Teams::current().each([](std::string_view place, const Value& card) { Value(card).set("place", place); });
}

double getTeamFightScroce()
{
    const Value team = Teams::current();
    double score = 0;
    team.each([&](std::string_view, const Value& entry) {
        const auto card = entry.as<CardObject>();
        if (!card)
            return;
        score += card->group.empty() ? card->getFightScorce() : fusionScore(*card, team) * shareOf(entry);
    });
    FightInfo::fightValue = static_cast<int>(score);
    return score;
}

double zhenfaSource()
{
    const Value formations = DataModel::formationlist["formation"], invested = DataModel::formationlist["position"];
    int open = 0;
    for (int i = 0; i < AllFormations; ++i)
        open += formations[i]["status"].toInt() == 1;

    double sum = 0;
    Teams::current().each([&](std::string_view place, const Value& card) {
        const double share = shareOf(card);
        for (int k = 0; k < open; ++k) {
            const Value row = DataModel::formation[k];
            const int level = formations[k]["level"].toInt();
            const int refined = formations[k]["refine_level"][place].toInt();
            const double refinement = refined == 0 ? 0 : row["addRefine"][refined][refined].toNumber();
            const int position = card["place"].toInt() + 1 + (k + 1) * 100000;
            for (const char* attribute : FormationAttributes)
                if (level != 0)
                    sum += row["addValue"][level][attribute].toInt() * share;
            DataModel::position.each([&](std::string_view, const Value& spot) {
                if (spot["id"].toInt() != position)
                    return;
                for (const char* attribute : FormationAttributes)
                    sum += positionValue(spot["addValue"][attribute], invested[position][attribute].toInt()) * share *
                           (1 + refinement);
            });
        }
    });
    return sum;
}
