#include "battle/PlayerResult.h"

#include "battle/PlayedBattle.h"
#include "battle/PlayerLevelUpPanel.h"
#include "battle/PointController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ObjectKind.h"
#include "core/Stage.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>
#include <cmath>

namespace {

// In design units from the top left corner of the design area.
constexpr Point TitlePlace{150, 40};
constexpr Point BannerPlace{320, 142};
constexpr Point StarsPlace{280, 236};
constexpr Point BoardPlace{320, 334};
constexpr Point GainedPlace{96, 276};
constexpr double GainsHeight = 330, CoinX = 150, ExpX = 370, AmountGap = 34;
constexpr double LevelHeight = 386, LevelWordX = 90, LevelNumberX = 118, LevelBarLeft = 180;
constexpr Point RewardTitlePlace{140, 458};
constexpr double RewardsTop = 488, RewardsWidth = 570, RewardsHeight = 356, RewardPitch = 112;
constexpr double ButtonsHeight = 880;
constexpr double MiddleX = 320, NearX = 150, FarX = 200; // the outer buttons, from the middle
constexpr double LevelUpRise = 100;

// From the middle of a reward.
constexpr double PictureScale = 0.86;
constexpr double PictureX = -225, NameX = -160, CountX = 120, TextY = -20;

constexpr double FadeStep = 0.1; // a frame
constexpr double StarTime = 0.2, StarPitch = 40;
constexpr int StepsOfALevel = 100, StepsOfAHerosLevel = 30;
constexpr int MostStars = 3;

}

// --- The level bar

LevelGain::LevelGain(Scale scale, int level, double exp, int gain)
    : _scale(scale), _level(level), _exp(exp), _left(gain)
{
}

LevelGain::LevelGain(int level, int exp, int gain)
    : LevelGain({"needExp", StepsOfALevel}, level, double(exp) - gain, gain)
{
    while (_exp < 0 && _level > 1) {
        --_level;
        if (needed() == 0)
            break;
        _exp += needed();
    }
    _exp = std::max(0.0, _exp);
    setPace();
}

LevelGain LevelGain::ofHero(int level, int exp, int gain)
{
    LevelGain bar({"heroExp", StepsOfAHerosLevel}, level, exp, gain);
    bar.setPace();
    return bar;
}

int LevelGain::needed() const
{
    return std::max(0, DataModel::levelList[_level][_scale.column].toInt());
}

void LevelGain::setPace()
{
    _pace = std::max(1, std::min(_left, static_cast<int>(std::lround(needed() / double(_scale.steps)))));
    if (needed() == 0)
        _left = 0;
}

double LevelGain::ratio() const
{
    return needed() == 0 ? 1 : std::min(1.0, _exp / needed());
}

void LevelGain::advance()
{
    const int added = std::min(_pace, _left);
    _exp += added;
    _left -= added;
    if (needed() == 0 || _exp < needed())
        return;
    if (DataModel::levelList[_level + 1].isNull()) {
        _left = 0; // the highest level: the bar stays full
        return;
    }
    _exp -= needed();
    ++_level;
    setPace();
}

// --- Stars

void StarAdd::build()
{
    BaseSprite::build();
    for (int place = 0; place < _hole; ++place)
        putImage("play_star_hole", place * StarPitch);
    drop(0);
}

void StarAdd::drop(int place)
{
    if (place >= std::min(_add, _hole))
        return;
    const auto star = putImage("play_star", place * StarPitch);
    star->setScale(2);
    scheduler().tween(star.get(), StarTime).scaleTo(1, 1).onComplete([this, place] { drop(place + 1); });
}

// --- Rewards

void PlayerItemView::build()
{
    BaseView::build();
    if (const Value piece = config["equip_id"]; kindOfId(piece) == ObjectKind::Equip) {
        show(piece, DataModel::equipList[piece]["name"], "");
    } else if (const Value hero = config["card_id"]; kindOfId(hero) == ObjectKind::Card) {
        const int level = config["card_lv"].toInt();
        show(hero, DataModel::cardList[hero]["name"], level != 0 ? "Lv:" + std::to_string(level) : "");
    } else {
        const Value item = config["item_id"];
        show(item, DataModel::itemList[item]["name"], config["num"].truthy() ? "x " + config["num"].text() : "");
    }
}

void PlayerItemView::show(const Value& id, const Value& name, const std::string& right)
{
    putImage("point_bg");
    put(frameOf(id, OnTap::Nothing), PictureX)->setScale(PictureScale);
    put(make<QuadText>(name.text(), 32, White, 280, 40, "left"), NameX, TextY);
    put(make<QuadText>(right, 32, White, 140, 40, "left"), CountX, TextY);
}

// --- The screen

void PlayerResult::build()
{
    GameSprite::build();
    _backLayer = addLayer(make<GameLayer>(design().correctWidth, design().correctHeight, White, 0));
    _mcLayer = addLayer(make<GameLayer>(design().correctWidth, design().correctHeight, White, 0));
    _infoLayer = make<GameLayer>(design().correctWidth, design().correctHeight, 0x101018, 0.5);
    _pictures = assets().hold({"player_mainBG"}, whileAlive(this, [this] { showBackground(); }));

    const UserObject& player = *DataModel::userObject;
    const int level = player.level;
    _gain = LevelGain(level, player.exp, _result["changeExp"].toInt());
    buildBoard();
    _mcLayer->put(make<FightResultEffect>(), BannerPlace.x, BannerPlace.y);
    if (_result.has("bag_change") || _result.has("equip_change") || !_result["card_change"].empty())
        buildRewards();
    addBottomBtn();
    _stars = _mcLayer->put(make<StarAdd>(_result["cur_data"]["stars"].toInt(), MostStars), StarsPlace.x, StarsPlace.y);
    if (_gain.level() != level)
        showLevelUp(_gain.level());
    on(DisplayEvent::EnterFrame, [this] { step(); });
}

