#include "activities/BoxAcetivePanel.h"

#include "activities/OpenBoxActiveController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameCard.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TouchArea.h"

#include <algorithm>
#include <cmath>
#include <ctime>

namespace {

enum Text {
    Start = 19400,
    End = 19401,
    TimeLeft = 19402,
    OwnServer = 19403,
    AllServers = 19404,
    Points = 19405,
    ToFreeBox = 19406,
    FreeBox = 19407,
    Rules = 19409,
    EventOver = 19410
};

Value& state = OpenBoxActiveController::state;

constexpr int FreeBoxes = 10; // a day
constexpr int PauseBetweenReloads = 5; // seconds

// From the panel's origin, in design units. The ground fills the room between the bars.
constexpr Point GroundPlace{0, -31};
constexpr double FieldHeight = 26, LabelWidth = 110;
constexpr Rectangle StartField{-282, -350, 266, FieldHeight}, EndField{-282, -308, 266, FieldHeight},
    LeftField{18, -350, 266, FieldHeight};
constexpr Rectangle PointsField{18, -308, 266, FieldHeight}, TipField{-282, 46, 560, FieldHeight};
constexpr Rectangle OwnField{-282, 96, 266, FieldHeight}, AllField{18, 96, 266, FieldHeight};
constexpr Point HeroPlace{0, -116}, KeyPlace{190, -180}, RulesPlace{-205, -60}, OpenPlace{205, -60};
constexpr Rectangle NameBox{-282, -180, 160, 60}, KeysBox{222, -195, 80, 30};
constexpr double HeroScale = 0.8;
constexpr double RankingX = 152, RankingTop = 138, RankingWidth = 300, RankingHeight = 150, RankHeight = 30;

// On the sheet with the rules. Their text may be longer than the window.
constexpr double RulesTop = -330, RulesWidth = 600, RulesHeight = 550, RulesClose = 265;
constexpr double RuleWidth = 500, RuleHeight = 500, LongestRule = 2000;

std::string dateText(double seconds)
{
    constexpr const char* months[]
        = {"Jan.", "Feb.", "March", "Apr.", "May", "June", "July", "Aug.", "Sep.", "Oct.", "Nov.", "Dec."};

    constexpr double endOfCalendar = 253402300799; // in the year 9999; devices know no date for just any number
    const auto moment = static_cast<std::time_t>(std::clamp(seconds, 0.0, endOfCalendar));
    const std::tm date = *std::localtime(&moment);
    return std::string(months[date.tm_mon]) + " " + std::to_string(date.tm_mday) + ", "
        + std::to_string(date.tm_year + 1900);
}

// The best first.
std::vector<Value> rankingOf(const Value& places)
{
    std::vector<Value> rows;
    for (const auto& [rank, player] : places.entries())
        rows.push_back(Value::object({{"rank", Value(rank).toInt()}, {"name", player["name"]},
            {"count", player["incre"]}, {"server", player["server"]}}));
    std::ranges::stable_sort(rows, {}, [](const Value& row) { return row["rank"].toInt(); });
    return rows;
}

}

std::string BoxAcetivePanel::waitText(int left)
{
    constexpr int day = 24 * 3600;

    if (left == 0)
        return "";
    const std::string clock = TimeFormat::getTimerString(left % day);
    return left < day ? clock : std::to_string(left / day) + " Day  " + clock;
}

void BoxAcetivePanel::build()
{
    BasePanel::build();
    putImage("box_active_bg", GroundPlace.x, GroundPlace.y);
    const auto addText = [this](const Rectangle& box, double size = 22, const char* align = "left") {
        return put(make<QuadText>("", size, White, box.width, box.height, align), box.x, box.y);
    };
    const auto addValue = [&](const Rectangle& field, int label) {
        addText(field)->setText(getText(label));
        return addText({field.x + LabelWidth, field.y, field.width - LabelWidth, field.height});
    };
    _start = addValue(StartField, Start);
    _end = addValue(EndField, End);
    _left = addValue(LeftField, TimeLeft);
    _points = addText(PointsField);
    _tip = addText(TipField, 22, "center");
    _rank = addText(OwnField);
    _rankOfAll = addText(AllField);
    _name = addText(NameBox, 26, "center");
    _hero = put(make<BaseSprite>(), HeroPlace.x, HeroPlace.y);
    putImage("box_use_item", KeyPlace.x, KeyPlace.y);
    _items = addText(KeysBox, 24);
    setPngBtn(RulesPlace.x, RulesPlace.y, "btn_Instructions_a", [this] { put(make<BoxHelpPanel>()); });
    setPngBtn(OpenPlace.x, OpenPlace.y, "btn_open_a", [this] { open(); });
    _best = addRanking(-RankingX);
    _bestOfAll = addRanking(RankingX);
    refresh();
}

