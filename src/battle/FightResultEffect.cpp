#include "battle/FightResultEffect.h"

#include "engine/display/Image.h"
#include "toolkit/GameJuggler.h"

namespace {

constexpr double FlyTime = 0.3; // seconds, also in battles
constexpr double FlyFrom = 3; // times its size
constexpr double RaysScale = 1.2, RaysAlpha = 0.3;

}

void FightResultEffect::build()
{
    BaseSprite::build();
    const Colour tint = _isWin ? Black : White;
    const auto rays = putImage("result_abg"), cloth = putImage("result_newbg");
    for (const auto& behind : {rays, cloth}) {
        behind->setTint(tint);
        behind->setVisible(false);
    }
    const auto banner = putImage(_isWin ? "result-win" : "result_loser");
    banner->setScale(FlyFrom);
    banner->setAlpha(0);
    GameJuggler::normalZoom(banner.get(), FlyTime, 1, 1, 1, [rays = rays.get(), cloth = cloth.get()] {
        cloth->setVisible(true);
        rays->setVisible(true);
        GameJuggler::normalZoom(rays, FlyTime, RaysScale, RaysScale, RaysAlpha);
    });
}
