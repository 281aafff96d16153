#include "activities/ExpenseActivePanel.h"

#include "activities/ExpActiveController.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "engine/text/Utf8.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>

namespace {

enum Text { Days = 18036, TimeLeft = 18037, IsClaimed = 18038, ToppedUp = 18081, Spent = 18082 };

// From the panel's origin, in design units.
constexpr Point GemsPlace{-195, -446}, TopUpPlace{-30, -446}, HeadingPlace{160, -446}, AdvertPlace{0, -366};
constexpr Rectangle GemsBox{-245, -463, 130, 34};
constexpr Point TabsGround{0, -256};
constexpr double TabWidth = 100, TabsWidth = 550, TabsHeight = 85, TabsTop = -298, ArrowX = 296;
constexpr double EventsTop = -204, EventsWidth = 640, EventsHeight = 527, EventHeight = 265;

// From the middle of a tab.
constexpr double TabIconY = -8, TabTitleY = 30;

// From the middle of an event.
constexpr Rectangle TitleBox{-276, -104, 420, 36}, ProgressBox{-286, -64, 260, 32}, TimeBox{20, -64, 270, 32};
constexpr Point ButtonPlace{222, -86};
constexpr double FirstCellX = -240, LastCellX = 236, CellWidth = 100, CellY = 28;
constexpr Rectangle AboveCell{-48, -58, 96, 22}, BelowFrame{-48, 31, 96, 32}; // from the middle of a cell
constexpr double FrameScale = 0.78;

constexpr Colour Green = 0x00ff00, Red = 0xff0000, Orange = 0xff9900;

bool isExchange(const Value& event)
{
    return event["type"].same("change");
}

std::string progressLabel(const Value& event)
{
    const std::string type = event["type"].text();
    return getText(type == "recharge" ? ToppedUp : type == "cost" ? Spent : Days) + ": ";
}

void colourFrom(int first, QuadBatch& text, Colour colour)
{
    for (int i = first; i < text.quadCount(); ++i)
        text.setQuadColour(i, colour);
}

// What is counted in days needs more than one of them.
Value targetOf(const Value& event)
{
    return event["type"].same("daily") && event["day"].toInt() != 1 ? event["day"] : event["num"];
}

}

// --- The screen

bool ExpenseActivePanel::hasReward()
{
    const std::vector<Value> events = config.items();
    return std::ranges::any_of(
        events, [](const Value& event) { return event.has("hasGet") && event["hasGet"].same(0); });
}

void ExpenseActivePanel::forget()
{
    config = Value::object();
    btnList = Value::list();
    curType = "recharge";
}

void ExpenseActivePanel::build()
{
    BasePanel::build();
    _ground = make<Backdrop>(*this,
        Backdrop::Style{
            .sets = {"dogactive"}, .picture = "dog_activeBG", .hides = Backdrop::TopBar, .shown = [this] { show(); }});
}

void ExpenseActivePanel::show()
{
    _head = put(make<BaseSprite>());
    putImage("dog_btn_bg", TabsGround.x, TabsGround.y);
    addArrows(ArrowX, TabsGround.y);
    const auto tab = [this](int slot, const Value& kind) -> Ref<BaseView> {
        return make<BtnView>(slot, kind, [this, type = kind["type"]] { choose(type); });
    };
    _tabs = make<BaseChooser>(tab, TabWidth, 0);
    put(make<ScrollContainer>(_tabs, TabsWidth, TabsHeight), 0, TabsTop);
    const auto event = [this](int slot, const Value& config) -> Ref<BaseView> {
        return make<DogActiveView>(slot, config, [this, id = config["id"]] { claim(id); });
    };
    _events = make<BaseChooser>(event, 0, EventHeight);
    put(make<ScrollContainer>(_events, EventsWidth, EventsHeight), 0, EventsTop);
    refreshBtnList();
}

void ExpenseActivePanel::dataChanged(std::string_view what)
{
    if (what == "events")
        refreshBtnList(); // what he has claimed may be gems
    if (what == "day") // some events count the days
        make<ExpActiveController>()->getActiveInfo();
}

void ExpenseActivePanel::choose(const Value& type)
{
    if (type.same(curType))
        return;
    curType = type.text();
    refreshBtnList();
}

