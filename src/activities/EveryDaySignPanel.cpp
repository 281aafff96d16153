#include "activities/EveryDaySignPanel.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int Received = 10018; // text
constexpr int DaysOfCycle = 3;

// On the ground, in design units.
constexpr Point BarCorner{120, 220}, AwardPlace{320, 356}, ButtonPlace{320, 502}, StampPlace{470, 470};
constexpr Rectangle ProgressBox{220, 210, 200, 48};

}

EveryDaySignPanel::EveryDaySignPanel()
    : ActivityScreen({.originY = 425,
        .set = "EveryDaySgin_mainBG",
        .picture = "EveryDaySgin_mainBG",
        .setInReview = "app_EveryDaySgin_mainBG"})
{
}

void EveryDaySignPanel::show()
{
    _bar = putOnGround(make<GameProgressBar>("beastHp_bar", "beastHp_frame"), BarCorner.x, BarCorner.y);
    _progress = putOnGround(
        make<QuadText>("", 40, White, ProgressBox.width, ProgressBox.height), ProgressBox.x, ProgressBox.y);
    putOnGround(frameOf(DataModel::setting("everydayLoginAward")), AwardPlace.x, AwardPlace.y);
    const Point button = onGround(ButtonPlace.x, ButtonPlace.y), stamp = onGround(StampPlace.x, StampPlace.y);
    setBtn(button.x, button.y, "btn_DaySgin", [this] { sign(); });
    _stamp = putImage("everyday_sgin", stamp.x, stamp.y);
    _stamp->setTouchable(false);
    update({});
    ask();
}

void EveryDaySignPanel::dataChanged(std::string_view what)
{
    if (what == "day")
        ask();
}

// How the player stands.
void EveryDaySignPanel::ask()
{
    const auto state = make<EveryDaySginController>();
    state->callback = whileAlive(this, [this](const Value& reply) { update(reply); });
    state->initData();
}

void EveryDaySignPanel::sign()
{
    const auto order = make<EveryDaySginController>();
    order->callback = whileAlive(this, [this](const Value& reply) { update(reply); });
    order->failed = whileAlive(this, [this] { ask(); }); // the day may count, and the reply got lost
    order->commitEveryDaySgin();
}

void EveryDaySignPanel::update(const Value& state)
{
    const bool hasSigned = state["sign_login"].isSet();
    int days = state["sign_login_num"].toInt();
    if (days == DaysOfCycle && !hasSigned)
        days = 0; // the next cycle begins
    if (hasSigned)
        DataModel::gameUserObject->daySgin = false;
    _stamp->setVisible(hasSigned);
    _progress->setText(std::to_string(days) + "/" + std::to_string(DaysOfCycle));
    _bar->change(static_cast<double>(days) / DaysOfCycle);
}

// --- The server

void EveryDaySginController::initData()
{
    call("noodle/initCLogin", {});
}

void EveryDaySginController::commitEveryDaySgin()
{
    call("noodle/getCLoginAward", [](const Value& reply) {
        const Value award = reply["bag_change"], record = award[0];
        if (record.empty() && !reply["sign_login"].isSet())
            return endAsRefused();
        if (record.empty())
            return; // the day counts, and brings nothing
        BagUtil::putGoodsRecord(record);
        Value thing;
        for (const char* kind : {"item_id", "jewel_id", "card_id", "equip_id"}) // equipment also lists its jewels
            if (record[kind].truthy())
                thing = record[kind];
        stage().addMsgboxPanel(
            getText(Received) + "\n" + BagUtil::awardName(thing) + " x" + award["changeCount"].text(), Box::Ok);
    });
}
