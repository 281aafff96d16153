#pragma once

#include "engine/data/Value.h"

#include <functional>
#include <memory>
#include <string>

class GameStage;

// What a new player sees before his first look at the main screen: a film, then a battle.
class GameSwf {
public:
    // Shows both. `halfway` runs in the middle of the film, which leaves time to build the main
    // screen behind it. Without the film the battle begins at once.
    static void loadSwf(GameStage& stage, std::function<void()> halfway);

    // The record of the first battle. The client carries it itself, and the player always wins.
    static Value startInfo();

private:
    static void show(GameStage& stage, std::function<void()> halfway);

    static std::shared_ptr<const std::string> swf; // the film; kept for the next new player
};
