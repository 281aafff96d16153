#include "toolkit/SlidingMenu.h"

#include "toolkit/GameJuggler.h"

#include <memory>

namespace {

constexpr double SlideTime = 0.3;
constexpr double ShowFrom = 270, HideTo = 310; // pixels from the middle

} // namespace

SlidingButton sliding(const Ref<DisplayObject>& button, double delay)
{
    return {button, {button->x(), button->y()}, delay};
}

void slideMenu(const std::vector<SlidingButton>& menu, Slide way, Action then)
{
    if (menu.empty())
        then();
    const auto moving = std::make_shared<std::size_t>(menu.size());
    for (const auto& [button, home, delay] : menu) {
        const double side = home.x < 0 ? -1 : 1;
        if (way == Slide::In) {
            button->setX(side * ShowFrom);
            button->setAlpha(0);
        }
        const bool out = way == Slide::Out;
        GameJuggler::move(
            button.get(), SlideTime, out ? side * HideTo : home.x, home.y, out ? 0 : 1,
            [moving, then] {
                if (--*moving == 0)
                    then();
            },
            out ? "easeIn" : "easeOut", delay);
    }
}
