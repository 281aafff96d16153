#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/EquipObject.h"
#include "drive/Play.h"
#include "drive/PracticeServer.h"
#include "engine/Clock.h"
#include "engine/display/Image.h"
#include "engine/display/Texture.h"
#include "toolkit/ScrollContainer.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <ctime>
#include <functional>
#include <sstream>
#include <thread>

// The whole client with its whole pack, against a practice server. Nothing is drawn.
namespace {

using RealTime = std::chrono::steady_clock;

constexpr int Finger = 1;
constexpr int StepsOfPanel = 100; // it has come to rest by then

void run(Play& play, const std::string& lines)
{
    std::istringstream steps(lines);
    if (!play.run(steps))
        std::abort();
}

// The processor's time for the client's steps, and for the longest of them.
class StepTimes {
public:
    explicit StepTimes(Play& play) : _play(play) { }

    void step(const std::function<void()>& input = {})
    {
        _play.settle();
        const std::clock_t begin = std::clock();
        if (input)
            input();
        _play.application().step();
        const std::clock_t taken = std::clock() - begin;
        _all += taken;
        _longest = std::max(_longest, taken);
        ++_count;
    }
    double longest() const { return 1e3 * _longest / CLOCKS_PER_SEC; } // milliseconds
    void report(benchmark::State& state) const
    {
        constexpr double microseconds = 1e6 / CLOCKS_PER_SEC;
        state.counters["step_us"] = microseconds * _all / _count;
        state.counters["longest_step_us"] = microseconds * _longest;
    }

private:
    Play& _play;
    std::clock_t _all = 0, _longest = 0;
    int _count = 0;
};

// A finger moves, lifts, and what it has moved comes to rest.
void swipe(Play& play, StepTimes& times, Point place, Point step)
{
    constexpr int moves = 12, rest = 40;

    Application& application = play.application();
    times.step([&] { application.fingerDown(Finger, place); });
    for (int i = 0; i < moves; ++i) {
        place = {place.x + step.x, place.y + step.y};
        times.step([&] { application.fingerMoved(Finger, place); });
    }
    times.step([&] { application.fingerUp(Finger, place); });
    for (int i = 0; i < rest; ++i)
        times.step();
}

// From the first start after the installation to the button that enters the game, as fast as a player
// sees it. He puts the news away at once.
void launch(benchmark::State& state)
{
    const PracticeServer server("advanced");
    Play play("launch");
    for (auto _ : state) {
        const auto begin = RealTime::now();
        const auto passed = [&] { return std::chrono::duration<double>(RealTime::now() - begin).count(); };
        run(play, "start server=" + server.address());
        auto due = begin;
        const auto waitFor = [&](const char* picture) {
            while (!play.isInSight(picture)) {
                play.application().step();
                due += std::chrono::duration_cast<RealTime::duration>(std::chrono::duration<double>(StepTime));
                std::this_thread::sleep_until(due);
            }
            return passed();
        };
        state.counters["loader_s"] = waitFor("loading_bnlogo");
        state.counters["news_s"] = waitFor("btn_close_a");
        run(play, "tap btn_close_a");
        state.counters["button_s"] = waitFor("btn_login");
    }
    state.SetLabel("limits: loader 0.5 s, button 4 s");
}
BENCHMARK(launch)->Unit(benchmark::kMillisecond)->Iterations(1)->UseRealTime();

// The player looks through his heroes.
void mainScreen(benchmark::State& state)
{
    Play play("mainScreen");
    run(play, "start player=advanced\nenter\nwait 3");
    StepTimes times(play);
    for (auto _ : state)
        swipe(play, times, {320, 350}, {-20, 0});
    times.report(state);
    state.SetLabel("limit: 1 ms a step");
}
BENCHMARK(mainScreen)->Unit(benchmark::kMillisecond)->Iterations(20);

// What panels leave behind: the counts after 20 switches and after 200 more.
void panelSwitches(benchmark::State& state)
{
    constexpr const char* panels[] = {"addSystemSettingPanel", "addPointPanel", "addHeroPointPanel",
        "addCombinedcardPointPanel", "addActivePanel", "addMainPanel"};
    Play play("panelSwitches");
    run(play, "start player=advanced\nenter\nwait 3");
    StepTimes times(play);
    const auto open = [&](const char* panel) {
        times.step([&] { hub().open(panel); });
        for (int step = 0; step < StepsOfPanel; ++step)
            times.step();
    };
    const auto switchPanels = [&](int count) {
        for (int i = 0; i < count; ++i)
            open(panels[i % std::size(panels)]);
        open("addMainPanel");
    };
    switchPanels(20);
    const int objects = Object::living();
    const auto textures = TextureSheet::bytesInUse();
    for (auto _ : state)
        switchPanels(200);
    state.counters["more_objects"] = Object::living() - objects;
    state.counters["more_textures"] = static_cast<double>(TextureSheet::bytesInUse() - textures);
    times.report(state);
}
BENCHMARK(panelSwitches)->Unit(benchmark::kMillisecond)->Iterations(1);

// A row as many lists have it: a framed picture, a button, and two texts that the list draws.
class Row : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage("com_frame_bg", 50, 50);
        putImage("com_frame_fg", 50, 50);
        onTap(*putImage("btn_login", 450, 50), [] {});
        addListText(300, 40, 120, 10, config["name"].text());
        addListText(300, 40, 120, 50, config["level"].text());
    }
};

