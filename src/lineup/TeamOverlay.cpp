#include "lineup/TeamOverlay.h"

#include <utility>

namespace {

constexpr double Darkness = 0.8;

}

void TeamOverlay::build()
{
    BaseSprite::build();
    coverScreen(Darkness);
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