Ref<BaseChooser> BoxAcetivePanel::addRanking(double x)
{
    const auto list = make<BaseChooser>(rowsOf<BoxRankView>(), 0, RankHeight);
    put(make<ScrollContainer>(list, RankingWidth, RankingHeight), x, RankingTop)->path = ScrollContainer::SCROLL_Y;
    return list;
}

void BoxAcetivePanel::dataChanged(std::string_view what)
{
    if (what == "luckyBoxes")
        refresh();
}

void BoxAcetivePanel::refresh()
{
    if (state.isNull())
        return;
    const Value event = state["role_data"];
    _start->setText(dateText(event["stattime"].toNumber()));
    _end->setText(dateText(event["endtime"].toNumber()));
    _left->setText(waitText(Countdown::secondsUntil(event["endtime"].toNumber())));
    _items->setText(" x " + std::to_string(event["needitemnumber"].toInt()));
    _rank->setText(getText(OwnServer) + " " + event["role_service"].text());
    _rankOfAll->setText(getText(AllServers) + " " + event["role_fullservice"].text());
    _points->setText(getText(Points) + event["incre"].text());
    _best->setData(rankingOf(state["one_data"]));
    _bestOfAll->setData(rankingOf(state["server_data"]));
    showHero(event["card"]);
    if (isFreeToday())
        _pause = 0;
    showTip();
    countTo(event["endtime"].toNumber());
}

// The server may move the end while the screen is open.
void BoxAcetivePanel::countTo(double end)
{
    if (!_event) {
        if (end <= serverTime())
            return;
        _event = make<Countdown>(this);
        _event->show = [this](int) { tick(); };
        _event->ended = [this] {
            _left->setText("");
            state = {};
            stage().addMsgboxPanel(getText(EventOver), Box::Ok, [] { hub().open("addMainPanel"); });
        };
    }
    _event->start(end);
}

void BoxAcetivePanel::showHero(const Value& card)
{
    _hero->disposeChildren();
    _hero->put(GameCard::of(Value::object({{"card_id", card}})))->setScale(HeroScale);
    _name->setText(DataModel::cardList[card]["name"].text());
}

bool BoxAcetivePanel::isFreeToday() const
{
    return state["today_time"]["todaychance"].isSet();
}

double BoxAcetivePanel::nextBox() const
{
    return state["today_time"]["todaytime"].toNumber();
}

void BoxAcetivePanel::showTip()
{
    if (state["role_data"]["chance"].isSet() || isFreeToday()) {
        _tip->setText(getText(FreeBox));
        return;
    }
    const int left = FreeBoxes - state["role_data"]["number"].toInt();
    _tip->setText(waitText(Countdown::secondsUntil(nextBox())) + getText(ToFreeBox, Value::object({{"time", left}})));
}

// Each second. When the wait for a free box is over, only the server knows whether there is one. It is asked a
// whole second later, since its clock may be a little behind.
void BoxAcetivePanel::tick()
{
    _left->setText(waitText(_event->left()));
    if (isFreeToday())
        return;
    if (nextBox() < std::floor(serverTime()) && _pause <= 0) {
        _pause = PauseBetweenReloads;
        make<OpenBoxActiveController>()->getData();
    } else if (_pause > 0) {
        --_pause;
    } else {
        showTip();
    }
}

void BoxAcetivePanel::open()
{
    const auto event = make<OpenBoxActiveController>();
    if (state.isNull()) {
        event->getData();
        return;
    }
    Value order = Value::object({{"item_id", state["role_data"]["item_id"]}});
    if (isFreeToday())
        order.set("type", true);
    else
        order.set("chance", state["role_data"]["chance"].isSet());
    event->failed = [] { make<OpenBoxActiveController>()->getData(); }; // the box may be open all the same
    event->openbox(order);
}

void BoxRankView::build()
{
    BaseView::build();
    const std::string server = config["server"].text();
    const auto write = [this](double x, double width, const std::string& text, const char* align) {
        addListText(width, RankHeight, x, -RankHeight / 2, text, 20, White, "normal", align);
    };
    write(-136, 34, config["rank"].text(), "left");
    write(-100, 160, (server.empty() ? "" : "[" + server + "]  ") + config["name"].text(), "left");
    write(64, 70, config["count"].text(), "right");
}

void BoxTextView::build()
{
    BaseView::build();
    const auto text = make<QuadText>(config.text(), 32, White, RuleWidth, LongestRule, "center", "top");
    put(touchArea(RuleWidth, text->height() / design().scale), -RuleWidth / 2, -RuleHeight / 2);
    put(text, -RuleWidth / 2, -RuleHeight / 2);
}

void BoxHelpPanel::build()
{
    BasePanel::build();
    putImage("box_help_bg", GroundPlace.x, GroundPlace.y);
    const auto list = make<BaseChooser>(rowsOf<BoxTextView>(), 0, RuleHeight);
    list->setData(std::vector<Value>{getText(Rules)});
    put(make<ScrollContainer>(list, RulesWidth, RulesHeight), 0, RulesTop);
    setPngBtn(0, RulesClose, "btn_close_a", [this] { dispose(); });
}
