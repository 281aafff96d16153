#pragma once

#include <functional>
#include <string>
#include <vector>

class GameLayer;

// A widget with sample data, to be looked at and touched alone. The layer counts from the upper
// left corner of the design area. Each file in drive/widgets/ registers some:
//
//     const WidgetScene cards("cards", [](GameLayer& layer) { ... });
struct WidgetScene {
    using Show = std::function<void(GameLayer& layer)>;
    WidgetScene(std::string name, Show show);
};

WidgetScene::Show widgetScene(const std::string& name); // empty: there is none of this name
std::vector<std::string> widgetNames();
