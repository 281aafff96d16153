#include "toolkit/TabStrip.h"

#include "engine/Scheduler.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>

namespace {

// In design units; the strip hangs from its place.
constexpr double Pitch = 225;
constexpr double ArrowX = 118;

constexpr double BlinkTime = 0.5, BlinkAlpha = 0.5;

} // namespace

TabStrip::TabStrip(BaseChooser::Maker tab, std::function<void(int)> chosen)
    : _tab(std::move(tab)), _chosen(std::move(chosen))
{
}

void TabStrip::build()
{
    BaseSprite::build();
    addArrow(true);
    _right = addArrow(false);
    _strip = put(make<ScrollTargetPointContainer>(
        make<BaseChooser>(_tab, Pitch, 0), Width, Height, Action(), [this](int index) { choose(index); }));
}

Ref<GameSwitch> TabStrip::addArrow(bool isLeft)
{
    const auto arrow
        = put(make<GameSwitch>("pointArrow_c", "pointArrow_c", isLeft), isLeft ? -ArrowX : ArrowX, Height / 2);
    onTap(*arrow, [this, step = isLeft ? -1 : 1] {
        const int index = _current + step;
        if (index >= 0 && index < static_cast<int>(_strip->scrollItem->dataList.size()))
            choose(index);
    });
    return arrow;
}

void TabStrip::choose(int index)
{
    show(index);
    _chosen(_current);
}

void TabStrip::setTabs(std::vector<Value> tabs)
{
    _strip->scrollItem->setData(std::move(tabs));
    show(_current);
}

void TabStrip::show(int index)
{
    const int last = static_cast<int>(_strip->scrollItem->dataList.size()) - 1;
    _current = std::clamp(index, 0, std::max(0, last));
    _strip->toTargetItem(_current);
}

void TabStrip::blinkRight(bool blinks)
{
    scheduler().removeTweens(_right.get());
    _right->setAlpha(1);
    if (blinks)
        GameJuggler::PointZoom(_right.get(), BlinkTime, 1, 1, BlinkAlpha);
}
