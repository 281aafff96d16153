#include "drive/Widgets.h"

#include <iostream>
#include <map>

namespace {

std::map<std::string, std::function<void(Container&)>>& scenes()
{
    static std::map<std::string, std::function<void(Container&)>> all;
    return all;
}

} // namespace

WidgetScene::WidgetScene(std::string name, std::function<void(Container&)> show)
{
    scenes()[std::move(name)] = std::move(show);
}

int showWidget(const std::string&)
{
    for (const auto& [name, show] : scenes())
        std::cout << name << '\n';
    return 0;
}
