#include "bench/OwnMemory.h"
#include "drive/Play.h"
#include "engine/display/Texture.h"

#include <benchmark/benchmark.h>
#include <filesystem>
#include <sstream>
#include <unistd.h>

// What the client asks of a phone: time to start, memory, frames. Here the screens are drawn.
namespace {

void run(Play& play, const std::string& lines)
{
    std::istringstream steps(lines);
    if (!play.run(steps))
        std::abort();
}

// The pack as a device sees it whose chip can't read the small pictures.
class PackOfPngs {
public:
    PackOfPngs()
    {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(PACK)) {
            const auto place = std::filesystem::path(_folder) / entry.path().lexically_relative(PACK);
            if (entry.is_directory())
                std::filesystem::create_directories(place);
            else if (entry.path().extension() != ".astc")
                std::filesystem::create_symlink(entry.path(), place);
        }
    }
    ~PackOfPngs() { std::filesystem::remove_all(_folder); }

    const std::string& folder() const { return _folder; }

private:
    std::string _folder = std::filesystem::temp_directory_path() / ("pack-of-pngs-" + std::to_string(getpid()));
};

// From the launch to the main screen as fast as the machine goes, and the memory that it takes there.
void toMainScreen(benchmark::State& state)
{
    const bool isPacked = state.range(0) != 0;
    const PackOfPngs pngs;
    constexpr double mebibyte = 1 << 20;
    for (auto _ : state) {
        Play play("toMainScreen");
        run(play, "start player=advanced pack=" + (isPacked ? PACK : pngs.folder()) + "\nenter");
        state.PauseTiming();
        play.application().picture();
        state.counters["own_MiB"] = ownMemory() / mebibyte;
        state.counters["pictures_MiB"] = TextureSheet::bytesInUse() / mebibyte;
        state.ResumeTiming();
    }
    state.SetLabel(isPacked ? "limits: half the time of pictures that aren't packed; 80 MiB together" : "");
}
BENCHMARK(toMainScreen)->ArgName("packed")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(3)->UseRealTime();

// Screens at which the player only looks: most frames equal the one before, and are not drawn.
void atRest(benchmark::State& state, const char* screen)
{
    Play play("atRest");
    run(play, "start player=advanced pack=" PACK "\nenter\nwait 20\nopen " + std::string(screen) + "\nwait 20");
    int drawn = 0;
    for (auto _ : state) {
        play.settle();
        play.application().step();
        drawn += play.application().show();
    }
    state.counters["drawn"] = static_cast<double>(drawn) / state.iterations();
    state.SetLabel("limit: 0.25 of the frames");
}
BENCHMARK_CAPTURE(atRest, settings, "addSystemSettingPanel")->Unit(benchmark::kMicrosecond)->Iterations(1200);
BENCHMARK_CAPTURE(atRest, heroSheet, "addNinjaPanel")->Unit(benchmark::kMicrosecond)->Iterations(1200);

} // namespace
