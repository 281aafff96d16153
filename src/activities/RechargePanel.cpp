#include "activities/RechargePanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "hub/GooglePlay.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameFrame.h"

#include <algorithm>

namespace {

enum Text {
    LevelNow = 10150,
    MissingForNext = 10151,
    Currency = 10189,
    DaysLeft = 10190,
    YourVip = 17059,
    Double = 18093
};

// From the panel's origin, in design units.
constexpr Point LinePlace{-300, -286}, VipButton{240, -256};
constexpr double LineWidth = 340, LineWidthBesideAdvert = 290, LineHeight = 60, LineSize = 25;
constexpr Point AdvertPlace{0, -165};
constexpr double ListTop = -212, ListTopBelowAdvert = -112, ListTopInReview = -212, ListBottom = 335, ListWidth = 620;

// From the middle of a row.
constexpr double RowHeight = 110, FrameX = -240;
constexpr Rectangle NameBox{-185, -40, 160, 36}, StateBox{-20, -40, 150, 36}, PriceBox{130, -40, 140, 36};
constexpr Rectangle InfoBox{-185, -4, 450, 44};

constexpr Colour Green = 0x00ff00;

bool isDoubled(const Value& row)
{
    if (!row["canDouble"].truthy())
        return false;
    const std::vector<Value> used = DataModel::DoubleRecharge.items();
    return std::ranges::none_of(used, [&](const Value& price) { return price.same(row["money"]); });
}

}

void RechargePanel::build()
{
    _title = "title_recharge";
    ListPanel::build();
    const double top = DataModel::isInReview() ? ListTopInReview : addVipLine();
    putList(rowsOf<RechargeView>(), RowHeight, top, ListWidth, ListBottom - top);
    _list->styleArray = {"black", "normal", "green"};
    refresh();
}

double RechargePanel::addVipLine()
{
    const int vip = DataModel::userObject->vip();
    const auto [next, missing] = DataModel::userObject->nextVip();
    std::string line = getText(YourVip);
    if (next > 1)
        line += getText(LevelNow, Value::object({{"value", vip}}));
    if (next < static_cast<int>(DataModel::vipList.size()) + 1)
        line += getText(MissingForNext, Value::object({{"value", missing}, {"vip", next}}));
    const double width = next == 1 ? LineWidthBesideAdvert : LineWidth;
    for (const auto& [depth, colour] : {std::pair(2, Colour(Black)), std::pair(0, Colour(White))})
        put(make<QuadText>(line, LineSize, colour, width, LineHeight, "left", "top"), LinePlace.x + depth,
            LinePlace.y + depth);
    setBtn(VipButton.x, VipButton.y, "btn_lookvip", [] { hub().open("addVIPInfoPanel"); });
    if (next > 1)
        return ListTop;
    putImage("shop_AD", AdvertPlace.x, AdvertPlace.y);
    return ListTopBelowAdvert;
}

void RechargePanel::dataChanged(std::string_view what)
{
    if (what == "DoubleRecharge")
        refresh();
}

void RechargePanel::refresh()
{
    _list->setData(getData());
}

std::vector<Value> RechargePanel::getData() const
{
    std::vector<Value> rows = DataModel::rechargeList.items();
    std::erase_if(rows, [](const Value& row) { return row.isNull(); });
    if (!DataModel::isInReview())
        sortRows(rows, {{"sort", SortBy::Number}});
    return rows;
}

// --- A row

void RechargeView::build()
{
    BaseView::build();
    putImage("point_bg2");
    if (DataModel::isInReview())
        showInReview();
    else
        showOffer();
}

int RechargeView::daysLeft() const
{
    return config["day"].truthy() ? DataModel::monthCard[config["taskId"]].toInt() : 0;
}

void RechargeView::showOffer()
{
    setFrame(config["icon"].text(), FrameX, 0, "fg", false);
    addShadowedText(NameBox.width, NameBox.height, NameBox.x, NameBox.y, config["name"].text());
    addShadowedText(InfoBox.width, InfoBox.height, InfoBox.x, InfoBox.y, config["info"].text(), 24, Green);
    addShadowedText(PriceBox.width, PriceBox.height, PriceBox.x, PriceBox.y, config["money"].text() + getText(Currency),
        26, White, "right");
    const auto tell = [this](const std::string& state) {
        addShadowedText(StateBox.width, StateBox.height, StateBox.x, StateBox.y, state, 26, Green);
    };
    if (const int days = daysLeft(); days != 0) {
        tell(getText(DaysLeft, Value::object({{"day", days}})));
        return; // one card at a time
    }
    if (isDoubled(config))
        tell(getText(Double));
    onTap(*this, [this] { googlePlay().pay(config); });
}

void RechargeView::showInReview()
{
    setFrame("item_gem", FrameX, 0, "fg", false);
    addShadowedText(NameBox.width, NameBox.height, NameBox.x, NameBox.y, config["num"].text() + "金幣");
    addShadowedText(InfoBox.width, InfoBox.height, InfoBox.x, InfoBox.y, config["info"].text(), 26, Green);
    addShadowedText(
        PriceBox.width, PriceBox.height, PriceBox.x, PriceBox.y, config["money"].text() + " 元", 26, White, "right");
    if (const int days = daysLeft(); days != 0)
        addShadowedText(StateBox.width, StateBox.height, StateBox.x, StateBox.y,
            getText(DaysLeft, Value::object({{"day", days}})), 26, Green);
    onTap(*this, [this] { googlePlay().pay(config); });
}
