#include "battle/BattleField.h"

#include "core/GameEvent.h"
#include "core/records/BeastObject.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "engine/display/QuadBatch.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameJuggler.h"

namespace {

// Where the cards stand: x from the middle of the screen, y from its top, in design units. The first
// three of each side are its front row, nearer to the opponent.
struct Slot {
    double x, y, scale;
};
constexpr Slot OwnSlots[]
    = {{-196, 650, 0.98}, {0, 650, 0.98}, {196, 650, 0.98}, {-210, 756, 1}, {0, 756, 1}, {210, 756, 1}};
constexpr Slot FoeSlots[]
    = {{-188, 286, 0.91}, {0, 286, 0.91}, {188, 286, 0.91}, {-168, 182, 0.8}, {0, 182, 0.8}, {168, 182, 0.8}};
constexpr int FirstAboveTint = 1; // among the children of a layer

constexpr Point CountersPlace{520, 60};
constexpr Point FoeBeastPlace{320, 100}, OwnBeastPlace{320, 960};
constexpr double OwnBeastAlpha = 0.7;

// The opponent's cards drop in one after the other.
constexpr double DropPause = 0.04, DropTime = 0.2;

constexpr int SignSpread = 20; // of floating numbers, to either side
constexpr double SignScale = 0.4; // for a card of full size
constexpr double FlashUp = 0.3, FlashDown = 0.1;

} // namespace

// --- The field

Ref<GameLayer> BattleField::newLayer()
{
    return addLayer(make<GameLayer>(design().correctWidth, design().correctHeight, White, 0));
}

void BattleField::buildField()
{
    disposeChildren();
    _formation = {};
    _bossCount = 0;
    _changeTurn = -1;
    for (Ref<GameLayer>* layer : {&_backLayer, &_infoLayer, &_foeBeastLayer, &_enemyLayer, &_heroLayer, &_ownBeastLayer,
             &_mcLayer, &_dropLayer, &_uiLayer})
        *layer = newLayer();
    initBG(playerData().bgName());
    for (int place = 0; place < PlayerData::Places; ++place)
        if (const Value fighter = playerData().getInitHeroInfo(place); !fighter.isNull())
            putCard(true, place, fighter)->setVisible(false);
    addFoes();
    addBeasts();
    _counters = _infoLayer->put(make<BattleCounters>(), CountersPlace.x, CountersPlace.y);
    _effects.emplace(*_mcLayer);
}

// They stay hidden until they enter.
void BattleField::addFoes()
{
    for (int place = 0; place < PlayerData::Places; ++place) {
        const Value fighter = playerData().getInitEnemyInfo(place);
        if (fighter.isNull())
            continue;
        ++_bossCount;
        GameJuggler::delay(_enemyLayer.get(), DropPause * place, [this, place, fighter] {
            const Ref<PlayerCard> card = putCard(false, place, fighter);
            card->setVisible(false);
            card->setAlpha(0);
            card->setY(-card->height() / 2);
            GameJuggler::move(card.get(), DropTime, card->home().x, card->home().y, 1);
        });
    }
    GameJuggler::delay(_enemyLayer.get(), DropPause * PlayerData::Places, [this] { send(GameEvent::InitEnemyFinish); });
}

void BattleField::addBeasts()
{
    const auto beast = [&](const char* side) -> Ref<Image> {
        const Value given = playerData().beasts()[side];
        if (!given[0].isSet())
            return nullptr;
        const std::string form = BeastObject::getALMS(given[0], given[1].toInt());
        return GameAssetManager::getIMG("player_beast_" + std::string(side) + '_' + form + '_' + given[0].text());
    };
    if (const auto foe = beast("foe"))
        _foeBeastLayer->put(foe, FoeBeastPlace.x, FoeBeastPlace.y);
    if (const auto own = beast("role")) {
        own->setPivotY(own->height());
        own->setAlpha(OwnBeastAlpha);
        _ownBeastLayer->put(own, OwnBeastPlace.x, OwnBeastPlace.y);
    }
}

Ref<PlayerCard> BattleField::putCard(bool isOwn, int place, const Value& fighter)
{
    const Slot& slot = (isOwn ? OwnSlots : FoeSlots)[place];
    auto card = make<PlayerCard>(fighter, !isOwn);
    card->setHome({middle().x + slot.x * design().scale, slot.y * design().scale}, slot.scale);
    (isOwn ? *_heroLayer : *_enemyLayer).addChild(card);
    (isOwn ? _formation.player : _formation.enemy)[place] = card;
    arrange(isOwn);
    return card;
}

void BattleField::arrange(bool isOwn)
{
    for (int i = 0; i < PlayerData::Places; ++i)
        if (const auto& card = lineUp(isOwn)[isOwn ? i : PlayerData::Places - 1 - i]; card && card->parent())
            card->parent()->addChild(card);
}

Ref<PlayerCard> BattleField::fighter(const LineUp& lineUp, const Value& place)
{
    const auto at = PlayerData::placeOf(place);
    return at && lineUp[*at] && !lineUp[*at]->isDead() ? lineUp[*at] : nullptr;
}

