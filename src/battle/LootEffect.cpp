#include "battle/LootEffect.h"

#include "battle/ParticleTravel.h"
#include "core/DesignStage.h"
#include "engine/Scheduler.h"
#include "engine/display/Container.h"
#include "engine/display/MovieClip.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/GameAssetManager.h"

#include <cmath>
#include <random>

namespace {

// Where the counters are, from the upper left corner.
constexpr Point MoneyCounter{250, 30}, BoxCounter{150, 30}, CardCounter{50, 30};

constexpr int Coins = 5;
constexpr double BoxRise = 50; // above the card; the item lies as much below the box
constexpr double FlightSpeed = 600; // a second, sideways
constexpr double SoulTime = 1;
constexpr double SoulScale = 0.4; // at its end

// Of a drop; speeds are for one step.
constexpr int Bounces = 10;
constexpr double Gravity = 8.0 / 60 * 4;
constexpr double Restitution = 0.2;
constexpr double GroundSpread = 15; // of the landing place, up or down

double chance()
{
    static std::minstd_rand random;
    return std::uniform_real_distribution<double>()(random);
}

Point inPixels(Point design)
{
    return {design.x * ::design().scale, design.y * ::design().scale};
}

// A piece that pops out, bounces and comes to rest.
class AutoDrop : public Image, public Steppable {
public:
    AutoDrop(Ref<Texture> texture, std::function<void(AutoDrop&)> landed)
        : Image(std::move(texture)), _landed(std::move(landed))
    {
    }

    // Drops from where it is.
    void drop()
    {
        const double unit = design().scale, side = 1.5 - 3 * chance();
        _speedX = (side + std::copysign(0.5, side)) * unit;
        _speedY = -(4 * chance() + 4) * unit;
        _endY = y() + (GroundSpread - 2 * GroundSpread * chance()) * unit;
        scheduler().add(this);
    }

    void advance(double) override
    {
        moveTo(x() + _speedX, y() + _speedY);
        if (y() < _endY) {
            _speedY += Gravity * design().scale;
            return;
        }
        setY(_endY);
        if (_bounces-- == 0)
            return;
        _speedY *= -Restitution;
        _speedX /= 2;
    }
    bool finished() const override { return _bounces < 0; }
    void hasLeft() override { _landed(*this); }

private:
    std::function<void(AutoDrop&)> _landed;
    double _speedX = 0, _speedY = 0, _endY = 0;
    int _bounces = Bounces;
};

Ref<Texture> firstFrame(const char* clip)
{
    return GameAssetManager::getMC(clip)->texture();
}

void drop(Container& layer, Ref<Texture> texture, Point place, std::function<void(AutoDrop&)> landed)
{
    auto piece = make<AutoDrop>(std::move(texture), std::move(landed));
    piece->setPivot(half(piece->width()), half(piece->height()));
    piece->moveTo(place.x, place.y);
    layer.addChild(piece);
    piece->drop();
}

// Flies straight to a counter and is gone there.
std::function<void(AutoDrop&)> flyTo(Point counter, std::function<void()> arrived)
{
    return [end = inPixels(counter), arrived = std::move(arrived)](AutoDrop& piece) {
        const double time = std::abs(end.x - piece.x()) / (FlightSpeed * design().scale);
        scheduler().tween(&piece, time).moveTo(end.x, end.y).onComplete([&piece, arrived] {
            piece.dispose();
            arrived();
        });
    };
}

} // namespace

LootEffect::LootEffect(Container& layer, Point place, int effecrNum, std::function<void()> effectCallBack)
    : _layer(layer), _place(place), _arrivals(std::make_shared<Arrivals>(effecrNum, std::move(effectCallBack)))
{
}

std::function<void()> LootEffect::arrival() const
{
    return [arrivals = _arrivals] {
        if (--arrivals->effecrNum >= 0)
            return;
        if (const auto callBack = std::exchange(arrivals->effectCallBack, nullptr))
            callBack();
    };
}

void LootEffect::addCoinLoot() const
{
    for (int i = 0; i < Coins; ++i)
        drop(_layer, firstFrame("loot_coin"), _place, flyTo(MoneyCounter, arrival()));
}

void LootEffect::addBoxLoot() const
{
    const double rise = BoxRise * design().scale;
    const auto open = [layer = &_layer, rise, arrival = arrival()](AutoDrop& box) {
        const Point place{box.x(), box.y() + rise};
        box.dispose();
        drop(*layer, firstFrame("loot_epc"), place, flyTo(BoxCounter, arrival));
    };
    drop(_layer, GameAssetManager::getTexture("loot_box"), {_place.x, _place.y - rise}, open);
}

void LootEffect::addSoulLoot() const
{
    auto soul = GameAssetManager::getParticle("path_cardMove", "texture_cardMove");
    soul->setScale(design().scale);
    soul->moveTo(_place.x, _place.y);
    _layer.addChild(soul);
    scheduler().add(soul.get());
    soul->start();
    travel(*soul, SoulTime, inPixels(CardCounter), SoulScale * design().scale, "easeIn")
        .onComplete([soul = soul.get(), arrived = arrival()] {
            soul->dispose();
            arrived();
        });
}
