#include "arena/worldwarResultPanle.h"

#include "arena/WorldwarController.h"
#include "core/BagUtil.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "hub/GameMain.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>
#include <typeinfo>

namespace {

enum Text { FloorsWon = 10156, NextFloors = 10158, Score = 10178 };

// All places count from the middle of the screen, in design units.
constexpr double ScreenMiddle = -8; // from the panel's origin
constexpr double ValueWidth = 300, ValueHeight = 40, ValueSize = 28;

// --- A won floor
constexpr double BannerHeight = -190, WonHeight = -70, NextHeight = 150, ResultButtons = 240, ButtonX = 130;
constexpr double CaptionX = -110, ResultX = -30, TurnsHeight = 0, StarsHeight = 48, ScoreHeight = 96;
constexpr double FirstStar = -10, StarPitch = 40;
constexpr int MostStars = 7; // that the board has room for

// --- Five floors
constexpr Point TitlePlace{-180, -438}, RewardsTitle{-180, -172};
constexpr double BoardHeight = -303, HeadingHeight = -358, RateHeight = -303, SumHeight = -258;
constexpr double AccountCaptionX = -120, AccountValueX = -20;
constexpr double RewardsTop = -138, RewardPitch = 105, AccountButton = 430;
constexpr Colour Orange = 0xFC9300;

constexpr double RewardFrameX = -232, RewardLabelX = -160; // from the middle of a row

void tell(
    BaseSprite& sheet, double captionX, double valueX, double height, const char* caption, const std::string& value)
{
    sheet.putImage(caption, captionX, height);
    sheet.put(
        make<QuadText>(value, ValueSize, White, ValueWidth, ValueHeight, "left"), valueX, height - ValueHeight / 2);
}

class worldwarItemView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage("point_bg");
        put(frameOf(config["id"], OnTap::Nothing), RewardFrameX);
        addShadowedText(
            430, 50, RewardLabelX, -25, BagUtil::awardName(config["id"]) + "x" + config["value"].text(), 35);
    }
};

}

void TowerSheet::build()
{
    BaseSprite::build();
    putImage("worldwarBG");
}

void TowerSheet::showOver(BaseSprite& panel)
{
    for (int i = panel.childCount() - 1; i >= 0; --i)
        if (DisplayObject& shown = *panel.childAt(i); typeid(shown) == typeid(*this))
            shown.dispose();
    panel.put(Ref<TowerSheet>(this), 0, ScreenMiddle);
}

void worldwarResultPanle::build()
{
    TowerSheet::build();
    const Value fight = WorldwarController::roleData;
    const int stars = std::min(MostStars, fight["scroce"]["star"].toInt());
    putImage("frame_a");
    putImage("worldwar_win", 0, BannerHeight);
    putImage("worldwar_winText", 0, WonHeight);
    tell(*this, CaptionX, ResultX, TurnsHeight, "worldwar_round", std::to_string(GameMain::instance()->fightRound));
    tell(*this, CaptionX, ResultX, StarsHeight, "worldwar_evaluate", "");
    for (int i = 0; i < stars; ++i)
        putImage("play_star", FirstStar + i * StarPitch, StarsHeight);
    tell(*this, CaptionX, ResultX, ScoreHeight, "worldwar_scroce",
        fight["scroce"]["scroce"].text() + "x" + fight["scroce"]["star"].text());
    const Value next = Value::object({{"fnum", WorldwarController::floorsLeft(WorldwarController::ToBlessings)},
        {"snum", WorldwarController::floorsLeft(WorldwarController::ToRewards)}});
    put(make<QuadText>(getText(NextFloors, next), ValueSize, White, 580, ValueHeight), -290, NextHeight);
    setPngBtn(-ButtonX, ResultButtons, "btn_sure_a", [this] { dispose(); });
    setPngBtn(ButtonX, ResultButtons, "btn_review_a", [this] {
        const Action replay = _replay;
        dispose();
        replay();
    });
}

void worldwarAccountPanel::build()
{
    TowerSheet::build();
    const int floor = _fight["worldwar"]["curlevel"].toInt();
    putImage("title_c", TitlePlace.x, TitlePlace.y);
    putImage("title_worldwar", TitlePlace.x, TitlePlace.y);
    putImage("equip_status_bg", 0, BoardHeight);
    const std::string floors = std::to_string(floor - WorldwarController::ToRewards) + "-" + std::to_string(floor - 1);
    put(make<QuadText>(floors + getText(FloorsWon), 26, Orange, 560, ValueHeight), -280,
        HeadingHeight - ValueHeight / 2);
    const Value rate = _fight["StartGold"];
    tell(*this, AccountCaptionX, AccountValueX, RateHeight, "worldwar_acc_top",
        rate.isSet() ? "1" + getText(Score) + "=" + rate.text() : "0");
    tell(*this, AccountCaptionX, AccountValueX, SumHeight, "worldwar_acc_scroce", _fight["stageStart"].text());

    putImage("title_d", RewardsTitle.x, RewardsTitle.y);
    putImage("title_Achieve", RewardsTitle.x, RewardsTitle.y);
    std::vector<Value> rewards;
    _fight["awardShow"].each([&](std::string_view id, const Value& amount) {
        rewards.push_back(Value::object({{"id", id}, {"value", amount}}));
    });
    put(make<BaseChooser>(rowsOf<worldwarItemView>(), 0, RewardPitch), 0, RewardsTop)->setData(std::move(rewards));
    setPngBtn(0, AccountButton, "btn_sure_a", [this] { dispose(); });
}
