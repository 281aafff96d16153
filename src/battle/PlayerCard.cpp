#include "battle/PlayerCard.h"

#include "battle/FightEffectManager.h"
#include "battle/LootEffect.h"
#include "battle/PlayerData.h"
#include "core/CardForms.h"
#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/DigitRow.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameFrame.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/GameSound.h"
#include "toolkit/ParticleEffect.h"
#include "toolkit/RareHandler.h"

#include <numbers>

namespace {

// Places in design units from the middle of the card.
constexpr Point HpBarPlace{-88, -150};
constexpr Point MetersPlace{-66, -101};
constexpr Point MpPlace{-8, -5}, SpPlace{14, -5}; // within the meters
constexpr Point FirstBuffPlace{-70, -175};
constexpr double BuffPitch = 50;
constexpr Point ShieldPlace{0, -20}, ShieldNumberPlace{0, 30};

constexpr double ShieldTime = 1; // in which its number changes
constexpr double BlowScale = 3;
constexpr double BlowFromAbove = 145; // degrees
constexpr int HandSigns = 12;

constexpr double DyingTime = 2;
constexpr double DyingWidth = 0.1;
constexpr double DeathSmokeTime = 500; // milliseconds by the clock
constexpr double DeathSmokeScale = 0.6;

// A stage's own opponents are no player's cards: they fight in their first form.
bool isSomebodysCard(const Value& fighter, bool isEnemy)
{
    return !isEnemy || fighter["id"].isSet();
}

} // namespace

PlayerCard::PlayerCard(const Value& fighter, bool isEnemy)
    : GameCard(fighter["card_id"].text(), fighter["id"].text(),
        isSomebodysCard(fighter, isEnemy) ? fighter["evo_level"].toInt() : 0,
        isSomebodysCard(fighter, isEnemy) ? make<CardObject>(fighter)->curSkin() : 0),
      _fighter(fighter), _isEnemy(isEnemy), _hp(fighter["hp"].toInt()), _maxHp(fighter["max_hp"].toInt())
{
}

void PlayerCard::build()
{
    GameCard::build();
    addMeters();
    _hpBar = put(make<GameProgressBar>("blood_full", "blood_empty"), HpBarPlace.x, HpBarPlace.y);
    _buffLayer = put(make<BaseSprite>());
    showHp(_hp);
    _mp->set(_fighter["mp"].toNumber(), _fighter["max_mp"].toNumber());
    _sp->set(_fighter["sp"].toNumber(), _fighter["max_sp"].toNumber());
}

void PlayerCard::addMeters()
{
    for (const Ref<Image>& ground : {_cardSide, _mpBack})
        if (ground)
            ground->setVisible(true);
    auto meters = put(make<BaseSprite>(), MetersPlace.x, MetersPlace.y);
    _mp = meters->put(make<PowerMeter>("ls", 20), MpPlace.x, MpPlace.y);
    _sp = meters->put(make<PowerMeter>("hs", 30), SpPlace.x, SpPlace.y);
    meters->putImage("mp_glass");
    meters->putImage("circle_b_" + RareHandler::getCardFrameRare(id(), evo_level(), break_level()));
    meters->putImage("mp_mark");
}

void PlayerCard::setHome(Point place, double scale)
{
    _home = place;
    _homeScale = scale;
    goHome();
}

void PlayerCard::goHome()
{
    scheduler().removeTweens(this);
    moveTo(_home.x, _home.y);
    setScale(_homeScale);
    setPivot(0, 0);
    setRotation(0);
    setAlpha(1);
}

void PlayerCard::showHp(double hp)
{
    _hp = static_cast<int>(std::clamp<double>(hp, 0, std::max(0, _maxHp)));
    _hpBar->change(_maxHp > 0 ? static_cast<double>(_hp) / _maxHp : 0);
}

