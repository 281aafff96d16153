#include "app/Main.h"

#include "app/GameStage.h"
#include "core/DesignStage.h"
#include "core/Hub.h"
#include "core/NewDay.h"
#include "engine/Clock.h"
#include "toolkit/GameSound.h"

void Main::build()
{
    Object::build();
    Screen& screen = _application.screen();
    setUpDesignStage(screen.stageWidth(), screen.stageHeight());
    screen.on("resize", whileAlive(this, [&screen] { resizeScreen(screen.stageWidth(), screen.stageHeight()); }));
    _application.on("deactivate", whileAlive(this, [] {
        gameSound().pauseMusic();
        hub().dataChanged("sleep");
    }));
    _application.on("activate", whileAlive(this, [] {
        gameSound().resureMusic();
        lookAtDay();
    }));
    _application.on("back", whileAlive(this, [this] { _stage->askToLeave([this] { _application.quit(); }); }));
    startTimer(this, 1000, lookAtDay);

    _stage = make<GameStage>();
    _application.addRoot(_stage);
    _stage->start();
}

void Main::disposing()
{
    if (_stage)
        _stage->dispose();
    Object::disposing();
}
