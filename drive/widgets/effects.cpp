#include "drive/Widgets.h"
#include "toolkit/LevelUpContainer.h"
#include "toolkit/ParticleEffect.h"

namespace {

// Starts an effect anew each time it has ended.
void repeat(Container& layer, const Value& para, void (*start)(const ParticleEffect&))
{
    start(ParticleEffect(layer, para, [&layer, para, start] { repeat(layer, para, start); }));
}

// A new level, a burst, a trail and a zooming picture, again and again.
const WidgetScene effects("effects", [](GameLayer& layer) {
    layer.put(make<LevelUpContainer>(0.8, 0.8), 320, 60);
    const auto burst = Value::object({{"pex", "strong"}, {"scaleX", 3}, {"scaleY", 3}, {"posx", 160}, {"posy", 500}});
    repeat(layer, burst, [](const ParticleEffect& effect) { effect.addEffect("", "strong"); });
    const auto trail = Value::object({{"pex", "cardMove"}, {"png", "cardMove"}, {"posx", 560}, {"posy", 600}});
    repeat(layer, trail, [](const ParticleEffect& effect) { effect.moveEffect(); });
    const auto zoom = Value::object({{"png", "levelUp_V"}, {"scaleX", 3}, {"scaleY", 3}, {"posx", 320}, {"posy", 700}});
    repeat(layer, zoom, [](const ParticleEffect& effect) { effect.pngEffect(); });
});

} // namespace
