#include "activities/RechargePanel.h"

#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "hub/GooglePlay.h"
#include "hub/PayPalplatform.h"
#include "toolkit/GameButton.h"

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
constexpr Point LinePlace{-300, -283}, VipButton{240, -256};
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
    return row["canDouble"].isSet() && !contains(DataModel::DoubleRecharge, row["money"]);
}

// How far the player has come, and what the next level takes.
std::string vipLine()
{
    const auto [next, missing] = DataModel::userObject->nextVip();
    std::string line = getText(YourVip);
    if (next > 1)
        line += getText(LevelNow, Value::object({{"value", DataModel::userObject->vip()}}));
    if (next < static_cast<int>(DataModel::vipList.size()) + 1)
        line += getText(MissingForNext, Value::object({{"value", missing}, {"vip", next}}));
    return line;
}

}

void RechargePanel::build()
{
    ListPanel::build();
    addTitleBar("title_recharge", "title_a", true);
    const double top = DataModel::isInReview() ? ListTopInReview : addVipLine();
    putList(rowsOf<RechargeView>(), RowHeight, top, ListWidth, ListBottom - top);
    _list->styleArray = {"black", "normal", "green"};
    refresh();
}

double RechargePanel::addVipLine()
{
    const int next = DataModel::userObject->nextVip().level;
    const double width = next == 1 ? LineWidthBesideAdvert : LineWidth;
    for (const auto& [depth, colour] : {std::pair(2, Colour(Black)), std::pair(0, Colour(White))})
        _vipLine.push_back(put(make<QuadText>(vipLine(), LineSize, colour, width, LineHeight, "left", "top"),
            LinePlace.x + depth, LinePlace.y + depth));
    setBtn(VipButton.x, VipButton.y, "btn_lookvip", [] { hub().open("addVIPInfoPanel"); });
    if (next > 1)
        return ListTop;
    putImage("shop_AD", AdvertPlace.x, AdvertPlace.y);
    return ListTopBelowAdvert;
}

void RechargePanel::dataChanged(std::string_view what)
{
    if (what == "DoubleRecharge" || what == "monthCard" || what == "zf_total")
        refresh();
    if (what == "zf_total")
        for (const auto& text : _vipLine)
            text->setText(vipLine());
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

// Reviewers see plainer offers, and may buy a card that still runs.
void RechargeView::build()
{
    BaseView::build();
    const bool isPlain = DataModel::isInReview();
    putImage("point_bg2");
    setFrame(isPlain ? "item_gem" : config["icon"].text(), FrameX, 0, "fg", false);
    write(NameBox, isPlain ? config["num"].text() + "金幣" : config["name"].text());
    write(InfoBox, config["info"].text(), Green, isPlain ? 26 : 24);
    write(PriceBox, config["money"].text() + (isPlain ? " 元" : getText(Currency)), White, 26, "right");
    const int days = daysLeft();
    if (days != 0)
        write(StateBox, getText(DaysLeft, Value::object({{"day", days}})), Green);
    else if (!isPlain && isDoubled(config))
        write(StateBox, getText(Double), Green);
    if (days == 0 || isPlain)
        onTap(*this, [this] { pay(config); });
}

void RechargeView::pay(const Value& row)
{
    const bool isSoldByStore = gameConfig().gameName == GameName::TELMARIS;
    if (isSoldByStore || DataModel::setting("PAY_PATH").text() == "paygoogle")
        googlePlay().pay(row);
    else
        payPalplatform().pay(row);
}

void RechargeView::write(
    const Rectangle& box, const std::string& text, Colour colour, double size, const std::string& hAlign)
{
    addShadowedText(box, text, size, colour, hAlign);
}

int RechargeView::daysLeft() const
{
    return config["day"].truthy() ? DataModel::monthCard[config["taskId"]].toInt() : 0;
}
