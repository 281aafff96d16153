#include "app/GameSwf.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/records/CardObject.h"
#include "drive/Widgets.h"
#include "engine/data/Json.h"
#include "toolkit/BaseSprite.h"

namespace {

// Six against six, with every kind of entry.
constexpr const char* FullBattle = R"({
"bg": "map17", "maps": ["map98"], "isOrd": true, "jump": 1, "fightID": 2,
"beasts": {"role": [1, 100], "foe": [2, 900]},
"roleReinf": [{"card": {"card_id": 40006}}, {"card": {"card_id": 40011}}, {"card": {"card_id": 40016}}],
"decReinf": [{"card": {"card_id": 40020}}],
"init": {
  "role": [{"place": 0, "card_id": 40001, "id": 1, "hp": 900, "max_hp": 900, "mp": 2, "max_mp": 6, "sp": 0, "max_sp": 9},
           {"place": 1, "card_id": 40039, "id": 2, "hp": 1500, "max_hp": 1500, "mp": 6, "max_mp": 6, "sp": 4, "max_sp": 9},
           {"place": 2, "card_id": 40005, "id": 3, "hp": 900, "max_hp": 900, "mp": 1, "max_mp": 6, "sp": 0, "max_sp": 9},
           {"place": 3, "card_id": 40009, "id": 4, "hp": 700, "max_hp": 900, "mp": 0, "max_mp": 6, "sp": 0, "max_sp": 9},
           {"place": 4, "card_id": 40013, "id": 5, "hp": 900, "max_hp": 900, "mp": 3, "max_mp": 6, "sp": 0, "max_sp": 9},
           {"place": 5, "card_id": 40017, "id": 6, "hp": 900, "max_hp": 900, "mp": 5, "max_mp": 6, "sp": 0, "max_sp": 9}],
  "foe": [{"place": 0, "card_id": 43024, "hp": 600, "max_hp": 600, "max_mp": 6, "max_sp": 9},
          {"place": 1, "card_id": 43040, "hp": 1600, "max_hp": 1600, "max_mp": 6, "max_sp": 9},
          {"place": 2, "card_id": 41003, "hp": 600, "max_hp": 600, "max_mp": 6, "max_sp": 9},
          {"place": 3, "card_id": 41001, "hp": 600, "max_hp": 600, "max_mp": 6, "max_sp": 9},
          {"place": 4, "card_id": 41002, "hp": 600, "max_hp": 600, "max_mp": 6, "max_sp": 9},
          {"place": 5, "card_id": 41005, "hp": 600, "max_hp": 600, "max_mp": 6, "max_sp": 9}]},
"turn": [
  {"turn": 1, "type": 1, "attacker": "role", "atk_place": 0, "def_place": 0, "hp": -214, "cur_mp": 3, "max_mp": 6},
  {"turn": 1, "type": 1, "attacker": "foe", "atk_place": 1, "def_place": 1, "hp": -380, "crit_flg": 1},
  {"turn": 1, "type": 1, "attacker": "foe", "atk_place": 4, "def_place": 5, "hp": 0, "avoid_flg": 1},
  {"turn": 1, "type": 2, "attacker": "role", "atk_place": 0, "skill_id": 61003, "list": [
    {"skill_id": 61003, "attacker": "role", "atk_place": 0, "def_place": 0, "hp": -186},
    {"skill_id": 61003, "attacker": "role", "atk_place": 0, "def_place": 1, "hp": -240, "crit_flg": 1},
    {"skill_id": 61003, "attacker": "role", "atk_place": 0, "def_place": 2, "hp": -171}]},
  {"turn": 1, "type": 3, "attacker": "foe", "atk_place": 1, "buff_flg": 1, "buff_id": 7, "value": 300},
  {"turn": 1, "type": 3, "attacker": "foe", "atk_place": 0, "buff_flg": 1, "buff_id": 1},
  {"turn": 2, "type": 3, "attacker": "foe", "atk_place": 0, "buff_flg": 2, "buff_id": 1, "hp": -42},
  {"turn": 2, "type": 3, "attacker": "foe", "atk_place": 1, "buff_flg": 2, "buff_id": 7, "value": 120},
  {"turn": 2, "type": 2, "attacker": "role", "atk_place": 2, "skill_id": 61005, "list": [
    {"skill_id": 61005, "attacker": "role", "atk_place": 2, "def_place": 2, "hp": -429}]},
  {"turn": 2, "type": 0, "attacker": "role", "defender": "foe", "def_place": 2},
  {"turn": 2, "type": 2, "attacker": "role", "atk_place": 4, "skill_id": 60004, "list": [
    {"skill_id": 60004, "attacker": "role", "atk_place": 1, "hp": 260},
    {"skill_id": 60004, "attacker": "role", "atk_place": 3, "hp": 200}]},
  {"turn": 3, "type": 2, "attacker": "role", "atk_place": 1, "skill_id": 61001, "list": [
    {"skill_id": 61001, "attacker": "role", "atk_place": 1, "def_place": 0, "hp": -900},
    {"skill_id": 61001, "attacker": "role", "atk_place": 1, "def_place": 1, "hp": -2400, "crit_flg": 1},
    {"skill_id": 61001, "attacker": "role", "atk_place": 1, "def_place": 3, "hp": -900},
    {"skill_id": 61001, "attacker": "role", "atk_place": 1, "def_place": 4, "hp": -900},
    {"skill_id": 61001, "attacker": "role", "atk_place": 1, "def_place": 5, "hp": -900}]},
  {"turn": 3, "type": 0, "attacker": "role", "defender": "foe", "def_place": 0},
  {"turn": 3, "type": 0, "attacker": "role", "defender": "foe", "def_place": 1},
  {"turn": 3, "type": 0, "attacker": "role", "defender": "foe", "def_place": 3},
  {"turn": 3, "type": 0, "attacker": "role", "defender": "foe", "def_place": 4},
  {"turn": 3, "type": 0, "attacker": "role", "defender": "foe", "def_place": 5}],
"result": {"isBoss": 1, "changeMoney": 640, "bag_change": [{"id": 1}, {"id": 2}], "equip_change": [{"id": 3}],
           "card_change": [{"card": {"card_id": 40024}}]}
})";

// A battle has the stage to itself. Its speed button asks for the player's level.
void play(GameLayer& layer, const Value& record)
{
    layer.setVisible(false);
    DataModel::userObject = make<UserObject>(Value::object({{"level", 30}}));
    stage().addPlayer(record);
}

const WidgetScene first("first-battle", [](GameLayer& layer) { play(layer, GameSwf::startInfo()); });

const WidgetScene full("battle", [](GameLayer& layer) {
    const Value record = *parseJson(FullBattle);
    for (const Value& fighter : record["init"]["role"].items())
        DataModel::roleCardList.set(fighter["id"].text(), make<CardObject>(fighter));
    play(layer, record);
});

} // namespace
