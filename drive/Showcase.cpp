#include "drive/Showcase.h"

#include "drive/Play.h"
#include "drive/Widgets.h"
#include "engine/display/Quad.h"
#include "engine/platform/Settings.h"
#include "hub/EntryPoints.h"
#include "toolkit/BaseSprite.h"

#include <algorithm>
#include <cxxabi.h>
#include <iostream>
#include <sstream>

namespace {

using Things = std::vector<Ref<DisplayObject>>;

bool perform(Play& play, const std::string& steps)
{
    std::istringstream lines(steps);
    return play.run(lines);
}

std::string startStep()
{
    return "start player=" + setting("player", "advanced") + " size=" + setting("size", "640x960")
        + " review=" + setting("review") + " window=" + (setting("picture").empty() ? "1" : "0") + '\n';
}

// Saves the picture, or leaves the player alone with it.
int finish(Play& play)
{
    const std::string picture = setting("picture");
    if (!picture.empty())
        return perform(play, "picture " + picture) ? 0 : 1;
    play.handOver();
    return 0;
}

// Screens, sheets and boxes are what lies on a layer. Finds those that are not known yet; what lies
// on these counts only when nothing is known.
void findOnLayers(Container& parent, const Things& known, Things& found)
{
    const auto* layer = dynamic_cast<GameLayer*>(&parent);
    for (int i = 0; i < parent.childCount(); ++i) {
        DisplayObject* child = parent.childAt(i);
        const bool isNew = layer && child != &layer->mask() && std::ranges::find(known, child) == known.end();
        if (isNew)
            found.emplace_back(child);
        if (auto* container = dynamic_cast<Container*>(child); container && (!isNew || known.empty()))
            findOnLayers(*container, known, found);
    }
}

std::string className(const DisplayObject& object)
{
    char* readable = abi::__cxa_demangle(typeid(object).name(), nullptr, nullptr, nullptr);
    std::string name = readable ? readable : typeid(object).name();
    std::free(readable);
    return name;
}

} // namespace

// The client starts first: by its server choice all common pictures, texts and tables are there.
int showWidget(const std::string& name)
{
    if (name.empty()) {
        for (const std::string& known : widgetNames())
            std::cout << known << '\n';
        return 0;
    }
    Play play("widget");
    const bool stands = perform(play,
        startStep()
            + "until btn_close_a 60\ntap btn_close_a\nuntil btn_login 60\n"
              "widget "
            + name + "\nwait 1\n");
    return stands ? finish(play) : 1;
}

int showScreen(const std::string& name, const std::string& value)
{
    Play play("open");
    if (name.empty()) {
        if (!perform(play, "start")) // the rooms register their entry points
            return 1;
        for (const std::string& known : entryPointNames())
            std::cout << known << '\n';
        return 0;
    }
    if (!perform(play, startStep() + "enter\nwait 1\n"))
        return 1;
    Screen& screen = play.application().screen();
    Things before, opened;
    findOnLayers(screen, {}, before);
    if (!perform(play, "open " + name + ' ' + value + "\nwait 2\n"))
        return 1;
    findOnLayers(screen, before, opened);
    std::cout << name << " opens " << (opened.empty() ? "nothing new" : "");
    for (const auto& thing : opened)
        std::cout << className(*thing) << (thing == opened.back() ? "" : ", ");
    std::cout << std::endl;
    opened.clear();
    before.clear();
    return finish(play);
}
