#include "arena/MineController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

enum Text { Received = 10018, Won = 16000, Lost = 16001 };

// A reply without a count says that none are left, unless it tells nothing at all.
void takeFightsLeft(const MineMode& mode, const Value& reply)
{
    const Value count = reply["count"];
    if (count.looksLikeNumber()
        || !BaseController::tellsNothing(reply, {"init", "state", "level", "cd", "item_awards", "award"}))
        (*DataModel::gameUserObject).*mode.fightsLeft = count.toUnsigned();
    hub().noteChange("mine");
}

// No wait in a reply leaves the last one as it is.
void takeWait(const MineMode& mode, const Value& reply)
{
    if (const int seconds = reply["cd"].toInt(); seconds != 0)
        (*DataModel::gameUserObject).*mode.waitEnds = serverTime() + seconds;
}

Value spotsOf(const Value& reply)
{
    Value spots = Value::list();
    reply.each([&](std::string_view, Value spot) {
        spot.set("ends", serverTime() + spot["time"].toNumber());
        spots.push(spot);
    });
    return spots;
}

}

// --- Both kinds of mines

void BaseMineController::call(const char* command, Result result, Value params)
{
    BaseController::call(_mode.module + '/' + command, std::move(result), std::move(params));
}

void BaseMineController::openHub(MineMode& mode, const Value& reply)
{
    takeFightsLeft(mode, reply);
    takeWait(mode, reply);
    if (const Value levels = reply["level"]; levels.isSet())
        (*DataModel::gameUserObject).*mode.levels = levels[0].text() + "-" + levels[1].text();
    hub().open(mode.hub);
    takeAward(reply);
}

std::string BaseMineController::takeAward(const Value& reply, const std::string& heading)
{
    BagUtil::put(reply["item_awards"], RewardForm::Wrapped, BagUtil::putItemRecord);
    const Value award = reply["award"];
    std::string text = heading;
    if (award.isSet())
        text += getText(Received) + "," + BagUtil::awardText(award, ":");
    if (!text.empty())
        stage().addMsgboxPanel(text, Box::Ok);
    return text;
}

// The grade belongs to the spots: a refused field leaves both as they were.
void BaseMineController::getMineTypeData(int grade)
{
    call(
        "initMine",
        [&mode = _mode, grade](const Value& reply) {
            takeWait(mode, reply);
            mode.told.grade = grade;
            if (!reply["mine_info"].isNull())
                mode.told.spots = spotsOf(reply["mine_info"]);
            if (!reply["mine_id"].isNull())
                mode.told.field = reply["mine_id"];
            hub().noteChange("mineField");
            hub().open(mode.field, true);
        },
        Value::object({{"type", grade}}));
}

// Somebody may have left the spot meanwhile: then there is no fight. Where the reply got lost, it may be the player's.
void BaseMineController::mineFight(const Value& spot)
{
    on(GameEvent::ConnectionError,
        [&mode = _mode] { make<BaseMineController>(mode)->getMineTypeData(mode.told.grade); });
    call(
        "fight",
        [&mode = _mode](const Value& reply) {
            if (!reply["init"].isObject())
                openHub(mode, reply);
            else
                stage().addPlayer(reply, [&mode, reply] { endFight(mode, reply); });
        },
        Value::object({{"id", _mode.told.field}, {"index", spot["index"]}}));
}

void BaseMineController::endFight(MineMode& mode, const Value& fight)
{
    takeFightsLeft(mode, fight);
    hub().tellChanges();
    const std::string outcome = takeAward(fight, getText(fight["fight_res"].isSet() ? Won : Lost));
    const auto field = make<BaseMineController>(mode);
    // The box that says why has taken the place of the outcome.
    field->failed = [outcome] { stage().addMsgboxPanel(outcome, Box::Ok); };
    field->getMineTypeData(mode.told.grade);
}

void BaseMineController::LeaveMine()
{
    call("giveup", [&mode = _mode](const Value& reply) { openHub(mode, reply); });
}

void BaseMineController::mineFightLog(Result shown)
{
    call("getfightReport", [shown = std::move(shown)](const Value& reply) {
        if (!reply["report"].isNull())
            shown(reply["report"]);
    });
}

void BaseMineController::getmineshop()
{
    call("shopInit", [&mode = _mode](const Value& reply) {
        if (!reply.empty())
            hub().open(mode.shop, reply);
    });
}

// The reply says how many of the offer the player has really got.
void BaseMineController::getitem(const Value& offer, int count)
{
    call(
        "mineExchange",
        [offer](const Value& reply) {
            if (reply["award"].empty())
                return;
            BagUtil::put(reply["award"], RewardForm::List, BagUtil::putItemRecord);
            const int price = offer["cost"].toInt() * reply["buyInfo"][offer["id"]].toInt();
            BagUtil::consumeItems(Value::object({{std::to_string(MineMode::OreSlips), price}}));
        },
        Value::object({{"id", offer["id"]}, {"num", count}}));
}

// --- The mines of the player's server

void MineController::getAward()
{
    call("getAward", [](const Value& reply) { openHub(MineMode::own, reply); });
}

// --- Those for which all servers fight

void AcrossMineController::enterAcrossMine()
{
    call("enterAcrossMine", [](const Value& reply) {
        if (reply["state"].isSet()) {
            openHub(MineMode::across, reply);
            return;
        }
        hub().open("addAcrossMineClosedPanel", reply["RankInfo"]);
        takeAward(reply);
    });
}

void AcrossMineController::getBracketsInfo()
{
    call("getAllRare", [](const Value& reply) {
        if (!reply.empty())
            hub().open("addBracketsExplainPanel", reply);
    });
}

void AcrossMineController::getCurWeekRankInfo()
{
    call("getCurWeekRankInfo",
        [](const Value& reply) { hub().open("addAcrossMineRankPanel", reply["curWeekRankInfo"]); });
}
