#include "drive/Widgets.h"

#include "drive/Play.h"
#include "engine/platform/Settings.h"

#include <iostream>
#include <map>
#include <sstream>

namespace {

std::map<std::string, WidgetScene::Show>& scenes()
{
    static std::map<std::string, WidgetScene::Show> all;
    return all;
}

} // namespace

WidgetScene::WidgetScene(std::string name, Show show)
{
    scenes()[std::move(name)] = std::move(show);
}

WidgetScene::Show widgetScene(const std::string& name)
{
    const auto found = scenes().find(name);
    return found == scenes().end() ? WidgetScene::Show() : found->second;
}

// The client starts first: by its server choice all common pictures, texts and tables are there.
int showWidget(const std::string& name)
{
    if (name.empty()) {
        for (const auto& [known, show] : scenes())
            std::cout << known << '\n';
        return 0;
    }
    const std::string picture = setting("picture");
    std::stringstream steps;
    steps << "start player=advanced size=" << setting("size", "640x960") << " window=" << picture.empty() << '\n'
          << "until btn_close_a 60\ntap btn_close_a\nuntil btn_login 60\n"
          << "widget " << name << '\n';
    if (!picture.empty())
        steps << "wait 1\npicture " << picture << '\n';
    Play play("widget");
    if (!play.run(steps))
        return 1;
    if (picture.empty())
        play.handOver();
    return 0;
}
