#include "social/NationalWarController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TeamScore.h"
#include "core/TextTransformUtils.h"
#include "core/records/ItemObject.h"
#include "engine/data/Json.h"

namespace {

enum Text {
    Bought = 10019,
    Claimed = 18068,
    Thanks = 19177,
    TrialWon = 19179,
    TrialLost,
    Moved = 19181,
    Defends = 19182,
    Withdrawn = 19196,
    CityTaken,
    FightWon,
    FightLost,
};

void tell(int text, const Value& values = {})
{
    stage().addMsgboxPanel(getText(text, values), Box::Ok);
}

// A record that screens hold stays the same one, and keeps what the server does not mention.
void merge(Value record, const Value& news)
{
    news.each([&](std::string_view key, const Value& value) { record.set(key, value); });
}

void takeCity(const Value& id, const Value& news)
{
    if (const Value row = DataModel::cityState[id]; !row.isNull())
        merge(row, news);
}

void takeState(const Value& reply)
{
    merge(DataModel::roleState, reply["roleData"]);
    reply["allCityData"].each([](std::string_view id, const Value& city) { takeCity(id, city); });
    takeCity(reply["cityData"]["id"], reply["cityData"]);
    hub().noteChange("cityState");
}

void takeCountry(const Value& record)
{
    if (record.isSet())
        DataModel::countryState.set(record["id"].text(), record);
}

void tellOutcome(const Value& reply)
{
    tell(reply["occupy_res"].isSet() ? CityTaken : reply["fight_res"].isSet() ? FightWon : FightLost);
}

Value cityParams(const Value& city)
{
    return Value::object({{"cityId", city}});
}

}

void NationalWarController::enterNationalWar()
{
    call("nationalwar/enterNationalWar", [](const Value& reply) {
        DataModel::nationalWarState = reply["state"].toInt();
        takeState(reply);
        hub().open("addNationalWarPanel", reply);
    });
}

// --- The days of the war

void NationalWarController::getDeadLine(const Value& entry)
{
    call("nationalwar/deadline", {}, entry.copy());
}

void NationalWarController::getSignUp()
{
    call("nationalwar/signUp", {}, Value::object({{"fightpoint", FightInfo::fightValue}}));
}

void NationalWarController::getTarquellUp()
{
    call("nationalwar/tarquellUp", {}, Value::object({{"fightpoint", FightInfo::fightValue}}));
}

// --- Cities

void NationalWarController::getCountryData(const Value& country)
{
    call(
        "nationalwar/enterMainCity",
        [](const Value& reply) {
            if (reply["country"].isNull())
                return;
            takeState(reply);
            takeCountry(reply["country"]);
        },
        Value::object({{"country", country}}));
}

void NationalWarController::getCityData(const Value& city)
{
    call("nationalwar/enterNormalCity", takeState, cityParams(city));
}

void NationalWarController::callInCity(const std::string& command, const Value& params, int done)
{
    call(
        command,
        [done](const Value& reply) {
            takeState(reply);
            if (reply["result"].isSet())
                tell(done);
        },
        params);
}

// Where only the reply gets lost, the player has moved or withdrawn, or the city is his.
void NationalWarController::refreshIfLost(const Value& city)
{
    on(GameEvent::ConnectionError, [city] { make<NationalWarController>()->refresh(city); });
}

void NationalWarController::playerMove(const Value& city)
{
    refreshIfLost(city);
    callInCity("nationalwar/playerMove", cityParams(city), Moved);
}

void NationalWarController::garrison(const Value& city)
{
    refreshIfLost(city);
    callInCity("nationalwar/garrison", cityParams(city), Defends);
}

void NationalWarController::evacuation()
{
    refreshIfLost(DataModel::roleState["position"]);
    callInCity("nationalwar/evacuation", {}, Withdrawn);
}

// A city that nobody defends falls without a fight.
void NationalWarController::attack(const Value& city)
{
    refreshIfLost(city);
    call(
        "nationalwar/attackCity",
        [](const Value& reply) {
            takeState(reply);
            if (reply["init"].isObject())
                stage().addPlayer(reply, [reply] { tellOutcome(reply); });
            else if (reply["occupy_res"].isSet())
                tell(CityTaken);
        },
        cityParams(city));
}

