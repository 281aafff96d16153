// The country war: five countries and Tarquell fight for the cities between them. The rivals of a country guard its
// fortress, all other cities are open.

#include "Clock.h"
#include "Game.h"
#include "Lists.h"
#include "Renewal.h"
#include "Rivals.h"
#include "Teams.h"
#include "engine/data/Json.h"

#include <algorithm>

namespace {

// Seconds: the player's first question for the dates opens the sign-up.
constexpr double signUpTime = 90, timeUntilBattle = 30;
enum Phase { BeforeTheWar, SigningUp, Waiting, Open };
enum TarquellsCall { Invited = 1, Joined };

constexpr int stepsADay = 5, defencesADay = 3;
constexpr int capital = 1; // a `cityType`
constexpr int leader = 1, lowestTitle = 5;
constexpr int fundsOfOthers = 30000, technologyOfOthers = 1, moneyOfACity = 1000;
constexpr int pointsByLevel = 10, strengthByLevel = 1000;
constexpr int levelOfTarquell = 50; // from here on rivals fight for Tarquell as well

// What the player's file says of the war: `signUpEnds`, `registration`, `tarquell_registration`, his fights as
// `reports`, his `votes` by candidate, and of the cities whatever has changed: {owner, defenders, the ids of players}.
Value war(Call& call)
{
    if (call.player.state["war"].isNull())
        call.player.state.set("war", Value::object({{"cities", Value::object()}, {"votes", Value::object()}}));
    return call.player.state["war"];
}

// What he is in the war. Who has not joined a country has none.
Value member(Call& call)
{
    return call.player.kept("roleData");
}

int phaseOf(Call& call)
{
    const Value ends = war(call)["signUpEnds"];
    if (ends.isNull())
        return BeforeTheWar;
    if (timeNow() < ends.toNumber())
        return SigningUp;
    return timeNow() < ends.toNumber() + timeUntilBattle ? Waiting : Open;
}

// --- Countries and their people

std::vector<Value> rivalsOf(const World& world, const Value& country)
{
    std::vector<Value> all = rivals(world);
    std::erase_if(all, [&](const Value& rival) { return !rival["country"].same(country); });
    return all;
}

// The player as others see him in lists.
Value ownRow(Call& call)
{
    Value row = competitor(call.world, call.player);
    row.set("server", call.session.server);
    row.set("country", member(call)["country"]);
    return row;
}

std::vector<Value> membersOf(Call& call, const Value& country)
{
    std::vector<Value> all = rivalsOf(call.world, country);
    if (member(call)["country"].same(country))
        all.push_back(ownRow(call));
    return all;
}

// The strongest leads his country, unless the player does.
int titleOf(Call& call, const Value& person)
{
    if (person["id"].same(call.player.user()["id"]))
        return member(call)["title"].toInt();
    int title = leader + (member(call)["country"].same(person["country"]) ? 1 : 0);
    for (const Value& other : rivalsOf(call.world, person["country"]))
        title += other["level"].toInt() > person["level"].toInt();
    return std::min(title, lowestTitle);
}

Value countryName(const World& world, const Value& country)
{
    for (const Value& city : world.table("coordinate").items())
        if (city["cityType"].same(capital) && city["country"].same(country))
            return city["countryName"];
    throw Refusal{"There is no such country."};
}

// --- Cities

Value changesOf(Call& call, const Value& city)
{
    return war(call)["cities"][city];
}

Value ownerOf(Call& call, const Value& city)
{
    const Value changed = changesOf(call, city);
    return changed.isNull() ? call.world.row("coordinate", city)["countryName"] : changed["owner"];
}

std::vector<Value> defendersOf(Call& call, const Value& city)
{
    if (const Value changed = changesOf(call, city); !changed.isNull())
        return changed["defenders"].items();
    constexpr int fortress = 2;
    std::vector<Value> ids;
    if (const Value row = call.world.row("coordinate", city); row["cityType"].same(fortress))
        for (const Value& rival : rivalsOf(call.world, row["countryName"]))
            ids.push_back(rival["id"]);
    return ids;
}

void change(Call& call, const Value& city, const Value& owner, const std::vector<Value>& defenders)
{
    war(call)["cities"].set(city.text(), Value::object({{"owner", owner}, {"defenders", toList(defenders)}}));
}

int attacksOn(Call& call, const Value& id)
{
    int attacks = 0;
    for (const Value& report : war(call)["reports"].items())
        attacks += report["rival"].same(id);
    return attacks;
}

Value cityData(Call& call, const Value& city)
{
    if (call.world.row("coordinate", city).empty())
        throw Refusal{"There is no such city."};
    Value garrison = Value::list();
    for (const Value& id : defendersOf(call, city)) {
        Value row = rival(call.world, id);
        if (row.isNull())
            row = ownRow(call);
        row.set("title", titleOf(call, row));
        row.set("count", attacksOn(call, id));
        garrison.push(row);
    }
    return Value::object({{"id", city.toInt()}, {"countryName", ownerOf(call, city)}, {"garrisonPlayer", garrison}});
}

Value allCities(Call& call)
{
    Value all = Value::object();
    for (const Value& city : call.world.table("coordinate").items())
        all.set(city["id"].text(), cityData(call, city["id"]));
    return all;
}

int citiesOf(Call& call, const Value& country)
{
    const std::vector<Value> all = call.world.table("coordinate").items();
    return std::ranges::count_if(all, [&](const Value& city) { return ownerOf(call, city["id"]).same(country); });
}

void tellCity(Call& call, const Value& city)
{
    call.reply.set("roleData", member(call));
    call.reply.set("cityData", cityData(call, city));
}

// --- The map, and what a player does in its cities

void rest(Call& call)
{
    member(call).set("steps", stepsADay);
    member(call).set("defcount", defencesADay);
}

const Renewal day(Renewal::Day, [](Call& call) {
    if (call.player.state.has("roleData"))
        rest(call);
});
// A war is over. Each city that his country holds in the end owes him a pouch of silver.
const Renewal nextWar(Renewal::Week, [](Call& call) {
    constexpr const char* pouch = "2040001";
    if (member(call).has("country"))
        member(call).set("award", Value::object({{pouch, citiesOf(call, member(call)["country"])}}));
    call.player.state.remove("war");
});

void enter(Call& call)
{
    if (!member(call).has("steps"))
        rest(call);
    call.reply.set("state", phaseOf(call));
    call.reply.set("registration", war(call)["registration"].toInt());
    call.reply.set("tarquell_registration", std::max<int>(Invited, war(call)["tarquell_registration"].toInt()));
    call.reply.set("roleData", member(call));
    call.reply.set("allCityData", allCities(call));
}

void lookAround(Call& call)
{
    tellCity(call, call.sent["cityId"]);
    call.reply.set("allCityData", allCities(call));
}

void spend(Call& call, const char* what, const char* refusal)
{
    const int left = member(call)[what].toInt();
    if (left <= 0)
        throw Refusal{refusal};
    member(call).set(what, left - 1);
}

void move(Call& call)
{
    const Value city = call.sent["cityId"];
    if (member(call)["position"].same(city))
        throw Refusal{"You are here already."};
    spend(call, "steps", "You have no moves left today.");
    member(call).set("position", city.toInt());
    tellCity(call, city);
    call.reply.set("result", 1);
}

void defend(Call& call)
{
    const Value city = call.sent["cityId"], own = call.player.user()["id"];
    if (!ownerOf(call, city).same(member(call)["country"]))
        throw Refusal{"This city is not yours."};
    if (!member(call)["position"].same(city))
        throw Refusal{"Move here first."};
    std::vector<Value> defenders = defendersOf(call, city);
    if (std::ranges::any_of(defenders, [&](const Value& id) { return id.same(own); }))
        throw Refusal{"You defend this city already."};
    spend(call, "defcount", "You have no defences left today.");
    defenders.push_back(own);
    change(call, city, ownerOf(call, city), defenders);
    tellCity(call, city);
    call.reply.set("result", 1);
}

// From all cities that he defends.
void withdraw(Call& call)
{
    const Value own = call.player.user()["id"];
    for (const std::string& city : war(call)["cities"].keys()) {
        std::vector<Value> defenders = defendersOf(call, city);
        if (std::erase_if(defenders, [&](const Value& id) { return id.same(own); }) == 0)
            continue;
        change(call, city, ownerOf(call, city), defenders);
        tellCity(call, city);
    }
    // Also for whoever has withdrawn before, and never heard of it.
    call.reply.set("allCityData", allCities(call));
    call.reply.set("result", 1);
}

// --- Fights

void keepReport(Call& call, const Value& city, const Value& rival, bool isWon)
{
    const Value report = Value::object({{"time", timeNow()}, {"city", city}, {"rival", rival}, {"isWon", isWon}});
    war(call).set("reports", withNews(war(call)["reports"], report));
}

// Who loses leaves the city. When nobody is left in it, it falls.
void attack(Call& call)
{
    const Value city = call.sent["cityId"], country = member(call)["country"];
    if (phaseOf(call) != Open)
        throw Refusal{"The war is not open yet."};
    if (ownerOf(call, city).same(country))
        throw Refusal{"This city is yours already."};
    std::vector<Value> defenders = defendersOf(call, city);
    if (!defenders.empty()) {
        const Fight outcome = fightRival(call.world, call.player, defenders.front());
        keepReport(call, city, defenders.front(), outcome.isWon);
        call.reply = outcome.record;
        call.reply.set("fight_res", outcome.isWon ? 1 : 0);
        if (outcome.isWon)
            defenders.erase(defenders.begin());
    }
    change(call, city, defenders.empty() ? country : ownerOf(call, city), defenders);
    call.reply.set("occupy_res", defenders.empty() ? 1 : 0);
    tellCity(call, city);
}

void tellReports(Call& call)
{
    Value reports = Value::list();
    for (const Value& report : war(call)["reports"].items()) {
        const std::string city = call.world.row("coordinate", report["city"])["INFO"].text();
        const std::string name = rival(call.world, report["rival"])["name"].text();
        const bool isWon = report["isWon"].truthy();
        reports.push(toJson(Value::object({{"info", city + ": you " + (isWon ? "beat " : "lost to ") + name},
            {"result", isWon ? 1 : 0}, {"time", report["time"]}})));
    }
    call.reply.set("report", reports);
}

void showAgain(Call& call)
{
    for (const Value& report : war(call)["reports"].items())
        if (report["time"].same(call.sent["time"])) {
            call.reply = fightRival(call.world, call.player, report["rival"]).record;
            return;
        }
    throw Refusal{"Nobody remembers this fight."};
}

// --- Its phases

void tellDates(Call& call)
{
    if (phaseOf(call) == BeforeTheWar)
        war(call).set("signUpEnds", timeNow() + signUpTime);
    const double signUpLeft = war(call)["signUpEnds"].toNumber() - timeNow();
    call.reply.set("first_time", std::max(0.0, signUpLeft));
    call.reply.set("second_time", std::clamp(signUpLeft + timeUntilBattle, 0.0, timeUntilBattle));
    call.reply.set("startDay", "Today");
    call.reply.set("endDay", "Today");
}

void signUp(Call& call)
{
    if (phaseOf(call) != SigningUp)
        throw Refusal{"The sign-up is over."};
    war(call).set("registration", 1);
    war(call).set("fightpoint", call.sent["fightpoint"]);
    call.reply.set("registration", 1);
    call.reply.set("tarquell_registration", Invited);
}

void joinTarquell(Call& call)
{
    if (phaseOf(call) != SigningUp)
        throw Refusal{"Tarquell has moved on."};
    war(call).set("tarquell_registration", Joined);
    call.reply.set("tarquell_registration", Joined);
}

// --- The boards of points

void tellMoney(Call& call)
{
    Value money = Value::object();
    for (const Value& city : call.world.table("coordinate").items())
        if (city["cityType"].same(capital))
            money.set(city["country"].text(), moneyOfACity * citiesOf(call, city["countryName"]));
    call.reply.set("city_money", money);
}

int pointsOf(Call& call, const Value& person)
{
    const bool isOwn = person["id"].same(call.player.user()["id"]);
    return isOwn ? member(call)["integral"].toInt() : person["level"].toInt() * pointsByLevel;
}

void tellPoints(Call& call)
{
    std::vector<Value> all = rivals(call.world);
    all.push_back(ownRow(call));
    Value rows = Value::list();
    for (const Value& person : all)
        rows.push(Value::object(
            {{"name", person["name"]}, {"server", person["server"]}, {"integral", pointsOf(call, person)}}));
    call.reply.set("natiocwal_integral", rows);
    tellMoney(call);
}

void tellTarquell(Call& call)
{
    std::vector<Value> all = rivals(call.world);
    std::erase_if(all, [](const Value& rival) { return rival["level"].toInt() < levelOfTarquell; });
    if (war(call)["tarquell_registration"].same(Joined))
        all.push_back(ownRow(call));
    Value rows = Value::list();
    for (const Value& person : all) {
        const bool isOwn = person["id"].same(call.player.user()["id"]);
        rows.push(Value::object({{"name", person["name"]}, {"server", person["server"]},
            {"fightpoint", isOwn ? war(call)["fightpoint"].toInt() : person["level"].toInt() * strengthByLevel},
            {"integral", pointsOf(call, person)}}));
    }
    call.reply.set("tarquell", rows);
    tellMoney(call);
}

// --- The country: its record, people, election, gifts and shop

Value countryRecord(Call& call, const Value& country)
{
    const Value name = countryName(call.world, country);
    const std::vector<Value> people = membersOf(call, name);
    Value record = call.player.state["country"];
    if (!record["id"].same(country)) {
        const Value strongest = people.empty() ? Value() : people.back()["name"];
        record = Value::object({{"id", country.toInt()}, {"name", name}, {"leader", strongest}, {"notice", ""},
            {"gold", fundsOfOthers}, {"integral", fundsOfOthers / pointsByLevel}, {"technology", technologyOfOthers}});
    }
    record.set("population", people.size());
    record.set("city_count", citiesOf(call, name));
    return record;
}

void enterCapital(Call& call)
{
    call.reply.set("country", countryRecord(call, call.sent["country"]));
    call.reply.set("roleData", member(call));
    call.reply.set("allCityData", allCities(call));
}

void keepNotice(Call& call)
{
    if (!member(call)["title"].same(leader) || phaseOf(call) != Open)
        throw Refusal{"Only the leader writes here, and only while the war is open."};
    call.player.state["country"].set("notice", call.sent["text"]);
    call.reply.set("country", countryRecord(call, member(call)["countryId"]));
}

void tellMembers(Call& call)
{
    Value members = Value::list();
    for (const Value& person : membersOf(call, countryName(call.world, call.sent["cid"])))
        if (person["name"].text().find(call.sent["name"].text()) != std::string::npos)
            members.push(person);
    call.reply.set("members", members);
}

void tellCandidates(Call& call, const Value& country)
{
    Value candidates = Value::list();
    for (Value person : membersOf(call, countryName(call.world, country))) {
        person.set("votes", person["level"].toInt() + war(call)["votes"][person["id"]].toInt());
        person.set("country", country);
        candidates.push(person);
    }
    call.reply.set("candidates", candidates);
}

void vote(Call& call)
{
    const int count = call.sent["item_num"].toInt();
    const Value ballot = call.world.row("nationalwar", "vote")["value"];
    if (count <= 0 || !ballot.same(call.sent["item_id"]))
        throw Refusal{"This is no ballot."};
    call.player.pay(ballot, count);
    Value votes = war(call)["votes"];
    votes.set(call.sent["roleId"].text(), votes[call.sent["roleId"]].toInt() + count);
    call.reply = Value::object({{"result", "success"}, {"useCount", count}});
    tellCandidates(call, call.sent["cid"]);
}

void raise(Value record, const char* what, double amount)
{
    record.set(what, record[what].toNumber() + amount);
}

void donate(Call& call)
{
    const Value gift = call.world.row("nationalPoint", call.sent["id"]);
    if (gift.empty() || !member(call)["countryId"].same(call.sent["cid"]))
        throw Refusal{"This is not your country."};
    call.player.pay("gold", gift["gold"].toInt());
    const Value country = call.player.state["country"];
    raise(country, "gold", gift["gold"].toInt());
    raise(country, "integral", gift["point"].toInt());
    raise(member(call), "integral", gift["point"].toInt());
    raise(member(call), "contribution", gift["point"].toInt());
    call.reply = Value::object({{"result", 1}, {"id", gift["id"]}, {"integral", member(call)["integral"]},
        {"contribution", member(call)["contribution"]}, {"countryGold", country["gold"]}});
}

// What it owes him: {thing: count}.
void payAward(Call& call)
{
    const Value award = member(call)["award"];
    if (award.empty())
        throw Refusal{"Your country owes you nothing."};
    Value records = Value::list();
    call.player.deliver(call.world, award, records, records);
    member(call).set("award", {});
    call.reply.set("bag_change", records);
    call.reply.set("result", 1);
}

void raiseTechnology(Call& call)
{
    const Value country = call.player.state["country"];
    const Value next = call.world.row("technology", 10001 + country["technology"].toInt());
    if (next.empty() || country["gold"].toNumber() < next["exp"].toNumber())
        throw Refusal{"Your country needs more gifts for this."};
    raise(country, "technology", 1);
    call.reply.set("country", countryRecord(call, country["id"]));
}

// Who wants to lead his country meets its strongest.
void holdTrial(Call& call)
{
    const std::vector<Value> fellows = rivalsOf(call.world, member(call)["country"]);
    if (fellows.empty())
        throw Refusal{"Nobody here will fight you."};
    const Fight outcome = fightRival(call.world, call.player, fellows.back()["id"]);
    call.reply = outcome.record;
    call.reply.set("fight_res", outcome.isWon ? 1 : 0);
    tellCandidates(call, member(call)["countryId"]);
}

void buy(Call& call)
{
    const Value offer = call.world.row("warShop", call.sent["id"]);
    const double count = call.sent["num"].toNumber(), price = offer["cost"].toNumber() * count;
    if (offer.empty() || count < 1)
        throw Refusal{"The shop does not sell this."};
    if (price > member(call)["contribution"].toNumber())
        throw Refusal{"You have contributed too little for this."};
    raise(member(call), "contribution", -price);
    call.reply.set("bag_change", call.player.deliver(call.world, offer["toId"], static_cast<int>(count)));
    call.reply.set("contribution", member(call)["contribution"]);
}

const Commands commands{
    {"nationalwar/enterNationalWar", enter},
    {"nationalwar/deadline", tellDates},
    {"nationalwar/signUp", signUp},
    {"nationalwar/tarquellUp", joinTarquell},
    {"nationalwar/lookafter", tellTarquell},
    {"nationalwar/lookjifen", tellPoints},
    {"nationalwar/getfightLog", tellReports},
    {"nationalwar/getfightReport", showAgain},
    {"nationalwar/enterNormalCity", [](Call& call) { tellCity(call, call.sent["cityId"]); }},
    {"nationalwar/playerMove", move},
    {"nationalwar/garrison", defend},
    {"nationalwar/evacuation", withdraw},
    {"nationalwar/attackCity", attack},
    {"nationalwar/refreshData", lookAround},
    {"nationalwar/enterMainCity", enterCapital},
    {"nationalwar/submitNotice", keepNotice},
    {"nationalwar/getMembers", tellMembers},
    {"nationalwar/getCandidates", [](Call& call) { tellCandidates(call, call.sent["cid"]); }},
    {"nationalwar/vote", vote},
    {"nationalwar/goldDonate", donate},
    {"nationalwar/buyItem", buy},
    {"nationalwar/getAward", payAward},
    {"nationalwar/levelUp", raiseTechnology},
    {"nationalwar/trial", holdTrial},
};

}