void ExpenseActivePanel::refreshBtnList()
{
    _head->disposeChildren();
    _head->putImage("gem_bg", GemsPlace.x, GemsPlace.y);
    _head->put(make<QuadText>(std::to_string(DataModel::userObject->gem()), 26, White, GemsBox.width, GemsBox.height),
        GemsBox.x, GemsBox.y);
    _head->setBtn(TopUpPlace.x, TopUpPlace.y, "btn_gotoRec", [] { hub().open("addRechargePanel"); });
    _head->putImage(curType + "_ad2", HeadingPlace.x, HeadingPlace.y);
    _head->putImage(curType + "_ad", AdvertPlace.x, AdvertPlace.y);
    _tabs->setData(btnList);
    refreshListData();
}

void ExpenseActivePanel::refreshListData()
{
    std::vector<Value> events = config.items();
    std::erase_if(events, [](const Value& event) { return !event["type"].same(curType); });
    _events->setY(_lastScrollY);
    _events->setData(std::move(events)); // a shorter list stops at its end
}

void ExpenseActivePanel::claim(const Value& event)
{
    _lastScrollY = _events->y();
    make<ExpActiveController>()->getAward(event);
}

// --- A kind

void BtnView::build()
{
    BaseView::build();
    putImage("com_frame_bg", 0, TabIconY);
    putImage(config["icon"].text(), 0, TabIconY);
    putImage("com_frame_fg", 0, TabIconY);
    if (config["type"].same(ExpenseActivePanel::curType))
        putImage("ischoose", 0, TabIconY);
    putImage(config["title"].text(), 0, TabTitleY);
    onTap(*this, _chosen);
}

// --- An event

void DogActiveView::build()
{
    BaseView::build();
    putImage("dog_act_view");
    addShadowedText(TitleBox, config["title"].text(), 28);
    const Rectangle time = isExchange(config) ? ProgressBox : TimeBox;
    addShadowedText(time, getText(TimeLeft) + timeLeft(config["overTime"].toNumber(), serverTime()), 24);
    if (isExchange(config)) {
        showExchange();
    } else {
        showProgress();
        showAwards();
    }
    addButton();
}

std::string DogActiveView::timeLeft(double end, double now)
{
    constexpr int day = 24 * 3600, hour = 3600;

    const int left = secondsLeft(end - now);
    const std::string days = std::to_string(left / day);
    return left % day == 0 ? days + "      0" : days + "     " + std::to_string(left % day / hour);
}

void DogActiveView::showProgress()
{
    const std::string label = progressLabel(config), done = config["money"].truthy() ? config["money"].text() : "0";
    QuadBatch& text = addShadowedText(ProgressBox, label + done + "/" + targetOf(config).text(), 24);
    colourFrom(static_cast<int>(characters(label).size()), text, Orange);
}

void DogActiveView::showAwards()
{
    double x = FirstCellX;
    for (const auto& [thing, count] : config["award"].entries()) {
        showCell(thing, x, BagUtil::awardName(thing) + "x" + count.text());
        x += CellWidth;
    }
}

// What it takes from the left, what it gives from the right.
void DogActiveView::showExchange()
{
    double x = FirstCellX;
    for (const auto& [item, needed] : config["moneyType"].entries()) {
        const int held = DataModel::roleItemList[item]["num"].toInt();
        const std::string count = std::to_string(held);
        QuadBatch& text = showCell(item, x, count + "/" + needed.text(), held >= needed.toInt() ? Green : Red);
        colourFrom(static_cast<int>(count.size()), text, White);
        writeAt(AboveCell, x, DataModel::itemList[item]["name"].text());
        x += CellWidth;
    }
    x = LastCellX;
    for (const auto& [thing, count] : config["award"].entries()) {
        showCell(thing, x, BagUtil::awardName(thing) + "x" + count.text());
        x -= CellWidth;
    }
    putImage("dog_acc", x, CellY);
}

QuadBatch& DogActiveView::showCell(const Value& thing, double x, const std::string& caption, Colour colour)
{
    put(frameOf(thing), x, CellY)->setScale(FrameScale);
    return writeAt(BelowFrame, x, caption, colour);
}

QuadBatch& DogActiveView::writeAt(const Rectangle& box, double x, const std::string& text, Colour colour)
{
    return addShadowedText(box.width, box.height, x + box.x, CellY + box.y, text, 18, colour, "center");
}

void DogActiveView::addButton()
{
    if (!isExchange(config) && config["hasGet"].same(2)) {
        addShadowedText(120, 40, ButtonPlace.x - 60, ButtonPlace.y - 20, getText(IsClaimed), 26, Green, "center");
        return;
    }
    const auto button = putImage(isExchange(config) ? "btn_exchange" : "btn_getAward", ButtonPlace.x, ButtonPlace.y);
    onTap(*button, _claimed);
}
