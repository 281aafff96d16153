#include "growth/ScrollOppPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "growth/ScrollController.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

// From the panel's origin, in design units.
constexpr Point FightsPlace{-260, -205};
constexpr double FightsWidth = 300, FightsHeight = 34, FightsSize = 26;
constexpr double ListTop = -165, ListWidth = 600, ListHeight = 470, RowHeight = 140;
constexpr Point RefreshPlace{0, 345};

// From the middle of a row.
constexpr double PortraitX = -225, AttackX = 225;
constexpr Rectangle NameBox{-160, -40, 310, 38}, LevelBox{-160, 4, 310, 34};

constexpr int FightsLeft = 10152; // text
constexpr std::string_view Opponents = "scrollOpponents"; // this change is told by it

}

void ScrollOppPanel::take(const Value& reply)
{
    _atkCount = reply["arena"]["battle_times"].toInt();
    _opponents = reply["opp"];
    hub().noteChange(Opponents);
}

void ScrollOppPanel::forget()
{
    curScroll = _opponents = {};
    _atkCount = 0;
}

void ScrollOppPanel::build()
{
    ListPanel::build();
    addHeader({.title = "title_foe", .leave = [] { hub().open("addScrollDataPanel", curScroll); }});
    setPngBtn(RefreshPlace.x, RefreshPlace.y, "btn_refresh_a",
        [this] { make<ScrollController>()->initScrollOpp(_fragment); });
    _fightsLeft
        = put(make<QuadText>("", FightsSize, White, FightsWidth, FightsHeight, "left"), FightsPlace.x, FightsPlace.y);
    const auto row = [this](int slot, const Value& opponent) { return make<ScrollOppView>(slot, opponent, _fragment); };
    putList(row, RowHeight, ListTop, ListWidth, ListHeight);
    refreshOpps();
}

void ScrollOppPanel::refreshOpps()
{
    _list->setData(_opponents);
    const int left = DataModel::setting("arena_day_times").toInt() - _atkCount;
    _fightsLeft->setText(getText(FightsLeft) + std::to_string(left));
}

void ScrollOppPanel::dataChanged(std::string_view what)
{
    if (what == "day")
        _atkCount = 0;
    if (what == "day" || what == Opponents)
        refreshOpps();
}

void ScrollOppView::build()
{
    BaseView::build();
    putImage("arean_bg");
    put(heroFrame(config["displayCard"], HeroFrame::Large, OnTap::Nothing), PortraitX);
    addShadowedText(NameBox, config["name"].text(), 30);
    addShadowedText(LevelBox, "LV: " + config["level"].text(), 26);
    setBtn(AttackX, 0, "point_atk", [this] { make<ScrollController>()->fight(config["id"], _fragment); });
}
