#pragma once

#include "battle/BattleField.h"

#include <map>
#include <vector>

// The entrance of the fighters: most are simply there, some appear in waves, each with effects of his
// own. The stage that is fought says who comes when.
class FightPlugin : public Object {
public:
    // `callback` runs once, when everybody is there; that may be at once.
    FightPlugin(BattleField& player, Action callback) : _player(player), _callback(std::move(callback)) { }

protected:
    void build() override;

private:
    Value waves() const;
    void runWave();
    void finish();

    BattleField& _player;
    Action _callback;
    std::map<int, std::vector<PlayerCard*>> _waves; // who still waits
};
