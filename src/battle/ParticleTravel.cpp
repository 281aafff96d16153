#include "battle/ParticleTravel.h"

#include "engine/Scheduler.h"
#include "engine/particles/ParticleSystem.h"

Tween& travel(ParticleSystem& particles, double seconds, Point end, double scale, std::string_view transition)
{
    ParticleSystem* const trail = &particles;
    return scheduler()
        .tween(trail, seconds, transition)
        .scaleTo(scale, scale)
        .animate(
            [=] { return trail->emitterX(); }, [=](double x) { trail->setEmitterX(x); }, (end.x - trail->x()) / scale)
        .animate(
            [=] { return trail->emitterY(); }, [=](double y) { trail->setEmitterY(y); }, (end.y - trail->y()) / scale);
}
