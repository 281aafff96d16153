// The saved player "advanced". Change the tables here when a screen needs something to show.

#include "Player.h"

#include "engine/data/Json.h"

#include <map>

namespace {

constexpr int playerLevel = 40;
constexpr int stagesWon = 33;           // of the story, in order
constexpr int duelsWon = 8;
constexpr int fusionStagesWon = 2;

struct Hero {
    int card;
    int level;
    int evolution;
};

// The first six are team 1 from the upper left; the next three begin team 2.
constexpr Hero heroes[] = {
    {40009, 40, 2}, {40031, 36, 2}, {40026, 40, 2}, {40018, 35, 2}, {40005, 30, 1}, {40016, 33, 2},
    {40029, 31, 2}, {40021, 30, 1}, {40037, 20, 0},
    {40032, 24, 1}, {40007, 25, 1}, {40017, 18, 1}, {40022, 15, 0}, {40027, 12, 0}, {40002, 10, 0},
    {40001, 10, 1}, {40003, 8, 0}, {40004, 6, 0}, {40013, 5, 0}, {40009, 1, 0}, {40009, 1, 0}, {40026, 1, 0}, {41000, 5, 0}};

struct Stack {
    int item;
    int count;
};

constexpr Stack bag[] = {
    {2040001, 5}, {2041001, 30}, {2041002, 4},                                          // pouches, sweep passes, rice
    {2043001, 12}, {2043002, 6}, {2043003, 3}, {2043004, 11}, {2043005, 6}, {2043006, 3},   // chests and keys
    {2010001, 20}, {2010002, 20}, {2010003, 20}, {2010004, 20}, {2010005, 20}, {2011001, 12}, // evolution, breakthrough
    {2020002, 5}, {2020003, 3}, {2020012, 5}, {2020022, 5}, {2020032, 5}, {2020042, 5},     // pills
    {2030031, 35}, {2030036, 12}, {2049021, 2}, {2049001, 3},                           // shards, a letter, parcels
    {2042007, 15}, {2079999, 60}, {2072000, 250}, {2070300, 90}, {2073001, 40},         // stones, iron, ore
    {2045001, 6}, {2045002, 9}, {2046001, 8}, {2046002, 30}, {2046003, 10}, {2046101, 1},   // beasts and friends
    {2050002, 3}, {2050007, 1}, {2061001, 6}, {2061002, 6}, {2062001, 2},               // books, workbench, jewels
    {2080000, 40}, {2080001, 10}, {2080002, 30}, {2080003, 10}, {2044001, 5}};          // line-up mode, ballots

Value ofHero(const Value& hero, std::initializer_list<Value::Entry> more)
{
    Value row = Value::object(more);
    row.set("id", hero["id"]);
    return row;
}

void addHeroes(const World& world, Player& player)
{
    player.state.set("card_list", Value::list());
    player.state.set("card_skill_list", Value::list());
    for (const Hero& hero : heroes)
        player.addHero(world, hero.card, hero.level, hero.evolution);
    const std::vector<Value> owned = player.state["card_list"].items();
    Value(owned[0]).set("break_level", 1);
    Value(owned[1]).set("lock", 1);

    // A fusion card of two who stand in the team.
    player.addHero(world, 42001, playerLevel).set("group", Value::list({owned[0]["id"], owned[4]["id"]}));

    const auto team = [&](std::size_t first, std::size_t count) {
        Value places = Value::list();
        for (std::size_t place = 0; place < count; ++place)
            places.push(Value::list({place, owned[first + place]["id"]}));
        return places;
    };
    player.state.set("result1", "1");
    player.state.set("result2", toJson(Value::object({{"1", team(0, 6)}, {"2", team(6, 3)}, {"3", team(1, 1)}})));
    player.state.set("reinforcement", Value::list({
        Value::object({{"id", 0}, {"type", "commander"}, {"roleCard_id", owned[9]["id"]}}),
        Value::object({{"id", 1}, {"type", "normal"}, {"roleCard_id", owned[10]["id"]}}),
        Value::object({{"id", 2}, {"type", "normal"}, {"roleCard_id", owned[11]["id"]}})}));
    player.state.set("role_skin_list", Value::list({Value::object({{"id", 40009}, {"special", Value::list({48091})}})}));
}

// Everything that makes one hero stronger, on the first hero of the team.
void growFirstHero(Player& player)
{
    Value hero = player.state["card_list"][0];
    player.state["role_pill_list"].push(ofHero(hero, {{"ninja", Value::list({3, 2, 0, 0, 0, 0})},
        {"body", Value::list({3, 4, 1, 0, 0, 0})}, {"magic", Value::list({0, 0, 0, 0, 0, 0})},
        {"intel", Value::list({1, 0, 0, 0, 0, 0})}, {"energy", Value::list({2, 0, 0, 0, 0, 0})}}));
    player.state["foster_list"].push(ofHero(hero,
        {{"ninja_atk", 24}, {"body_atk", 35}, {"magic_atk", 8}, {"intel", 15}, {"mp", 12}}));
    player.state["role_blood_list"].push(ofHero(hero, {{"blood", Value::list({10001, 10002, 10016, 0, 0, 0, 0, 0})}}));
    player.state["role_soul_info_list"].push(ofHero(hero,
        {{"fire", Value::object({{"0", Value::object({{"id", 70102}, {"atk", 41}, {"hp", 60}})}})},
            {"water", Value::object()}, {"wind", Value::object()}, {"thunder", Value::object()}, {"earth", Value::object()}}));
    player.state.set("role_soul", Value::object({{"70101", 6}, {"70103", 1}, {"70201", 4}, {"70202", 2}, {"70301", 5}}));

    player.state.set("role_scroll_list", Value::list({Value::object({{"id", 62001}, {"lv", 4}}),
        Value::object({{"id", 62003}, {"lv", 1}}), Value::object({{"id", 62101}, {"lv", 2}}), Value::object({{"id", 62108}, {"lv", 1}})}));
    hero.set("role_InitiativeSkill_id", 62001);
    hero.set("role_PassiveSkill_id", 62101);
    for (const Stack& pieces : {Stack {109000, 4}, {100001, 3}, {100002, 2}, {100003, 3}, {100011, 1}})
        player.state["role_scroll_path_list"].push(
            Value::object({{"id", pieces.item}, {"num", pieces.count}, {"role_id", player.user()["id"]}}));

    Value places = Value::list({0, 0, 0, 0, 0, 0, 0, 0});
    int place = 0;
    for (const int sigil : {30401, 30302, 30203, 30501, 30104, 30105, 30206}) {
        const bool isWorn = place < 3;
        const Value row = player.add("role_sigil_list", Value::object({{"sigil_id", sigil}, {"exp", 0}, {"level", isWorn ? 5 : 1},
            {"placeid", isWorn ? place : -1}, {"role_card_id", isWorn ? hero["id"].text() : "0"}}));
        if (isWorn)
            places.set(place++, row["id"]);
    }
    player.state["role_cardsigil_list"].push(ofHero(hero, {{"sigils", places}}));
}

// A whole set for the first hero, half of one for the second, and spare pieces.
void addEquipment(const World& world, Player& player)
{
    const std::vector<Value> owned = player.state["card_list"].items();
    const auto add = [&](int id, const Value& wearer, int level) {
        return player.add("equipment_list", Value::object({{"equip_id", id}, {"type", world.row("equip", id)["etype"]},
            {"use_flg", wearer.truthy() ? 1 : 0}, {"role_card_id", wearer}, {"level", level}, {"refine_level", level / 10},
            {"refine_count", 0}, {"juexing_level", 0}, {"jewel_id", Value::list({0, 0, 0})}}));
    };
    for (int slot = 1; slot <= 8; ++slot)
        add(50400 + slot, owned[0]["id"], 30);
    for (int slot = 1; slot <= 4; ++slot)
        add(50300 + slot, owned[1]["id"], 15);
    for (const int spare : {50101, 50101, 50204, 50304, 50304, 50407, 50503, 50601, 50701})
        add(spare, 0, 0);

    Value sockets = player.state["equipment_list"][3]["jewel_id"];
    for (const int jewel : {800104, 800403, 800702, 800101, 800101, 800201, 800401, 800501, 800701}) {
        const Value row = world.row("jewel", jewel);
        const int colour = row["jewel_type"].toInt();
        const bool isSet = !sockets[colour].truthy();
        const Value owned = player.add("jewel_list", Value::object({{"jewel_id", jewel}, {"jewel_type", colour},
            {"jewel_exp", 0}, {"jewel_level", row["jewel_level"]}, {"jewel_use", isSet}}));
        if (isSet)
            sockets.set(colour, owned["id"]);
    }
}

void addBeastsAndFriends(Player& player)
{
    player.state.set("role_beast", Value::object({{"1", 4200}, {"2", 900}, {"3", 150}}));
    player.user().set("beastId", 1);
    const Value sealed = player.state["card_list"][1]["id"];
    Value seals = Value::object();
    seals.set(sealed.text(), Value::object({{"beast", 2}, {"type", 0}, {"blood", Value::list()}}));
    player.state.set("role_beastseal_list", Value::list({Value::object({{"sealData", seals}, {"beastSeal", Value::list({2})}})}));

    Value hero = player.state["card_list"][0];
    for (int kind = 1; kind <= 3; ++kind) {
        const int isBound = kind == 1;
        const Value skill = player.add("summon_skill_list", Value::object({{"skill_id", 91000 + kind}, {"level", 1}}));
        const Value summon = player.add("summon_list", Value::object({{"summon_id", 90000 + kind}, {"exp", 0},
            {"level", isBound ? 25 : kind}, {"summon_evo_level", isBound}, {"summon_break_level", isBound},
            {"summon_star_level", isBound ? 4 : 0}, {"summon_skill_id", skill["id"]}, {"lock", 0}, {"summon_use_flg", isBound},
            {"summon_card_id", isBound ? hero["id"].text() : "0"}}));
        if (isBound)
            hero.set("equip_summon", Value::list({summon["id"], 0, 0}));
    }
    hero.set("summon_state", Value::list({1, 1, 0}));
}

// Wins the first stages of a kind and opens the next one.
void clearStages(Player& player, const char* list, const std::vector<Value>& stages, int won)
{
    player.state.set(list, Value::list());
    for (int i = 0; i <= won && i < static_cast<int>(stages.size()); ++i) {
        const Value& stage = stages[static_cast<std::size_t>(i)];
        player.state[list].push(Value::object({{"id", stage["id"]}, {"barrier_id", stage["id"]}, {"state", i < won ? 2 : 1},
            {"stars", i == won ? 0 : i % 7 == 5 ? 2 : 3}, {"count", stage["daynum"]}, {"sptime", 0}, {"role_count", 0}}));
    }
}

void travel(const World& world, Player& player)
{
    std::map<std::string, std::vector<Value>> stages;
    for (const Value& stage : world.table("barrier").items()) {
        const bool isStory = stage["id"].toInt() < 121000;
        const char* list = stage["type"].truthy() ? "active_barrier_list"
            : stage["isHero"].truthy()            ? "hero_barrier_list"
            : stage["isFate"].truthy()            ? "combin_barrier_list"
                                                  : "barrier_list";
        if (isStory || std::string(list) != "barrier_list")
            stages[list].push_back(stage);
    }
    clearStages(player, "barrier_list", stages["barrier_list"], stagesWon);
    clearStages(player, "hero_barrier_list", stages["hero_barrier_list"], duelsWon);
    clearStages(player, "combin_barrier_list", stages["combin_barrier_list"], fusionStagesWon);
    clearStages(player, "active_barrier_list", stages["active_barrier_list"], static_cast<int>(stages["active_barrier_list"].size()));
    player.state["pointaward_list"].push(Value::object({{"id", 1}, {"pointarean_id", 130001}, {"canget", 0}}));
}

// Family, country, a letter of friendship.
void meetPeople(Player& player)
{
    const Value id = player.user()["id"];
    player.state.set("family", Value::object({{"id", 1}, {"name", "Lamplight"}, {"exp", 3100}, {"num", 1}, {"managerNum", 0},
        {"founder", id.text()}, {"Members", Value::list({id})}, {"creat_time", 1767225600}, {"apply", Value::list()},
        {"manager", Value::list()}, {"notice", "Keep the lamps lit."}, {"notices", Value::list({"Wayfarer has lit the first lamp."})}}));
    player.state.set("country", Value::object({{"id", 10001}, {"name", "Fire"}, {"leader", "Wayfarer"}, {"notice", "To the fortress!"},
        {"population", 1}, {"city_count", 5}, {"gold", 42000}, {"integral", 310}, {"technology", 2}}));
    player.state.set("roleData", Value::object({{"country", "Fire"}, {"countryId", 10001}, {"title", 1}, {"position", 1},
        {"steps", 5}, {"defcount", 3}, {"integral", 120}, {"contribution", 800}}));
    player.state["friend_infos"].push(Value::object({{"role_id", 990001}, {"name", "Bellwether"}, {"level", 31},
        {"displayCard", Value::object({{"card_id", 40005}, {"evo_level", 1}, {"curSkin", 0}, {"break_level", 0}})}}));
}

}

