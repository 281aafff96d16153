#include "app/InitLoadProcess.h"

#include "core/GameConfig.h"
#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/GameText.h"

#include <algorithm>
#include <iterator>
#include <string_view>

namespace {

// In design units; the logos and the bar are placed from the middle of the design area.
struct Logo {
    std::string_view platform;
    const char* picture;
    Point place;
    double scale = 1;
};
constexpr Logo UsualLogo{"", "loading_bnlogo", {-40, -80}, 0.7};
constexpr Logo LogosOfChannels[] = {{"duoku", "loading_dklogo", {0, -80}}, {"downjoy", "loading_djlogo", {0, -80}},
    {"iapppay", "lumeluLogin", {0, -320}}};
constexpr std::string_view ChannelWithBothLogos = "iapppay";
constexpr double FirstLogoTime = 1000; // milliseconds

constexpr Point BarPlace{-240, 280};
constexpr Point FirePlace{130, 800};
constexpr double FireHeight = 1.1; // its vertical scale
constexpr double FireOverlap = 30; // the fire burns a little inside the filled end
constexpr Point StatusPlace{315, 880};
constexpr Point PercentagePlace{215, 830};

constexpr int FireRate = 24;
constexpr double FontSize = 30;

Ref<Image> makeLogo(const Logo& logo)
{
    auto image = GameAssetManager::getIMG(logo.picture, false, false);
    image->setScale(logo.scale);
    rePivot(*image);
    BaseSprite::relocate(*image, logo.place.x, logo.place.y, true, true);
    return image;
}

} // namespace

void InitLoadProcess::build()
{
    BaseSprite::build();
    _content = put(make<BaseSprite>());
    const auto own = std::ranges::find(LogosOfChannels, gameConfig().platform, &Logo::platform);
    _content->addChild(makeLogo(own == std::end(LogosOfChannels) ? UsualLogo : *own));
    if (gameConfig().platform == ChannelWithBothLogos)
        showAlone(makeLogo(UsualLogo));

    _bar = make<MovieClipProgressBar>("file_blood", "file_border_new");
    _content->addChild(_bar);
    relocate(*_bar, BarPlace.x, BarPlace.y, true, true);

    _fire = GameAssetManager::getMC("loadfirenew", FireRate);
    _fire->setPivotX(_fire->width());
    _fire->setScaleY(FireHeight);
    _content->put(_fire, FirePlace.x, FirePlace.y);
    _fireBase = _fire->x();
    scheduler().add(_fire.get());

    _status = _content->putImage("tf_fileIniting", StatusPlace.x, StatusPlace.y);
    _percentage = _content->put(
        make<GameText>(200, FontSize, "0%", White, true, FontSize), PercentagePlace.x, PercentagePlace.y);
    _fire->setVisible(false);
}

void InitLoadProcess::showAlone(const Ref<Image>& logo)
{
    _content->setVisible(false);
    addChild(logo);
    runLater(this, FirstLogoTime, [this, logo] {
        logo->dispose();
        _content->setVisible(true);
    });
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
    _status = _content->putImage("tf_nowIniting", StatusPlace.x, StatusPlace.y);
    on(DisplayEvent::EnterFrame, [this, then = std::move(then)] {
        if (!GameAssetManager::PEX_LOAD)
            return;
        off(DisplayEvent::EnterFrame);
        then();
    });
}
