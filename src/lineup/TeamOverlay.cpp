#include "lineup/TeamOverlay.h"

#include "engine/display/Quad.h"

#include <utility>

namespace {

constexpr double MoreHeight = 200, Lower = 50; // of the dark layer, which also covers the bars
constexpr double Darkness = 0.8;

}

void TeamOverlay::build()
{
    BaseSprite::build();
    const auto dark = make<Quad>(design().screenWidth, design().screenHeight + MoreHeight * design().scale, Black);
    dark->setAlpha(Darkness);
    ::rePivot(*dark);
    put(dark, 0, Lower);
    onTouch([this](const Touch& touch) {
        if (touch.ended() && !std::exchange(isCheckCooping, false))
            dispose();
    });
}

void TeamOverlay::showOver(BaseSprite& host, double height)
{
    for (int i = host.childCount() - 1; i >= 0; --i)
        if (auto* shown = dynamic_cast<TeamOverlay*>(host.childAt(i)))
            shown->dispose();
    host.put(Ref<TeamOverlay>(this), 0, height);
}