// A list of 300 rows follows the finger up and down, then glides; or turns its pages of ten.
void list(benchmark::State& state)
{
    constexpr int rows = 300, rowHeight = 80;

    Play play("list");
    run(play, "start player=advanced\nenter\nwait 3");
    auto list = make<BaseChooser>(rowsOf<Row>(), 0, rowHeight);
    list->maxPageItem = static_cast<int>(state.range(0));
    const auto window = make<ScrollTargetListContainer>(list, 640, 800);
    window->path = ScrollContainer::SCROLL_Y;
    window->moveTo(320, 80);
    window->stopX = -270;
    list->setX(window->stopX);
    std::vector<Value> records;
    for (int i = 0; i < rows; ++i)
        records.push_back(Value::object({{"name", "Row"}, {"level", i}}));
    list->setData(records);
    play.application().addRoot(window);

    const Point way = list->maxPageItem > 0 ? Point{-20, 0} : Point{0, -20};
    StepTimes times(play);
    for (auto _ : state)
        swipe(play, times, {100, 530}, way);
    times.report(state);
    play.application().picture();
    state.counters["draw_calls"] = play.application().painter().drawCalls();
    state.SetLabel("limits: 2 ms a step, 80 draw calls");
    window->dispose();
}
BENCHMARK(list)->ArgName("pageOf")->Arg(0)->Arg(10)->Unit(benchmark::kMillisecond)->Iterations(20);

// A player who has kept all his equipment opens the screens that list it; the slowest step of each.
void longLists(benchmark::State& state)
{
    constexpr int pieces = 219;

    Play play("longLists");
    run(play, "start player=advanced\nenter\nwait 3");
    const Value piece = DataModel::roleEquipList.items().front();
    for (int id = 10001; DataModel::roleEquipList.size() < pieces; ++id)
        DataModel::roleEquipList.set(
            id, make<EquipObject>(Value::object({{"id", id}, {"equip_id", piece["equip_id"]}})));
    for (auto _ : state)
        for (const char* panel : {"addEquipAllPanel", "addDecEquipAllPanel", "addBagPanel"}) {
            StepTimes times(play);
            times.step([&] { hub().open(panel); });
            for (int step = 0; step < StepsOfPanel; ++step)
                times.step();
            state.counters[panel] = times.longest();
        }
    state.SetLabel("longest step in ms; limit: 16");
}
BENCHMARK(longLists)->Unit(benchmark::kMillisecond)->Iterations(1);

} // namespace