void PlayerResult::showBackground()
{
    initBG("player_mainBG");
}

void PlayerResult::buildBoard()
{
    _mcLayer->putImage("title_c", TitlePlace.x, TitlePlace.y);
    _mcLayer->putImage("title_Settlement", TitlePlace.x, TitlePlace.y);
    _mcLayer->putImage("equip_status_bg", BoardPlace.x, BoardPlace.y);
    _mcLayer->putImage("res_jiangli", GainedPlace.x, GainedPlace.y);
    const auto amount = [this](const char* icon, double x, const Value& value) {
        _mcLayer->putImage(icon, x, GainsHeight);
        _mcLayer->put(
            make<QuadText>(std::to_string(value.toInt()), 26, White, 160, 34, "left"), x + AmountGap, GainsHeight - 17);
    };
    amount("com_coin", CoinX, _result["changeMoney"]);
    amount("com_exp", ExpX, _result["changeExp"]);

    _mcLayer->putImage("userLv", LevelWordX, LevelHeight);
    _level = _mcLayer->put(
        make<QuadText>(std::to_string(_gain.level()), 28, White, 60, 34, "left"), LevelNumberX, LevelHeight - 17);
    _levelBar
        = _mcLayer->put(make<GameProgressBar>("userLvExp_bar", "userLvExp_frame"), LevelBarLeft, LevelHeight - 12);
    _levelBar->change(_gain.ratio());
}

void PlayerResult::buildRewards()
{
    _mcLayer->putImage("title_d", RewardTitlePlace.x, RewardTitlePlace.y);
    _mcLayer->putImage("title_SettlementAward", RewardTitlePlace.x, RewardTitlePlace.y);

    std::vector<Value> rows = _result["equip_change"].items();
    for (const Value& won : _result["bag_change_show"].items())
        for (const auto& [item, count] : won.entries())
            rows.push_back(Value::object({{"item_id", item}, {"num", count}}));
    for (const Value& won : _result["card_change"].items())
        rows.push_back(Value::object({{"card_id", won["card"]["card_id"]}, {"card_lv", won["card"]["level"]}}));

    _rewards = make<BaseChooser>(rowsOf<PlayerItemView>(), 0, RewardPitch);
    const auto window = make<ScrollContainer>(_rewards, RewardsWidth, RewardsHeight);
    _mcLayer->put(window, MiddleX, RewardsTop);
    _rewards->setData(std::move(rows));
    for (const auto& row : _rewards->viewList)
        row->setAlpha(0);
}

// Everything else waits until the popup is closed.
void PlayerResult::showLevelUp(int before)
{
    addLayer(Ref<GameLayer>(_infoLayer));
    const auto popup = make<PlayerLevelUpPanel>(before, DataModel::userObject->level);
    popup->closed = [this] { _infoLayer->removeFromParent(); };
    _infoLayer->put(popup, MiddleX, DesignStage::rawHeight / 2.0 - LevelUpRise);
}

void PlayerResult::step()
{
    if (!_gain.isDone()) {
        _gain.advance();
        _levelBar->change(_gain.ratio());
        if (const std::string level = std::to_string(_gain.level()); level != _level->text())
            _level->setText(level);
    }
    if (_rewards && _fading < _rewards->viewList.size()) {
        BaseView& row = *_rewards->viewList[_fading];
        row.setAlpha(row.alpha() + FadeStep);
        if (row.alpha() >= 1)
            ++_fading;
    }
}

void PlayerResult::addButton(double x, const std::string& caption, Action action)
{
    _mcLayer->setPngBtn(x, ButtonsHeight, caption, std::move(action));
}

void PlayerResult::addBottomBtn()
{
    const bool isStory = !DataModel::pointList[_result["cur_data"]["barrier_id"]].isNull();
    const bool isBeast = !isStory && _battle->isBeastPoint();
    const double outer = isStory || isBeast ? FarX : NearX;
    if (isStory && !stage().isInGuide)
        addButton(MiddleX, "btn_againFight_a", [this] { fightAgain(); });
    if (isBeast)
        addButton(MiddleX, "btn_changemonster_a", [battle = _battle] {
            battle->back();
            hub().open("getBeastInfo");
        });
    addButton(MiddleX - outer, "btn_review_a", [battle = _battle] { battle->review(); });
    addButton(MiddleX + outer, "btn_exit_a", [battle = _battle] { battle->back(); });
}

// The screen stays until the new fight begins; when the request fails, its other buttons still work.
void PlayerResult::fightAgain()
{
    make<PointController>()->fight(PointController::lastSendObject,
        whileAlive(this, [this](const Value& record) { _battle->fightAgain(record); }));
}

void PointSweepPlayerResult::addBottomBtn()
{
    const auto closeThen = [this](Action PointSweepPlayerResult::*then) {
        return [this, then] {
            const Action next = this->*then;
            dispose();
            next();
        };
    };
    addButton(MiddleX - NearX, "btn_againsweep_a", closeThen(&PointSweepPlayerResult::again));
    addButton(MiddleX + NearX, "btn_exit_a", closeThen(&PointSweepPlayerResult::leave));
}
