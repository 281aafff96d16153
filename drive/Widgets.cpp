#include "drive/Widgets.h"

#include <cassert>
#include <map>

namespace {

std::map<std::string, WidgetScene::Show>& scenes()
{
    static std::map<std::string, WidgetScene::Show> all;
    return all;
}

} // namespace

WidgetScene::WidgetScene(std::string name, Show show)
{
    const bool isNew = scenes().emplace(std::move(name), std::move(show)).second;
    assert(isNew && "another scene has this name");
    static_cast<void>(isNew);
}

WidgetScene::Show widgetScene(const std::string& name)
{
    const auto found = scenes().find(name);
    return found == scenes().end() ? WidgetScene::Show() : found->second;
}

std::vector<std::string> widgetNames()
{
    std::vector<std::string> names;
    for (const auto& [name, show] : scenes())
        names.push_back(name);
    return names;
}
