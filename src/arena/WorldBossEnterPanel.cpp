#include "arena/WorldBossEnterPanel.h"

#include "arena/WorldBossController.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/Countdown.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/QuadText.h"

#include <span>

namespace {

enum Text { BossIsHere = 14001, Explanation, BossComesIn, NotHereYet = 14098 };

// In design units; those of the art from its own origin.
constexpr Point ArtPlace{0, -488}, InfoPlace{0, 330};
constexpr double TimeY = 312, ExplanationY = 346, LineWidth = 560, LineHeight = 32;

constexpr Point GroundPlace{0, 450}, NamePlatePlace{150, 415}, NamePlace{125, 410}, FightPlace{180, 690};
struct Gear {
    const char* picture;
    Point place;
    double turn;
};
constexpr Gear Gears[] = {{"gear1", {-150, 590}, 360}, {"gear2", {163, 460}, -360}, {"gear3", {-145, 380}, -360},
    {"gear3", {196, 400}, 360}, {"gear4", {180, 310}, -360}};
constexpr double GearTime = 30;
constexpr int GearTurns = 99999;

constexpr double FadeTime = 0.3, NameTime = 0.1, ButtonTime = 0.2;
constexpr double ButtonStart = 300, ButtonStartScale = 5;

// Where a strip of the boss comes to rest, from which side it slides in, and for how long.
struct Strip {
    Point place;
    double from, time;
};
constexpr double Left = -270, Right = 270;
constexpr Strip LobbyStrips[] = {{{-15, 250}, Left, 0.2}, {{-100, 328}, Right, 0.1}, {{-10, 406}, Left, 0.2},
    {{-90, 484}, Right, 0.3}, {{0, 562}, Left, 0.2}, {{-80, 640}, Right, 0.4}};
constexpr Strip FightStrips[] = {{{-180, 130}, Left, 0.11}, {{-180, 210}, Left, 0.21}, {{-180, 300}, Left, 0.31},
    {{-180, 385}, Left, 0.41}, {{160, 210}, Right, 0.51}, {{160, 300}, Right, 0.61}};
constexpr Point EmbersPlace{0, 240};

Ref<Image> putHidden(BaseSprite& art, const std::string& picture, Point place)
{
    const auto image = art.putImage(picture, place.x, place.y);
    image->setAlpha(0);
    return image;
}

std::vector<Ref<Image>> putStrips(BaseSprite& art, std::span<const Strip> strips)
{
    std::vector<Ref<Image>> images;
    for (const Strip& strip : strips)
        images.push_back(putHidden(art, "teskar" + std::to_string(images.size() + 1), strip.place));
    return images;
}

// `then` follows the last strip, which is also the slowest.
void slideIn(const std::vector<Ref<Image>>& images, std::span<const Strip> strips, const Action& then)
{
    for (std::size_t i = 0; i < images.size(); ++i) {
        const double home = images[i]->x();
        images[i]->setX(strips[i].from * design().scale);
        GameJuggler::move(images[i].get(), strips[i].time, home, images[i]->y(), 1,
            i + 1 == images.size() ? then : Action(), "easeOut");
    }
}

}

// --- The lobby

WorldBossEnterPanel::WorldBossEnterPanel(const Value& info)
    : BasePanel(0, 488), _comes(serverTime() + info["time"].toNumber()), _isLive(info["isLive"].isSet())
{
}

void WorldBossEnterPanel::build()
{
    BasePanel::build();
    showWith({"senvraani"}, [this] { show(); });
}

void WorldBossEnterPanel::show()
{
    put(make<TeskarAniPanel>([this] { addWorld(); }), ArtPlace.x, ArtPlace.y);
    putImage("world_boss_info", InfoPlace.x, InfoPlace.y)->setTouchable(false); // its foot lies on the bar
    const auto addLine = [this](const std::string& text, double y) {
        return put(make<QuadText>(text, 24, White, LineWidth, LineHeight), -LineWidth / 2, y - LineHeight / 2);
    };
    const auto time = addLine("", TimeY);
    addLine(getText(Explanation), ExplanationY);

    _countdown = make<Countdown>(this);
    _countdown->show = [time](int left) {
        time->setText(getText(BossComesIn, Value::object({{"time", TimeFormat::getTimerString(left)}})));
    };
    _countdown->ended = [time] { time->setText(getText(BossIsHere)); };
    if (_comes > serverTime())
        _countdown->start(_comes);
    else
        _countdown->ended();
}

void WorldBossEnterPanel::addWorld()
{
    if (_isLive || _comes <= serverTime())
        make<WorldBossController>()->init();
    else
        stage().addMsgboxPanel(getText(NotHereYet), Box::Ok);
}

void TeskarAniPanel::build()
{
    BaseSprite::build();
    const auto ground = putHidden(*this, "teskarBG", GroundPlace);
    ground->setTouchable(false); // it reaches over the bars
    addGears();
    const auto strips = putStrips(*this, LobbyStrips);
    _nameGround = putHidden(*this, "teskar_nameBG", NamePlatePlace);
    _name = putHidden(*this, "funName", NamePlace);
    _fight = PngBtn(FightPlace.x, FightPlace.y, "fight", _enter);
    _fight->setAlpha(0);
    _fight->setTouchable(false);
    GameJuggler::changeAlpha(
        ground.get(), FadeTime, 1, [this, strips] { slideIn(strips, LobbyStrips, [this] { showName(); }); });
}

void TeskarAniPanel::addGears()
{
    for (const Gear& gear : Gears)
        GameJuggler::round(putImage(gear.picture, gear.place.x, gear.place.y).get(), GearTurns, gear.turn, GearTime, {},
            GameJuggler::AVERAGE);
}

void TeskarAniPanel::showName()
{
    _nameGround->setAlpha(1);
    const double home = _name->y();
    _name->setY(0);
    GameJuggler::move(
        _name.get(), NameTime, _name->x(), home, 1, [this] { showButton(); }, "easeOut");
}

void TeskarAniPanel::showButton()
{
    const double home = _fight->y();
    _fight->setY(ButtonStart * design().scale);
    _fight->setScale(ButtonStartScale);
    GameJuggler::zoomMove(
        _fight.get(), ButtonTime, 1, 1, _fight->x(), home, 1, [this] { _fight->setTouchable(true); }, "easeInOutBack");
}

// --- Above the fight

void TeskarBossPanel::build()
{
    BaseSprite::build();
    slideIn(putStrips(*this, FightStrips), FightStrips, [this] {
        const auto embers = GameAssetManager::getParticle("path_teskar", "texture_teskar");
        embers->setScale(design().scale);
        put(embers, EmbersPlace.x, EmbersPlace.y);
        scheduler().add(embers.get());
        embers->start();
    });
}
