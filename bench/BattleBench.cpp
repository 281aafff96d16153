#include "core/StaticTables.h"
#include "engine/data/Json.h"
#include "engine/display/Texture.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"
#include "practice/server/Fight.h"
#include "unit/battle/SilentBattle.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

namespace {

Value sixAgainstSix(const World& world, unsigned seed)
{
    const auto team = [&](int firstCard) {
        LineUp team;
        for (int place = 0; place < PlayerData::Places; ++place)
            team.fighters.push_back(Value::object({{"place", place}, {"card_id", firstCard + place}, {"level", 30}}));
        return team;
    };
    Value record = fight(world, team(40001), team(40021), seed).record;
    record.set("bg", "map16");
    return record;
}

// Whole battles with all their pictures, but nothing is drawn. `battle_s` is how long a player would
// watch; the other counts are what 45 battles have left behind after the first five: no objects, no textures.
void wholeBattles(benchmark::State& state)
{
    changeSetting("pack", PACK);
    const World world(PACK, "");
    fillStaticTables(*parseJson(*readFile(PACK "/config.json")));
    SilentBattle battle;
    for (const char* set : {"initLoad", "com", "frame", "card", "player", "player_beast_1", "player_beast_2"})
        assets().enqueuePng(set);
    assets().loadQueue();
    constexpr unsigned warmUp = 5;
    for (unsigned seed = warmUp; seed > 0; --seed)
        battle.play(sixAgainstSix(world, seed));
    const int objects = Object::living();
    const auto textures = TextureSheet::bytesInUse(), memory = mallinfo2().uordblks;
    battle.longestStep = 0;
    const double start = now();
    unsigned seed = warmUp;
    for (auto _ : state)
        battle.play(sixAgainstSix(world, ++seed));
    const double end = now();
    battle.play(sixAgainstSix(world, 1)); // the counts before came after this one, too
    state.counters["battle_s"] = benchmark::Counter(end - start, benchmark::Counter::kAvgIterations);
    state.counters["longest_step_ms"] = 1000.0 * battle.longestStep / CLOCKS_PER_SEC;
    state.counters["more_objects"] = Object::living() - objects;
    state.counters["more_textures"] = static_cast<double>(TextureSheet::bytesInUse() - textures);
    state.counters["more_memory"] = static_cast<double>(mallinfo2().uordblks - memory);
    fillStaticTables({});
}
BENCHMARK(wholeBattles)->Unit(benchmark::kMillisecond)->Iterations(45);

} // namespace