Player advancedPlayer(const World& world, int id)
{
    Player player = Player::newcomer(world, id);
    Value user = player.user();
    for (const auto& [key, value] : std::initializer_list<Value::Entry> {{"name", "Wayfarer"}, {"level", playerLevel}, {"exp", 100},
             {"guide_step", 37}, {"gold", 2000000}, {"gem", 5000}, {"point", 2500}, {"honor", 4000}, {"skill_point", 50}})
        user.set(key, value);

    addHeroes(world, player);
    growFirstHero(player);
    addEquipment(world, player);
    for (const Stack& stack : bag)
        player.addItem(stack.item, stack.count);
    addBeastsAndFriends(player);
    travel(world, player);
    meetPeople(player);

    player.state.set("zf_total", 120);
    player.state.set("DoubleRecharge", Value::list({5}));
    player.state.set("monthcardcount_3901", 12);
    player.state.set("isMail", true);
    player.state["cardbook"].push(Value::object({{"id", 20001}, {"state", 1}}));
    player.state.set("role_task_list", Value::object({{"finish_task", Value::list({1001, 1002, 1011, 1012, 1013, 2001})}}));
    player.state.set("counts", Value::object({{"evolution", 21}, {"arena_rank", 240}, {"arena_win", 12}, {"tower_floor", 6},
        {"beast_win", 4}, {"login_days", 9}, {"family_devote", 3}}));

    Value formations = player.state["formationlist"]["formation"];
    formations[0].set("level", 3);
    formations[0].set("refine_level", Value::list({2, 1, 0, 0, 0, 0}));
    formations[1].set("status", 1);
    formations[1].set("level", 1);
    return player;
}
