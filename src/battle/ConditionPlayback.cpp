#include "battle/ConditionPlayback.h"

#include "battle/BattleField.h"
#include "core/DataModel.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameJuggler.h"

#include <cmath>

namespace {

constexpr double TickPush = 10; // design units
constexpr const char* RebirthSkill = "60004";
constexpr double RebirthTime = 0.5;

enum BuffEvent { Added = 1, Ticks = 2, Removed = 3, BeastPasses = 4 };

void tick(BattleField& field, const Turn& turn, const Value& type)
{
    PlayerCard& card = *turn->actor;
    const int points = wholeNumber(std::abs(double(card.curData["hp"].toInt())));
    if (type.same("shield")) {
        card.refreshShield(turn->entry["value"].toInt());
        return;
    }
    if (type.same("heal")) {
        field.showHeal(card, points);
        return;
    }
    if (points != 0) {
        card.playNormalAtk();
        field.showDamage(card, points);
    }
    field.bump(card, turn, TickPush, 0.1, [&field, &card, turn] { field.rattle(card, {}, endOf(turn)); });
}

// From the left onto the card, and away to the right.
void flyBeastPast(BattleField& field, const PlayerCard& card)
{
    const Value picture = card.curData["def_beast_player"], effects = card.curData["def_playerAnimation"];
    if (!picture.truthy() || effects.empty())
        return;
    const auto beast = GameAssetManager::getIMG(picture.text());
    DisplayObject* const one = beast.get();
    const Point place = card.home();
    one->moveTo(-one->width() / 2, place.y);
    field.mcLayer().addChild(beast);
    const auto leave = [=] {
        GameJuggler::move(
            one, 0.4, design().correctWidth, place.y, 0, [=] { one->dispose(); }, "easeIn");
    };
    GameJuggler::move(
        one, 0.1, place.x, place.y, 1, [=] { GameJuggler::delay(one, 0.4, leave); }, "easeOut");
    field.effects().effectDataHandler(effects, place);
}

} // namespace

void playBuff(BattleField& field, const Turn& turn)
{
    if (!turn->actor)
        return;
    PlayerCard& card = *turn->actor;
    const Value buff = turn->entry["buff_id"], type = DataModel::buffList[buff]["type"];
    switch (turn->entry["buff_flg"].toInt()) {
    case Added:
        card.addBuff(buff);
        if (type.same("shield"))
            card.addShield(turn->entry["value"].toInt());
        break;
    case Ticks:
        tick(field, turn, type);
        break;
    case Removed:
        card.removeBuff(buff);
        if (type.same("shield"))
            card.removeShield();
        break;
    case BeastPasses:
        flyBeastPast(field, card);
        break;
    default:
        break;
    }
}

void playRebirth(BattleField& field, const Turn& turn)
{
    const bool isOwn = turn->entry["defender"].same("role");
    const auto place = PlayerData::placeOf(turn->entry["def_place"]);
    if (!place)
        return;
    const Value start
        = isOwn ? field.playerData().getInitHeroInfo(*place) : field.playerData().getInitEnemyInfo(*place);
    if (start.isNull())
        return;
    Value fighter = start.copy();
    for (const char* value : {"hp", "max_hp", "mp", "max_mp", "sp", "max_sp"})
        fighter.set(value, turn->entry[value].toInt());
    const auto card = field.putCard(isOwn, *place, fighter);
    card->setAlpha(0);
    field.effects().effectDataHandler(DataModel::skillList[RebirthSkill]["bomb"], card->home());
    GameJuggler::changeAlpha(card.get(), RebirthTime, 1, endOf(turn));
}

void playSleep(BattleField& field, const Turn& turn)
{
    const Value& entry = turn->entry;
    const auto card = BattleField::fighter(field.lineUp(entry["defender"].same("role")), entry["def_place"]);
    if (!card)
        return;
    if (const int kind = entry["reborn"].toInt(); kind != 0)
        card->goToRebornStatus(kind, entry);
    else
        card->goToSleepStatus(entry["texture"].text(), entry);
}
