#include "activities/AchievementPanel.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/TaskRecordObject.h"
#include "engine/Clock.h"
#include "engine/data/SortRows.h"

#include <algorithm>

namespace {

enum Text { Received = 10018, Progress = 10069 };

// From the panel's origin, in design units.
constexpr double TabsY = -208, ListTop = -165, ListWidth = 640, ListHeight = 550;

// From the middle of a row.
constexpr double RowHeight = 138, IconX = -232, StatusX = 215, TextX = -170, LineWidth = 330;
constexpr Colour Green = 0x00ff00;

constexpr int ClaimStep = 35; // of the tutorial

bool isFinished(const Value& task)
{
    return contains(DataModel::finishTask, task);
}

// A goal shows once the one before it has been reached and paid.
bool isListed(const Value& record)
{
    const Value task = DataModel::taskList[record["task_id"]], front = task["frontTask"];
    return !task.isNull() && (front.toInt() == 0 || isFinished(front));
}

// Also awards that don't show yet light the badge of the main screen; they can't be claimed here.
bool canClaim()
{
    const std::vector<Value> records = DataModel::roleTaskRecordList.items();
    return std::ranges::any_of(
        records, [](const Value& record) { return record["state"].toInt() == 1 && isListed(record); });
}

void markClaimable()
{
    const std::vector<Value> records = DataModel::roleTaskRecordList.items();
    DataModel::gameUserObject->can_task_record
        = std::ranges::any_of(records, [](const Value& record) { return record["state"].toInt() == 1; });
    hub().noteChange("can_task_record");
}

std::string awardsOf(const Value& task)
{
    std::string text = getText(Received) + "\n";
    for (const Value& awards : task["awardItem"].items())
        text += BagUtil::awardText(awards, " x", "\n");
    return BagUtil::withoutLastSeparator(text);
}

}

// --- The screen

void AchievementPanel::build()
{
    ListPanel::build();
    addTitleBar("title_Achieve", "title_e");
    const auto row = [this](int slot, const Value& record) -> Ref<BaseView> {
        return make<AchievementView>(slot, record, [this, record] { finishTask(record); });
    };
    putList(row, RowHeight, ListTop, ListWidth, ListHeight);
    _list->styleArray = {"black", "normal", "green"};
    _tabs = put(make<MarkedTabs>(std::vector<std::string>{"Achieve_tab1", "Achieve_tab2", "Achieve_tab3"},
                    [this](int) {
                        _list->flush();
                        refreshList();
                    }),
        0, TabsY);
    _tabs->choose(0);
}

void AchievementPanel::dataChanged(std::string_view what)
{
    if (what == "can_task_record")
        refreshList();
    if (what == "day") // a month card pays each day
        make<AchievementController>()->updateRecordList();
}

void AchievementPanel::showNotify()
{
    ListPanel::showNotify();
    if (!canClaim())
        runLater(this, 0, [] { hub().passGuideStep(ClaimStep, ClaimStep + 1); });
}

void AchievementPanel::refreshList()
{
    std::vector<Value> records = DataModel::roleTaskRecordList.items();
    std::erase_if(records, [tab = _tabs->current()](const Value& record) {
        return !isListed(record) || DataModel::taskList[record["task_id"]]["show"].toInt() != tab;
    });
    sortRows(records, {{"state", SortBy::NumberDown}, {"task_id", SortBy::Number}});
    _list->setData(std::move(records));
}

void AchievementPanel::finishTask(const Value& record)
{
    const auto order = make<AchievementController>();
    // The server may have paid, and its reply got lost.
    order->failed = whileAlive(this, [] { make<AchievementController>()->updateRecordList(); });
    order->finishTask(record);
    hub().passGuideStep(ClaimStep, ClaimStep + 1);
}

// --- A row

void AchievementView::build()
{
    BaseView::build();
    const Value task = DataModel::taskList[config["task_id"]];
    const bool isClaimable = config["state"].toInt() != 0;
    if (isClaimable)
        putImage("Achieve_over_bg");
    putImage("Achieve_bg");
    if (const std::string icon = task["awardIcon"].text(); !icon.empty())
        setFrame(icon, IconX, 0, task["frame"].text(), false);
    addShadowedText(LineWidth, 36, TextX, -50, task["awardInfo"].text(), 30);
    addShadowedText(LineWidth, 32, TextX, -14, task["info"].text(), 26);
    const unsigned goal = config["max_num"].toUnsigned();
    const std::string progress
        = std::to_string(std::min(goal, config["num"].toUnsigned())) + " / " + std::to_string(goal);
    addShadowedText(LineWidth, 30, TextX, 18, getText(Progress) + progress, 24, Green);
    putImage(isClaimable ? "over" : "underway", StatusX);
    if (isClaimable)
        onTap(*this, _claimed);
}

// --- The server

namespace {

void takeRecords(const Value& records)
{
    const Value before = std::exchange(DataModel::roleTaskRecordList, Value::object());
    for (const Value& row : records.items()) {
        const auto record = make<TaskRecordObject>(row);
        DataModel::roleTaskRecordList.set(record->task_id, record);
    }
    // What the server lists no longer has been paid, and its reply got lost. Then the next goal shows.
    before.each([](std::string_view task, const Value&) {
        if (!DataModel::roleTaskRecordList.has(task))
            DataModel::finishTask.push(task);
    });
}

}

void AchievementController::updateRecordList()
{
    call("task/updateRecordList", [](const Value& reply) {
        if (const Value records = reply["role_task_record_model"]; records.isList() || records.isObject()) {
            takeRecords(records);
            TaskRecordObject::updateMonthCard(reply);
        }
        markClaimable();
        hub().open("addAchievementPanelOk");
    });
}

void AchievementController::finishTask(const Value& record)
{
    call(
        "task/finish",
        [claimed = record["task_id"]](const Value& reply) {
            if (tellsNothing(reply, {"task_id", "finish_task", "bag_change", "card_change", "equip_change"}))
                return endAsRefused();
            const Value id = reply["task_id"].isSet() ? reply["task_id"] : claimed, task = DataModel::taskList[id];
            BagUtil::put(reply["bag_change"], RewardForm::List, BagUtil::putItemRecord);
            BagUtil::put(reply["card_change"], RewardForm::List, BagUtil::putCardUpdate);
            BagUtil::put(reply["equip_change"], RewardForm::Wrapped, BagUtil::putEquipRecord);
            DataModel::roleTaskRecordList.remove(id.text());
            if (const Value finished = reply["finish_task"]; finished.isList() || finished.isObject())
                DataModel::finishTask = finished;
            else
                DataModel::finishTask.push(id);
            if (const int days = DataModel::monthCard[id].toInt(); task["action"].same("month_card") && days > 0)
                DataModel::monthCard.set(id.text(), days - 1);
            markClaimable();
            stage().addMsgboxPanel(awardsOf(task), Box::Ok);
        },
        Value::object({{"task_id", record["task_id"]}, {"tid", record["id"]}}));
}