void NationalWarController::refresh(const Value& city)
{
    call("nationalwar/refreshData", takeState, cityParams(city));
}

// --- Boards

void NationalWarController::getLookAfter()
{
    call("nationalwar/lookafter", {});
}

void NationalWarController::getLookjifenAfter()
{
    call("nationalwar/lookjifen", {});
}

void NationalWarController::getReport(std::function<void(const Value& reports)> show)
{
    call("nationalwar/getfightLog", [show = std::move(show)](const Value& reply) {
        if (!reply["report"].isNull())
            show(parseEach(reply["report"]));
    });
}

void NationalWarController::getReportFight(const Value& time)
{
    call(
        "nationalwar/getfightReport",
        [](const Value& record) {
            if (!record.empty())
                stage().watchAgain(record);
        },
        Value::object({{"time", time}}));
}

// --- A country

void NationalWarController::getMembers(const Value& country, const std::string& name)
{
    Value params = Value::object({{"cid", country}});
    if (!name.empty())
        params.set("name", name);
    call("nationalwar/getMembers", {}, params);
}

void NationalWarController::getText(const std::string& notice)
{
    call(
        "nationalwar/submitNotice", [](const Value& reply) { takeCountry(reply["country"]); },
        Value::object({{"text", notice}}));
}

void NationalWarController::getCandidates(const Value& country)
{
    call("nationalwar/getCandidates", {}, Value::object({{"cid", country}}));
}

void NationalWarController::vote(const Value& ballot)
{
    const Value item = ballot["item_id"];
    call(
        "nationalwar/vote",
        [item](const Value& reply) {
            if (reply["result"].same("success"))
                ItemObject::reduceNum(item, reply["useCount"].toInt());
        },
        ballot.copy());
}

void NationalWarController::goldDonate(const Value& gift, const Value& country)
{
    call(
        "nationalwar/goldDonate",
        [country](const Value& reply) {
            if (!reply["result"].isSet())
                return;
            tell(Thanks, Value::object({{"Integral", DataModel::notionalDonate[reply["id"]]["point"]}}));
            for (const char* key : {"integral", "contribution"})
                DataModel::roleState.set(key, reply[key]);
            if (Value record = DataModel::countryState[country]; !record.isNull())
                record.set("gold", reply["countryGold"]);
        },
        Value::object({{"id", gift}, {"cid", country}}));
}

void NationalWarController::getAward(const Value& fields)
{
    call(
        "nationalwar/getAward",
        [](const Value& reply) {
            BagUtil::put(reply["bag_change"], RewardForm::List, BagUtil::putGoodsRecord);
            if (!reply["result"].isSet())
                return;
            DataModel::roleState.set("award", {});
            stage().addMsgboxPanel(::getText(Claimed), Box::Ok, [] { hub().dataChanged("roleState"); });
        },
        fields.copy());
}

void NationalWarController::scienceLevelUp(const Value& fields)
{
    call("nationalwar/levelUp", {}, fields.copy());
}

void NationalWarController::trial(const Value& fields)
{
    call(
        "nationalwar/trial",
        [](const Value& reply) {
            if (reply["init"].isObject())
                stage().addPlayer(reply, [isWon = reply["fight_res"].isSet()] { tell(isWon ? TrialWon : TrialLost); });
        },
        fields.copy());
}

void NationalWarController::buyItem(const Value& offer, int count)
{
    call(
        "nationalwar/buyItem",
        [](const Value& reply) {
            if (!reply["bag_change"].empty()) {
                BagUtil::put(reply["bag_change"], RewardForm::List, BagUtil::putGoodsRecord);
                tell(Bought);
            }
            if (reply["contribution"].looksLikeNumber())
                DataModel::roleState.set("contribution", reply["contribution"]);
        },
        Value::object({{"id", offer}, {"num", count}}));
}
