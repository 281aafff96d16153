#pragma once

#include "battle/PlayerViewer.h"
#include "core/BattleSpeed.h"
#include "core/GameEvent.h"
#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/Worker.h"
#include "engine/display/Screen.h"
#include "toolkit/GameJuggler.h"
#include "unit/core/QuietStage.h"

#include <ctime>
#include <thread>

// Plays battles that nobody sees, with the clock turned by hand.
class SilentBattle {
public:
    SilentBattle() { GameJuggler::addEaseFunc(); }
    ~SilentBattle()
    {
        screen->dispose();
        battleSpeed() = {};
    }

    // Plays until the battle has left the stage; false when it hangs.
    bool play(const Value& record)
    {
        constexpr double patience = 600; // seconds of battle

        ended.clear();
        const auto player = make<PlayerViewer>(record);
        player->on(GameEvent::TurnFinish, [&] {
            ended.push_back(now());
            formation = player->formation();
            if (onTurn)
                onTurn(*player);
        });
        screen->addChild(player);
        for (const double start = now(); !player->disposed(); step())
            if (now() - start > patience)
                return false;
        return true;
    }

    std::function<void(PlayerViewer&)> onTurn; // looks at the field after each entry
    std::vector<double> ended; // moments at which entries have ended
    BattleField::Formation formation; // at the end
    std::clock_t longestStep = 0; // of the processor's time

private:
    void step()
    {
        while (workerIsBusy()) {
            stepWorker();
            std::this_thread::yield();
        }
        const std::clock_t begin = std::clock();
        advanceClock(StepTime);
        stepTimers();
        scheduler().advance(StepTime);
        screen->step();
        longestStep = std::max(longestStep, std::clock() - begin);
    }

    QuietStage stage;
    GameAssetManager manager{1};
    Ref<Screen> screen = make<Screen>(640, 960);
};
