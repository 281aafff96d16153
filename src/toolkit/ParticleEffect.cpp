#include "toolkit/ParticleEffect.h"

#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/BaseSprite.h"
#include "toolkit/GameAssetManager.h"

namespace {

// What holds when the record is silent.
constexpr double Duration = 0.5;
constexpr double Speed = 60;
constexpr Point TrailEnd{-220, -240};
constexpr const char* PictureCurve = "easeOutBack";

constexpr double TrailTime = 0.4;

} // namespace

ParticleEffect::ParticleEffect(Container& layer, Value para, std::function<void()> then)
    : _layer(&layer), _para(std::move(para)), _then(std::move(then))
{
}

std::string ParticleEffect::name(const std::string& given, const char* key) const
{
    return given.empty() ? _para[key].text() : given;
}

double ParticleEffect::number(const char* key, double usual, double given) const
{
    if (given != 0)
        return given;
    const double value = _para[key].toNumber();
    return value != 0 ? value : usual;
}

void ParticleEffect::addEffect(const std::string& pex, const std::string& png) const
{
    if (_layer)
        emit(pex, png);
}

void ParticleEffect::moveEffect(
    const std::string& pex, const std::string& png, double etx, double ety, double disX, double disY) const
{
    if (!_layer)
        return;
    // The particles carry the scale of the stage, so their emitter moves in design units.
    ParticleSystem* trail = emit(pex, png).get();
    trail->setEmitterX(number("emtx", 0, etx));
    trail->setEmitterY(number("emty", 0, ety));
    const Point end{number("disx", TrailEnd.x, disX), number("disy", TrailEnd.y, disY)};
    scheduler()
        .tween(trail, TrailTime, "easeIn")
        .animate([=] { return trail->emitterX(); }, [=](double x) { trail->setEmitterX(x); }, end.x)
        .animate([=] { return trail->emitterY(); }, [=](double y) { trail->setEmitterY(y); }, end.y);
}

Ref<ParticleSystem> ParticleEffect::emit(const std::string& pex, const std::string& png) const
{
    auto particles = GameAssetManager::getParticle(name(pex, "pex"), name(png, "png"));
    particles->setScaleX(design().scale * number("scaleX", 1));
    particles->setScaleY(design().scale * number("scaleY", 1));
    show(*particles);
    scheduler().add(particles.get());
    particles->start(number("duration", Duration));
    particles->setSpeed(static_cast<int>(number("speed", Speed)));
    particles->on(DisplayEvent::Complete, [effect = *this, particles = particles.get()] { effect.end(*particles); });
    return particles;
}

void ParticleEffect::pngEffect(const std::string& png) const
{
    if (!_layer)
        return;
    const auto picture = GameAssetManager::getIMG(name(png, "png"));
    show(*picture);
    const Value curve = _para["imgType"];
    scheduler()
        .tween(picture.get(), number("duration", Duration), curve.truthy() ? curve.text() : PictureCurve)
        .delay(number("delay", 0))
        .repeat(std::max(1, static_cast<int>(number("repeatCount", 1))))
        .onStart([picture = picture.get()] { picture->setAlpha(0.99); })
        .fadeTo(number("finAlp", 1))
        .scaleTo(number("scaleX", 1), number("scaleY", 1))
        .onComplete([effect = *this, picture = picture.get()] { effect.end(*picture); });
}

void ParticleEffect::show(DisplayObject& object) const
{
    BaseSprite::relocate(object, number("posx", 0), number("posy", 0));
    _layer->addChild(&object);
}

void ParticleEffect::end(DisplayObject& object) const
{
    object.dispose();
    if (_then)
        _then();
}
