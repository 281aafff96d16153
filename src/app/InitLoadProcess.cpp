#include "app/InitLoadProcess.h"

#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/GameText.h"

namespace {

// In design units; the logo and the bar are placed from the middle of the design area.
constexpr Point LogoPlace{-40, -80};
constexpr double LogoScale = 0.7;
constexpr Point BarPlace{-240, 280};
constexpr Point FirePlace{130, 800};
constexpr double FireHeight = 1.1;      // its vertical scale
constexpr double FireOverlap = 30;      // the fire burns a little inside the filled end
constexpr Point StatusPlace{315, 880};
constexpr Point PercentagePlace{215, 830};

constexpr int FireRate = 24;
constexpr double FontSize = 30;

} // namespace

void InitLoadProcess::build()
{
    BaseSprite::build();
    showLogo();

    _bar = make<MovieClipProgressBar>("file_blood", "file_border_new");
    addChild(_bar);
    relocate(*_bar, BarPlace.x, BarPlace.y, true, true);

    _fire = GameAssetManager::getMC("loadfirenew", FireRate);
    _fire->setPivotX(_fire->width());
    _fire->setScaleY(FireHeight);
    put(_fire, FirePlace.x, FirePlace.y);
    _fireBase = _fire->x();
    scheduler().add(_fire.get());

    _status = putImage("tf_fileIniting", StatusPlace.x, StatusPlace.y);
    _percentage = put(make<GameText>(200, FontSize, "0%", White, true, FontSize), PercentagePlace.x, PercentagePlace.y);
    _fire->setVisible(false);
}

void InitLoadProcess::showLogo()
{
    auto logo = GameAssetManager::getIMG("loading_bnlogo", false, false);
    logo->setScale(LogoScale);
    ::rePivot(*logo);
    relocate(*logo, LogoPlace.x, LogoPlace.y, true, true);
    addChild(logo);
}

void InitLoadProcess::changeProcess(double value)
{
    _fire->setVisible(value > 0 && value < 0.99);
    _bar->change(value);
    const DisplayObject& filled = *_bar->showMovieClip;
    _fire->setX(_fireBase + filled.x() + filled.width() - FireOverlap * design().scale);
    showPercentage(Value(static_cast<int>(value * 100)).text() + "% ");
}

void InitLoadProcess::showPercentage(const std::string& text)
{
    _percentage->setText(text);
}

void InitLoadProcess::waitLoadPex(Action then)
{
    showPercentage("100%");
    _status->dispose();
    _status->removeFromParent();
    _status = putImage("tf_nowIniting", StatusPlace.x, StatusPlace.y);
    on(DisplayEvent::EnterFrame, [this, then = std::move(then)] {
        if (!GameAssetManager::PEX_LOAD)
            return;
        off(DisplayEvent::EnterFrame);
        then();
    });
}
