#pragma once

#include "battle/BattleField.h"
#include "battle/PlayedBattle.h"

class FightPlugin;
class ReinforcementIntro;

// Plays back a battle from the server's record. The fighters enter, the supporting heroes show
// themselves, "Battle begins", and then entry follows entry; the player may choose the speed and, where
// the record allows it, skip the rest. It decides no rule of the fight.
//
// It begins once it is put on the stage, which is done by Stage::addPlayer only.
class PlayerViewer : public BattleField, public PlayedBattle {
public:
    // `callback` runs at the end of each playback.
    explicit PlayerViewer(Value record, Action callback = {})
        : _record(std::move(record)), _callback(std::move(callback))
    {
    }

    // --- What the result screens ask for
    bool isBeastPoint() const override { return playerData().isBeastPoint(); }
    void review() override;
    void fightAgain(const Value& record) override;
    void back() override;

protected:
    void build() override;

private:
    void start();

    // --- The speed and the way out
    void initSpeed();
    static void setSpeed();
    void changeSpeed();
    void jumpFunction();

    // --- Before the first turn
    void readyBlank();
    void readyFight();
    void showCall(const char* picture, int side, Action then);

    // --- The turns
    void doTurn();
    void play(const Turn& turn);
    std::shared_ptr<BattleTurn> prepare(const Value& entry) const;
    void showFightResult();

    Value _record; // the first one, also after another fight for the same stage
    Action _callback;
    Ref<FightPlugin> _entrance;
    Ref<ReinforcementIntro> _reinforcement;
    Ref<BaseSprite> _banner;
    Ref<Image> _speedStep;
    Turn _turn; // the entry that is played
    bool _isJump = false; // the player has asked to skip
};
