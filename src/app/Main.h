#pragma once

#include "engine/platform/Application.h"

class GameStage;

// The game on a device: builds the stage, keeps the music quiet in the background, watches for a new day, and makes
// a question of the back key.
class Main : public Object {
public:
    explicit Main(Application& application) : _application(application) { }

protected:
    void build() override;
    void disposing() override;

private:
    Application& _application;
    Ref<GameStage> _stage;
};