void PlayerCard::playNormalAtk(Blow blow, bool isMagic)
{
    Ref<MovieClip> clip;
    if (blow == Blow::Taken) {
        clip = isMagic ? GameAssetManager::getMC("huan_atk", 15) : GameAssetManager::getMC("normalAtk", 60);
    } else {
        clip = GameAssetManager::getMC("normal_atk", 30);
        const Value sound = DataModel::cardList[id()]["atkSound"];
        gameSound().playSkillSound(sound.truthy() ? sound.text() : "attack");
    }
    clip->setScale(BlowScale);
    if (blow == Blow::GivenFromAbove)
        clip->setRotation(BlowFromAbove * std::numbers::pi / 180);
    clip->setLoop(false);
    clip->once(DisplayEvent::Complete, [clip = clip.get()] { clip->dispose(); });
    scheduler().add(clip.get());
    addChild(clip);
    if (const Value burst = curData["particleEffect"]; !burst.empty())
        ParticleEffect(*this, burst).addEffect();
}

Ref<GameFrame> PlayerCard::getHandStyle()
{
    const int sign = FightEffectManager::random(1, HandSigns + 1);
    const std::string number = (sign < 10 ? "0" : "") + std::to_string(sign);
    return make<GameFrame>("player_sign_" + number, 0, 0, "player_sign_bg", "player_sign_fg");
}

Value PlayerCard::appearAni() const
{
    return (evo_level() > 0 ? formRow(id(), evo_level()) : DataModel::cardList[id()])["appear"];
}

// --- What lies upon him

void PlayerCard::addBuff(const Value& buff)
{
    if (std::ranges::find(_buffs, buff.text()) == _buffs.end())
        _buffs.push_back(buff.text());
    showBuffs();
}

void PlayerCard::removeBuff(const Value& buff)
{
    std::erase(_buffs, buff.text());
    showBuffs();
}

void PlayerCard::showBuffs()
{
    _buffLayer->disposeChildren();
    double x = FirstBuffPlace.x;
    for (const std::string& buff : _buffs) {
        if (const Value icon = DataModel::buffList[buff]["icon"]; icon.truthy())
            _buffLayer->putImage(icon.text(), x, FirstBuffPlace.y);
        x += BuffPitch;
    }
}

void PlayerCard::addShield(int value)
{
    removeShield();
    _shield = putImage("def", ShieldPlace.x, ShieldPlace.y);
    _shieldNumber = put(make<GameUpdateText>(value, ShieldTime, "def"), ShieldNumberPlace.x, ShieldNumberPlace.y);
}

void PlayerCard::refreshShield(int value)
{
    if (_shieldNumber)
        _shieldNumber->next(value);
}

void PlayerCard::removeShield()
{
    if (!_shield)
        return;
    std::exchange(_shield, nullptr)->dispose();
    std::exchange(_shieldNumber, nullptr)->dispose();
}

// --- Sleep and death

void PlayerCard::goToSleepStatus(const std::string& texture, const Value& values)
{
    if (texture.empty())
        setVisible(false);
    else
        _heroImage->setTexture(GameAssetManager::getTexture(texture));
    takeValues(values);
}

void PlayerCard::goToRebornStatus(int kind, const Value& values)
{
    constexpr int wakes = 1;
    if (kind == wakes)
        _heroImage->setTexture(GameAssetManager::getTexture(_heroImgId));
    else
        setVisible(true);
    takeValues(values);
}

void PlayerCard::takeValues(const Value& values)
{
    _maxHp = values["max_hp"].toInt();
    addHp(values["hp"].toInt());
    _mp->set(values["mp"].toInt(), values["max_mp"].toInt());
    _sp->set(values["sp"].toInt(), values["max_sp"].toInt());
}

void PlayerCard::death()
{
    if (std::exchange(_isDead, true))
        return;
    scheduler().removeTweens(this);
    GameJuggler::zoom(this, DyingTime, DyingWidth, 1, 0, [this] { vanish(); });
}

void PlayerCard::vanish()
{
    disposeChildren();
    setScale(1);
    setAlpha(1);
    auto smoke = GameAssetManager::getParticle("path_deadline", "texture_deadline");
    smoke->setScale(DeathSmokeScale * design().scale);
    addChild(smoke);
    scheduler().add(smoke.get());
    smoke->start();
    runLater(this, DeathSmokeTime, [this] { dispose(); });
}

void PlayerCard::setDeathLoot(Container& layer, const Loot& loot, Action callback)
{
    const LootEffect effect(layer, {x(), y()}, 1 + loot.hasBox + loot.hasSoul, std::move(callback));
    effect.addCoinLoot();
    if (loot.hasBox)
        effect.addBoxLoot();
    if (loot.hasSoul)
        effect.addSoulLoot();
    death();
}
