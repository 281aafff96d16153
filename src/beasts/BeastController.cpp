#include "beasts/BeastController.h"

#include "beasts/BeastInheritPanel.h"
#include "beasts/BeastPanel.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/BeastObject.h"

namespace {

constexpr int NoBeastYet = 11001; // text

void takeBeasts(const Value& experience)
{
    Value beasts = Value::object();
    experience.each([&](std::string_view id, const Value& exp) { beasts.set(id, make<BeastObject>(id, exp)); });
    DataModel::roleBeastList = beasts;
}

void takeMeals(const Value& reply)
{
    BeastPanel::growCount = reply["grow"].toInt();
    BeastPanel::isInformed = true;
    hub().noteChange("beastMeals");
}

} // namespace

void BeastController::getBeastInfo()
{
    call("beast/getBeastInfo", [](const Value& reply) {
        const Value beasts = reply["info"];
        if (beasts.isNull()) {
            hub().open("addMainPanel");
        } else if (beasts.empty()) {
            stage().addMsgBoxWarnPanel(getText(NoBeastYet), Toast::Fading);
        } else {
            takeBeasts(beasts);
            takeMeals(reply);
            hub().open("addBeastPanel");
        }
    });
}

void BeastController::updateExperience()
{
    tellsPlayer = false;
    call("beast/getBeastInfo", [](const Value& reply) {
        reply["info"].each([](std::string_view id, const Value& exp) {
            if (const auto beast = DataModel::roleBeastList[id].as<BeastObject>())
                beast->exp = exp.toInt();
        });
        takeMeals(reply);
    });
}

void BeastController::upBeast(const std::string& beast)
{
    const int id = Value(beast).toInt();
    call(
        "beast/up", [id](const Value&) { DataModel::userObject->beastId = id; }, Value::object({{"index", id}}));
}

void BeastController::downBeast()
{
    call("beast/down", [](const Value&) { DataModel::userObject->beastId = 0; });
}

void BeastController::grow(const std::string& beast, Meal meal)
{
    on(GameEvent::ConnectionError, [] { // it may be eaten
        BeastPanel::isInformed = false;
        make<BeastController>()->updateExperience();
    });
    call(
        "beast/grow",
        [](const Value& reply) {
            const Value gain = reply["growInfo"];
            if (!gain.isSet())
                return;
            if (const auto fed = DataModel::roleBeastList[gain[0]].as<BeastObject>())
                fed->exp += gain[1].toInt();
            BeastPanel::growCount = reply["count"].toInt();
        },
        Value::object({{"index", Value(beast).toInt()}, {"type", static_cast<int>(meal)}}));
}

void BeastController::getKillTop(const Value& stage)
{
    call("beast/showTop", {}, Value::object({{"index", stage}}));
}

void BeastController::fight(const Value& stage)
{
    call(
        "beast/fight",
        [](const Value& record) {
            ::stage().addPlayer(record);
            BagUtil::consumeItems(record["cost"][0]);
            record["beast"].each([](std::string_view id, const Value& exp) {
                DataModel::roleBeastList.set(id, make<BeastObject>(id, exp));
            });
        },
        Value::object({{"index", stage}}));
}

void BeastController::beastSealToNinja(int beast, const std::string& hero, int method)
{
    call(
        "beast/beastSeal",
        [](const Value& reply) {
            if (const int used = reply["bag_num"].toInt(); used > 0)
                BagUtil::consumeItems(Value::object({{DataModel::setting("beastseal_cost_id").text(), used}}));
            if (const Value seals = reply["sealData"]; seals.isSet())
                BeastObject::takeSeals(seals);
        },
        Value::object({{"beastId", beast}, {"ninjaId", hero}, {"sealMethod", method}}));
}

void BeastController::beastRemoveFromNinja(int beast, const std::string& hero)
{
    call(
        "beast/removeBeast",
        [](const Value& reply) {
            if (const Value seals = reply["releaseData"]; seals.isSet())
                BeastObject::takeSeals(seals);
        },
        Value::object({{"beastId", beast}, {"ninjaId", hero}}));
}

void BeastController::initInherit()
{
    call("beast/initInherit", [](const Value& reply) {
        BeastInheritPanel::inheritObject = reply["inherit"];
        BeastInheritPanel::acceptObject = reply["accept"];
        hub().open("beastInheritPanel", "init");
    });
}

void BeastController::beastInherit(const std::string& giver, const std::string& taker)
{
    call(
        "beast/beastInherit",
        [taker](const Value& reply) {
            const auto beast = DataModel::roleBeastList[taker].as<BeastObject>();
            if (beast && reply["res"].isSet())
                beast->exp = reply["res"].toInt();
        },
        Value::object({{"beastId", giver}, {"acceptId", taker}}));
}
