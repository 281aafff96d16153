#include "items/ActiveBoxAward.h"

#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/Frames.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"

#include <algorithm>
#include <numbers>

namespace {

// From the middle of the reveal, in design units.
constexpr Point BoxPlace{0, -100}, ClosePlace{0, 350};
constexpr Point OnlyPlace{0, 130}, FirstPlace{-200, 130};
constexpr double Pitch = 100;
constexpr int InRow = 5;
constexpr std::size_t Places = 10;
constexpr double CountTop = 36, CountWidth = 96, CountHeight = 26, CountSize = 22; // below a frame

constexpr double DimAlpha = 0.5;
constexpr double ClipRate = 24;
constexpr double FountainScale = 0.6, SparkleScale = 3;
constexpr int LeastSparklingRarity = 3;

// Seconds.
constexpr double FlightTime = 0.6, FlightDelay = 0.3, TurnTime = 5;
constexpr double TwoTurns = 4 * std::numbers::pi;
constexpr int ManyTurns = 999;

// In each frame.
constexpr double Breath = 0.06, Faint = 0.2, Rest = 0.4;

int rarityOf(const Value& id)
{
    switch (kindOfId(id)) {
    case ObjectKind::Card:
        return Value(RareHandler::getCardFrameRare(id)).toInt();
    case ObjectKind::Equip:
        return DataModel::equipList[id]["rare"].toInt();
    case ObjectKind::Jewel:
        return DataModel::jewelList[id]["rare"].toInt();
    case ObjectKind::Item:
        return DataModel::itemList[id]["rare"].toInt();
    default:
        return 0;
    }
}

Ref<ParticleSystem> emit(const std::string& name, double scale)
{
    auto particles = GameAssetManager::getParticle(name, name);
    particles->setScale(scale * design().scale);
    scheduler().add(particles.get());
    particles->start();
    return particles;
}

} // namespace

std::vector<ActiveBoxAward::Shown> ActiveBoxAward::shownOf(const Value& awards)
{
    std::vector<Shown> shown;
    std::size_t copies = 0;
    awards.each([&](std::string_view, const Value& award) {
        shown.push_back({award["id"], award["count"].toInt()});
        copies += award["count"].toUnsigned();
    });
    if (copies <= Places) {
        std::vector<Shown> single;
        for (const Shown& award : shown)
            single.insert(single.end(), award.count, {award.id, 1});
        return single;
    }
    if (shown.size() > Places) {
        std::vector<Shown> merged;
        for (const Shown& award : shown) {
            const auto same = std::ranges::find_if(merged, [&](const Shown& one) { return one.id.same(award.id); });
            if (same == merged.end())
                merged.push_back(award);
            else
                same->count += award.count;
        }
        shown = std::move(merged);
    }
    shown.resize(std::min(shown.size(), Places));
    return shown;
}

void ActiveBoxAward::build()
{
    BaseSprite::build();
    coverScreen(DimAlpha);
    _light = putImage("openTenLight", BoxPlace.x, BoxPlace.y);
    _light->setVisible(false);
    GameJuggler::round(_light.get(), ManyTurns, 360, TurnTime, {}, GameJuggler::AVERAGE);

    const auto box = put(GameAssetManager::getMC("activeBox_" + _type + "_B_", ClipRate), BoxPlace.x, BoxPlace.y);
    box->setLoop(false);
    box->once(DisplayEvent::Complete, [this] { open(); });
    scheduler().add(box.get());
}

void ActiveBoxAward::open()
{
    put(emit("activeBoxCaihong" + _type, FountainScale), BoxPlace.x, BoxPlace.y);
    _light->setVisible(true);
    const std::vector<Shown> shown = shownOf(_awards);
    _inFlight = static_cast<int>(shown.size());
    for (int i = 0; i < static_cast<int>(shown.size()); ++i)
        fly(shown[i], i,
            shown.size() == 1 ? OnlyPlace : Point{FirstPlace.x + i % InRow * Pitch, FirstPlace.y + i / InRow * Pitch});
    _stars = putImage("openxingxing", BoxPlace.x, BoxPlace.y);
    _stars->setTouchable(false);
    on(DisplayEvent::EnterFrame, [this] { breathe(); });
    if (shown.empty())
        landed();
}

void ActiveBoxAward::fly(const Shown& award, int index, Point place)
{
    const auto frame = put(frameOf(award.id), BoxPlace.x, BoxPlace.y);
    if (award.count > 1)
        frame->put(make<QuadText>("x" + std::to_string(award.count), CountSize, White, CountWidth, CountHeight),
            -CountWidth / 2, CountTop);
    if (rarityOf(award.id) >= LeastSparklingRarity)
        frame->addChildAt(frame->pexEffect = emit("bxtx1", SparkleScale), 0);
    frame->setVisible(false);
    frame->setScale(0);
    const Point way{(place.x - BoxPlace.x) * design().scale, (place.y - BoxPlace.y) * design().scale};
    scheduler()
        .tween(frame.get(), FlightTime, "easeInOut")
        .delay(FlightDelay * index)
        .moveTo(frame->x() + way.x, frame->y() + way.y)
        .scaleTo(1, 1)
        .rotateTo(TwoTurns)
        .onStart([frame = frame.get()] { frame->setVisible(true); })
        .onComplete([this] {
            if (--_inFlight == 0)
                landed();
        });
}

// The stars fade and come back, and rest for a moment when they are bright.
void ActiveBoxAward::breathe()
{
    if (_rest > 0) {
        _rest -= Breath;
        return;
    }
    _stars->setAlpha(_stars->alpha() + (_isFading ? -Breath : Breath));
    if (_stars->alpha() <= Faint) {
        _isFading = false;
    } else if (_stars->alpha() >= 1) {
        _isFading = true;
        _rest = Rest;
    }
}

void ActiveBoxAward::landed()
{
    setBtn(ClosePlace.x, ClosePlace.y, "btn_close", [this] { close(); });
}

void ActiveBoxAward::close()
{
    const Action then = std::exchange(_closed, nullptr);
    dispose();
    if (then)
        then();
}
