#include "battle/PlayerViewer.h"

#include "battle/AttackPlayback.h"
#include "battle/ConditionPlayback.h"
#include "battle/FightPlugin.h"
#include "battle/PlayerResult.h"
#include "battle/PlayerResultLose.h"
#include "battle/ReinforcementIntro.h"
#include "core/BattleSpeed.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/InitController.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "hub/GameMain.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"

namespace {

constexpr Point SpeedPlace{60, 920}, SpeedStepPlace{70, 932}, SkipPlace{580, 920};
constexpr int SpeedOpensAt = 10110; // text

// The two halves of the call to battle, from the middle of the screen.
constexpr Point CallStart{100, -25}, CallPlace{85, 0};
constexpr double CallStartScale = 1.5;

constexpr double LastPause = 1;
constexpr int Defeat = 2; // of a result

enum EntryType { Death, NormalAttack, Skill, Buff, Rebirth, Sleep };

void recover(PlayerCard& card, const Value& data, const std::string& current, const std::string& most)
{
    if (const double mp = data[current + "_mp"].toNumber(); mp != 0)
        card.mp().recover(mp, data[most + "_mp"].toNumber());
    if (const double sp = data[current + "_sp"].toNumber(); sp != 0)
        card.sp().recover(sp, data[most + "_sp"].toNumber());
}

} // namespace

void PlayerViewer::build()
{
    BattleField::build();
    once(DisplayEvent::AddedToStage, [this] {
        _playerData = make<PlayerData>();
        _playerData->once(GameEvent::DataLoaded, [this] {
            stage().removeLoadingInViewer();
            start();
        });
        _playerData->setData(_record);
    });
    on(GameEvent::InitEnemyFinish, [this] { _entrance = make<FightPlugin>(*this, [this] { readyBlank(); }); });
    // The next entry begins in the same step in which nobody plays a part of the last one any more.
    on(DisplayEvent::EnterFrame, [this] {
        while (_turn && _turn.use_count() == 1)
            doTurn();
    });
}

void PlayerViewer::start()
{
    _turn = nullptr;
    _entrance = nullptr;
    _reinforcement = nullptr;
    _isJump = false;
    buildField();
    if (DataModel::isInReview())
        return;
    initSpeed();
    if (_record["jump"].isSet())
        jumpFunction();
}

void PlayerViewer::review()
{
    playerData().initTurn();
    start();
}

void PlayerViewer::fightAgain(const Value& record)
{
    playerData().updateFightResult();
    playerData().setNewData(record);
    review();
}

void PlayerViewer::back()
{
    const Ref<PlayerViewer> self(this);
    playerData().updateFightResult();
    stage().removePlayerViewer();
    dispose();
    playerData().destroy();
    stage().addMain();
    InitController::catchUpIfBehind();
}

// --- The speed and the way out

void PlayerViewer::initSpeed()
{
    uiLayer().PngBtn(SpeedPlace.x, SpeedPlace.y, "btn_speed", [this] { changeSpeed(); });
    _speedStep
        = uiLayer().putImage("speed_" + std::to_string(battleSpeed().curSpeedSet), SpeedStepPlace.x, SpeedStepPlace.y);
    _speedStep->setTouchable(false);
    setSpeed();
}

void PlayerViewer::setSpeed()
{
    const int step = battleSpeed().curSpeedSet;
    const double first = DataModel::setting("oneTime_speed").toNumber();
    battleSpeed().speed = step > 1 ? 1 - 0.2 * step : first > 0 ? first : 1;
}

// Each step opens at a level of the player, or earlier for money.
void PlayerViewer::changeSpeed()
{
    int& step = battleSpeed().curSpeedSet;
    step = step >= battleSpeed().maxSpeedSet ? 1 : step + 1;
    const UserObject& user = *DataModel::userObject;
    const int level = DataModel::parsedSetting("open_speed")[step - 1].toInt();
    if (step > 1 && DataModel::vipList[user.vip()]["fightSpeed"].toInt() < step && user.level < level) {
        stage().addMsgBoxWarnPanel(
            getText(SpeedOpensAt, Value::object({{"level", level}, {"speed", step}})), Toast::Fading);
        step = 1;
    }
    setSpeed();
    _speedStep->setTexture(GameAssetManager::getTexture("speed_" + std::to_string(step)));
}

void PlayerViewer::jumpFunction()
{
    uiLayer().PngBtn(SkipPlace.x, SkipPlace.y, "btn_jump")->touchStart = [this] { _isJump = true; };
}

// --- Before the first turn

