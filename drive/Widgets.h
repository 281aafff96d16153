#pragma once

#include <functional>
#include <string>

class Container;

// A widget with sample data, to be looked at and touched alone. Each file in drive/widgets/
// registers some:
//
//     const WidgetScene scene("buttons", [](Container& stage) { ... });
struct WidgetScene {
    WidgetScene(std::string name, std::function<void(Container& stage)> show);
};

// Shows a scene in a window, or saves its picture (setting "picture"). Without a name it lists them.
int showWidget(const std::string& name);
