#include "battle/PowerMeter.h"

#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"

namespace {

constexpr double FaintestPulse = 0.6; // opacity
constexpr double PulseTime = 20 * StepTime; // one way

} // namespace

void PowerMeter::build()
{
    BaseSprite::build();
    _clip = GameAssetManager::getMC(_name, _rate);
    _clip->setLoop(false);
    _clip->pause();
    scheduler().add(_clip.get());
    addChild(_clip);
}

void PowerMeter::keep(double value, double most)
{
    _value = value;
    _most = most;
    _clip->pause();
    _clip->off(DisplayEvent::EnterFrame);
    scheduler().removeTweens(_clip.get());
    _clip->setAlpha(1);
}

int PowerMeter::filledFrames() const
{
    const double part = _value <= 0 ? 0 : _value >= _most ? 1 : _value / _most;
    return static_cast<int>(part * _clip->frameCount());
}

void PowerMeter::set(double value, double most)
{
    if (value == _value && most == _most)
        return; // it may be pulsing, or still on its way
    keep(value, most);
    _clip->setCurrentFrame(filledFrames());
    if (value != 0 && value == most)
        pulse();
}

void PowerMeter::recover(double value, double most)
{
    value = std::min(value, most);
    if (value <= _value) {
        set(value, most);
        return;
    }
    keep(value, most);
    _clip->play();
    _clip->on(DisplayEvent::EnterFrame, [this] { rise(); });
}

void PowerMeter::rise()
{
    if (_clip->currentFrame() < filledFrames() - 1)
        return;
    _clip->pause();
    _clip->off(DisplayEvent::EnterFrame);
    if (filledFrames() == _clip->frameCount())
        pulse();
}

void PowerMeter::pulse()
{
    scheduler().tween(_clip.get(), PulseTime).fadeTo(FaintestPulse).repeat(0, true);
}