void PlayerViewer::readyBlank()
{
    _banner = make<BaseSprite>();
    _banner->moveTo(middle().x, middle().y);
    mcLayer().addChild(_banner);
    const auto strip = _banner->putImage("player_blank", -DesignStage::rawWidth);
    GameJuggler::move(
        strip.get(), 0.1, 0, 0, 1,
        [this] { _reinforcement = make<ReinforcementIntro>(*this, _record, [this] { readyFight(); }); }, "easeIn");
}

void PlayerViewer::readyFight()
{
    const auto begin = [this] {
        _banner->dispose();
        doTurn();
    };
    const auto wait = [this, begin] { GameJuggler::delay(_banner.get(), 0.2, begin); };
    showCall("player_fight", -1, [this, wait] { showCall("player_start", 1, wait); });
}

void PlayerViewer::showCall(const char* picture, int side, Action then)
{
    const double s = design().scale;
    const auto call = _banner->putImage(picture, side * CallStart.x, CallStart.y);
    call->setScale(CallStartScale);
    call->setAlpha(0);
    GameJuggler::zoomMove(call.get(), 0.2, 1, 1, side * CallPlace.x * s, CallPlace.y * s, 1, std::move(then), "easeIn");
}

// --- The turns

void PlayerViewer::doTurn()
{
    if (_turn) {
        if (_turn->actor && !_turn->actor->isDead())
            _turn->actor->goHome();
        _turn = nullptr;
        send(GameEvent::TurnFinish);
    }
    const Value entry = playerData().getCurTurnData();
    if (entry.isNull() || std::exchange(_isJump, false)) {
        GameJuggler::delay(this, LastPause, [this] { showFightResult(); });
        return;
    }
    if (const int number = entry["turn"].toInt(); number != 0)
        showTurn(number);
    _turn = prepare(entry);
    play(_turn);
}

void PlayerViewer::play(const Turn& turn)
{
    const Value& type = turn->entry["type"];
    if (!type.looksLikeNumber())
        return;
    switch (type.toInt()) {
    case Death:
        if (turn->defender)
            die(*turn->defender, turn);
        break;
    case NormalAttack:
        playNormalAttack(*this, turn);
        break;
    case Skill:
        playSkill(*this, turn);
        break;
    case Buff:
        playBuff(*this, turn);
        break;
    case Rebirth:
        playRebirth(*this, turn);
        break;
    case Sleep:
        playSleep(*this, turn);
        break;
    default:
        break;
    }
}

// Finds the fighters of an entry, and hands each his part of it. A confused fighter takes his own side
// for the other one.
std::shared_ptr<BattleTurn> PlayerViewer::prepare(const Value& entry) const
{
    const bool isOwn = entry["attacker"].same("role"), isChaos = entry["isChaos"].same(true);
    const bool hitsFoes = (isOwn || entry["defender"].same("foe")) != isChaos;
    const LineUp& attackers = lineUp(isOwn != isChaos);
    const LineUp& defenders = lineUp(!hitsFoes);

    auto turn = std::make_shared<BattleTurn>();
    turn->entry = entry;
    turn->defender = fighter(defenders, entry["def_place"]);
    if ((turn->actor = fighter(lineUp(isOwn), entry["atk_place"]))) {
        turn->actor->curData = entry;
        recover(*turn->actor, entry, "cur", "max");
    }
    const Value list = entry["list"];
    for (const Value& part : list.isNull() ? std::vector<Value>{entry} : list.items()) {
        const auto take = [&](const LineUp& side, const char* place, const std::string& who, auto& targets) {
            const Ref<PlayerCard> card = fighter(side, part[place]);
            if (!card)
                return;
            card->curData = part;
            recover(*card, part, who + "_cur", who + "_max");
            targets.push_back(card);
        };
        take(attackers, "atk_place", "atk", turn->roleTargets);
        take(defenders, "def_place", "def", turn->foeTargets);
    }
    // After a skill the meters show what its user has left, also when that is nothing.
    if (turn->actor && entry["type"].toInt() == Skill) {
        turn->actor->mp().recover(entry["cur_mp"].toNumber(), entry["max_mp"].toNumber());
        turn->actor->sp().recover(entry["cur_sp"].toNumber(), entry["max_sp"].toNumber());
    }
    return turn;
}

void PlayerViewer::showFightResult()
{
    battleSpeed().speed = 1;
    if (GameMain* main = GameMain::instance())
        main->fightRound = playerData().lastTurn(); // also of a fight that was skipped
    const Action callback = _callback;
    const Value result = playerData().result();
    if (result.isNull() || stage().isInFirstBattle() || _record["result"]["isBoss"].isSet())
        back();
    else if (result["result"].toInt() == Defeat)
        uiLayer().addChild(make<PlayerResultLose>(*this));
    else
        uiLayer().addChild(make<PlayerResult>(result, this));
    if (callback)
        callback();
}