void BattleField::clearEffects()
{
    _mcLayer->disposeChildren(FirstAboveTint);
    _mcLayer->setMaskColor(White, 0);
}

Point BattleField::middle() const
{
    return {design().correctWidth / 2, design().correctHeight / 2};
}

void BattleField::showTurn(int turn)
{
    _counters->showTurn(turn);
    if (_changeTurn < 0 || turn < _changeTurn)
        return;
    _changeTurn = -1;
    flashTo(playerData().bgName());
}

void BattleField::changeGround(const std::string& picture, int rounds)
{
    // It counts from the moment at which the new ground is there, which may be in a later turn.
    flashTo(picture, [this, rounds] { _changeTurn = _counters->turn() + rounds; });
}

void BattleField::flashTo(const std::string& picture, const Action& changed)
{
    Quad* const flash = &_foeBeastLayer->mask();
    const auto change = [this, picture, changed, flash] {
        if (GameAssetManager::checkTexture(picture))
            changeBG(picture);
        if (changed)
            changed();
        GameJuggler::changeAlpha(flash, FlashDown, 0, {}, GameJuggler::AVERAGE);
    };
    GameJuggler::changeAlpha(flash, FlashUp, 1, change, GameJuggler::AVERAGE);
}

// --- Blows

void BattleField::showDamage(PlayerCard& card, int value, const Value& skill)
{
    if (value < 1)
        return;
    card.reduceHp(value);
    floatOver(card, getNumber(value, card.curData["crit_flg"].toInt() != 0 ? "crt" : "nor"));
    if (const Value quake = skill["quake"]; quake.truthy())
        GameJuggler::quake(this, quake["quakeCount"].toInt(), quake, quake["quakeTime"].toNumber());
}

void BattleField::showHeal(PlayerCard& card, int value)
{
    if (value == 0)
        return;
    card.addHp(value);
    floatOver(card, getNumber(value, "heal"));
}

void BattleField::showMiss(PlayerCard& card)
{
    floatOver(card, GameAssetManager::getIMG("miss"));
}

void BattleField::floatOver(const PlayerCard& card, const Ref<DisplayObject>& sign)
{
    const double scale = card.homeScale() * SignScale;
    const auto spread = [] { return FightEffectManager::random(-SignSpread, SignSpread + 1) * design().scale; };
    sign->setScale(scale);
    sign->moveTo(card.home().x + spread(), card.home().y + spread());
    sign->setTouchable(false);
    _mcLayer->addChild(sign);

    DisplayObject* const number = sign.get();
    const auto vanish = [=] {
        GameJuggler::zoom(
            number, 0.1, 0, 0, 1, [=] { number->dispose(); }, "easeIn");
    };
    const auto rest = [=] { GameJuggler::delay(number, 0.2, vanish); };
    const auto settle = [=] { GameJuggler::zoom(number, 0.2, 5 * scale, 5 * scale, 1, rest, "easeOut"); };
    GameJuggler::zoom(number, 0.1, 10 * scale, 10 * scale, 1, settle, "easeIn");
}

Ref<DisplayObject> BattleField::getNumber(int value, const std::string& type)
{
    auto number = make<QuadBatch>();
    const std::string digits = std::to_string(value);
    const auto first = GameAssetManager::getIMG(type + '_' + digits.front(), false, false);
    const Point size{first->width() * digits.size(), first->height()};
    if (type == "crt") {
        const auto burst = GameAssetManager::getIMG("crt_bg");
        burst->moveTo(size.x / 2, size.y / 2);
        number->add(*burst);
    }
    for (std::size_t i = 0; i < digits.size(); ++i) {
        const auto digit = GameAssetManager::getIMG(type + '_' + digits[i], false, false);
        digit->setX(i * first->width());
        number->add(*digit);
    }
    number->setPivot(half(size.x), half(size.y));
    number->label(digits, {0, 0, size.x, size.y});
    return number;
}

void BattleField::bump(PlayerCard& card, const Turn& turn, double distance, double time, Action then)
{
    card.goHome(); // an earlier blow may still push it
    GameJuggler::move(&card, time, card.x(), card.y() - distance * design().scale, 1, std::move(then),
        turn->isOwn() ? GameJuggler::FRONT_RETURN : GameJuggler::BACK_RETURN);
}

void BattleField::rattle(PlayerCard& card, const Value& shock, Action then)
{
    if (shock.truthy())
        GameJuggler::shock(
            &card, shock["count"].toInt(), shock["deg"].toNumber(), shock["time"].toNumber(), std::move(then));
    else
        GameJuggler::shock(&card, 35, 3, 0.01, std::move(then));
}

void BattleField::die(PlayerCard& card, const Turn& turn)
{
    const auto loot = playerData().judgeLoot(card);
    if (!loot) {
        card.death();
        return;
    }
    const bool isLastEntry = playerData().getNextTurnData().isNull();
    card.setDeathLoot(*_dropLayer, *loot, isLastEntry ? endOf(turn) : Action());
    const int money = playerData().result()["changeMoney"].toInt();
    _counters->add(*loot, money / std::max(1, _bossCount), money);
}
