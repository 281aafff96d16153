#include "battle/FightEffectManager.h"

#include "battle/ParticleTravel.h"
#include "core/DataModel.h"
#include "engine/Scheduler.h"
#include "engine/display/MovieClip.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/BaseSprite.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameJuggler.h"

#include <numbers>
#include <random>

namespace {

constexpr double FadeTime = 0.1;
constexpr double FullAlpha = 0.99;

int randomBetween(const Value& range)
{
    return FightEffectManager::random(range[0].toInt(), range[1].toInt());
}

double randomScale(const Value& range)
{
    const auto tenths = [](const Value& scale) { return static_cast<int>(scale.toNumber() * 10); };
    return FightEffectManager::random(tenths(range[0]), tenths(range[1])) / 10.0;
}

// One effect while it plays. Lengths in its row are design units.
class FightEffect : public BaseSprite {
public:
    FightEffect(Value row, int side) : _row(std::move(row)), _side(side) { }

    void play(Container& layer, Point place, const FightEffectManager::Travel* para)
    {
        const double extra = randomScale(_row["randScale"]);
        _picture = makePicture();
        _picture->setScaleX((number("startScalex") + extra) * unit());
        _picture->setScaleY((number("startScaley") + extra) * unit());
        const Point start = startPlace();
        _picture->moveTo((start.x + randomBetween(_row["randx"])) * design().scale,
            (start.y + randomBetween(_row["randy"])) * design().scale);
        _picture->setAlpha(delay() > 0 ? 0 : number("startAlpha"));
        addChild(_picture);
        moveTo(place.x, place.y);
        layer.addChild(this);
        if (para)
            fly(*para);
        else
            change();
        shake();
    }

protected:
    virtual Ref<DisplayObject> makePicture() = 0;
    virtual double unit() const = 0; // the picture's scale when it has its own size
    virtual Point startPlace() const = 0;
    virtual Tween& wander(double seconds, Point way) = 0;
    virtual Tween& approach(double seconds, Point target) = 0;

    double number(const char* name) const { return _row[name].toNumber(); }

    Value _row;
    int _side;
    Ref<DisplayObject> _picture;

private:
    double delay() const { return number("delayTime") / 1000; }
    double endRotation() const { return number("roundDeg") * std::numbers::pi / 180; }

    void change()
    {
        wander(number("pTime") / 1000, {number("emitterX"), number("emitterY") * _side})
            .delay(delay())
            .onStart([this] { _picture->setAlpha(number("startAlpha")); })
            .fadeTo(number("finishAlpha"))
            .rotateTo(endRotation())
            .onComplete([this] { fade(); });
    }

    void fly(const FightEffectManager::Travel& para)
    {
        approach(para.speed, {para.target.x - x(), para.target.y - y()})
            .fadeTo(FullAlpha)
            .rotateTo(endRotation())
            .onComplete([this, arrived = para.callBack] {
                arrived();
                fade();
            });
    }

    void fade()
    {
        scheduler().tween(_picture.get(), FadeTime).fadeTo(0).onComplete([this] {
            if (DisplayObject* field = shaken())
                GameJuggler::stopQuake(field);
            dispose();
        });
    }

    // The stage below the battle.
    DisplayObject* shaken() const
    {
        const DisplayObject* battle = parent() ? parent()->parent() : nullptr;
        return battle ? battle->parent() : nullptr;
    }

    void shake()
    {
        if (const int count = _row["quakeCount"].toInt(); count > 0 && shaken())
            GameJuggler::quake(shaken(), count, _row, number("quakeTime"));
    }
};

class PexEffect : public FightEffect {
public:
    using FightEffect::FightEffect;

protected:
    Ref<DisplayObject> makePicture() override
    {
        _particles = GameAssetManager::getParticle(_row["path"].text(), _row["texture"].text());
        scheduler().add(_particles.get());
        _particles->start();
        return _particles;
    }
    double unit() const override { return design().scale; }
    Point startPlace() const override
    {
        return {double(_row["initPos"][0].toInt() * _side), double(_row["initPos"][1].toInt() * _side)};
    }
    Tween& wander(double seconds, Point way) override
    {
        ParticleSystem* const particles = _particles.get();
        return scheduler()
            .tween(particles, seconds)
            .scaleTo(number("finishScalex") * unit(), number("finishScaley") * unit())
            .animate([=] { return particles->emitterX(); }, [=](double x) { particles->setEmitterX(x); }, way.x)
            .animate([=] { return particles->emitterY(); }, [=](double y) { particles->setEmitterY(y); }, way.y);
    }
    Tween& approach(double seconds, Point target) override { return travel(*_particles, seconds, target, unit()); }

private:
    Ref<ParticleSystem> _particles;
};

class ImgEffect : public FightEffect {
public:
    using FightEffect::FightEffect;

protected:
    Ref<DisplayObject> makePicture() override
    {
        Ref<Image> picture;
        if (const Value clip = _row["imgs"]; clip.truthy()) {
            auto frames = GameAssetManager::getMC(clip.text(), number("fps"));
            scheduler().add(frames.get());
            picture = frames;
        } else
            picture = GameAssetManager::getIMG(_row["png"].text());
        picture->setRotation(randomBetween(_row["randRoation"]));
        return picture;
    }
    double unit() const override { return 1; }
    Point startPlace() const override
    {
        return {double(_row["initPos"][0].toInt()), double(_row["initPos"][1].toInt())};
    }
    Tween& wander(double seconds, Point way) override
    {
        return scheduler()
            .tween(_picture.get(), seconds)
            .scaleTo(number("finishScalex"), number("finishScaley"))
            .moveTo(_picture->x() + way.x * design().scale, _picture->y() + way.y * design().scale);
    }
    // A picture waits where it is.
    Tween& approach(double seconds, Point) override { return scheduler().tween(_picture.get(), seconds).scaleTo(1, 1); }
};

} // namespace

int FightEffectManager::random(int min, int max)
{
    static std::minstd_rand engine;
    return max > min ? std::uniform_int_distribution<int>(min, max - 1)(engine) : min;
}

void FightEffectManager::effectDataHandler(const Value& effectIds, Point place, int side)
{
    play(effectIds, place, nullptr, side);
}

void FightEffectManager::effectDataHandler(const Value& effectIds, Point place, const Travel& para, int side)
{
    const auto waiting = std::make_shared<std::function<void()>>(para.callBack);
    const auto arrive = [waiting] {
        if (const auto callBack = std::exchange(*waiting, nullptr))
            callBack();
    };
    const Travel first{para.target, para.speed, arrive};
    if (!play(effectIds, place, &first, side))
        arrive();
}

bool FightEffectManager::play(const Value& effectIds, Point place, const Travel* para, int side)
{
    bool anyPlays = false;
    _playTime = 0;
    const auto start = [&](const Ref<FightEffect>& effect) {
        effect->play(_layer, place, para);
        anyPlays = true;
    };
    for (const Value& id : effectIds.items()) {
        const Value row = DataModel::particleEffect[id];
        if (row.isNull())
            continue;
        if (row["path"].truthy())
            start(make<PexEffect>(row, side));
        if (row["png"].truthy() || row["imgs"].truthy())
            start(make<ImgEffect>(row, side));
        _playTime = std::max(_playTime, row["pTime"].toNumber() + row["delayTime"].toNumber());
    }
    return anyPlays;
}
