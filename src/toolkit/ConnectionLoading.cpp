#include "toolkit/ConnectionLoading.h"

#include "core/DataModel.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameJuggler.h"

namespace {

constexpr double ClipOffset = 30; // below the sign, in design units
constexpr int ClipRate = 20;
constexpr double SignScale = 1.5;
constexpr double TurnTime = 0.7; // seconds for a full turn
constexpr int Endless = 999;

constexpr double FadeStep = 0.02; // of opacity, each step
constexpr double NextTurnsAt = 0.9; // the picture beneath begins to turn at this opacity

void turn(Image& image)
{
    GameJuggler::round(&image, Endless, 360, TurnTime, {}, "EASE_AVERAGE");
}

void stopTurning(Image& image)
{
    scheduler().removeTweens(&image);
}

} // namespace

void ConnectionLoading::build()
{
    BaseSprite::build();
    if (DataModel::isInReview())
        _frames.fill("conLoding");
    else
        _frames = {"conLoding0", "conLoding1", "conLoding2"};

    _clip = put(GameAssetManager::getMC("gameloading", ClipRate), 0, ClipOffset);
    scheduler().add(_clip.get());
    _beneath = makeSign(1);
    _fading = makeSign(0);
    turn(*_fading.image);
    on(DisplayEvent::EnterFrame, [this] { step(); });
}

ConnectionLoading::Sign ConnectionLoading::makeSign(int frame)
{
    auto image = putImage(_frames[frame]);
    image->setScale(SignScale);
    return {image, frame};
}

void ConnectionLoading::step()
{
    Image& image = *_fading.image;
    image.setAlpha(image.alpha() - FadeStep);
    if (image.alpha() <= 0) {
        showNextFrame(_fading);
        addChildAt(_fading.image, indexOf(_beneath.image.get()));
        stopTurning(image);
        std::swap(_fading, _beneath);
        _nextTurns = false;
    } else if (image.alpha() <= NextTurnsAt && !_nextTurns) {
        turn(*_beneath.image);
        _nextTurns = true;
    }
}

// The two pictures take turns, so each of them skips the frame that the other one shows.
void ConnectionLoading::showNextFrame(Sign& sign)
{
    sign.frame = (sign.frame + 2) % 3;
    sign.image->setTexture(GameAssetManager::getTexture(_frames[sign.frame]));
    sign.image->setAlpha(1);
}
