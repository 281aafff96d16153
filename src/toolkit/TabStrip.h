#pragma once

#include "toolkit/BaseChooser.h"

#include <functional>
#include <vector>

class GameSwitch;
class ScrollTargetPointContainer;

// Tabs of which one shows at a time, between two arrows. The player drags the strip, which comes to rest
// on a tab, or steps with the arrows; there is no way round from the last tab to the first.
//
//     _tabs = put(make<TabStrip>(rowsOf<BagAreaView>(), [this](int index) { showCategory(index); }), 0, -308);
//     _tabs->setTabs(tabs);            // a record for each tab
//     _tabs->show(3);                  // does not call back
class TabStrip : public BaseSprite {
public:
    TabStrip(BaseChooser::Maker tab, std::function<void(int index)> chosen);

    void setTabs(std::vector<Value> tabs);
    void show(int index); // one beyond the ends counts as the nearest tab
    int current() const { return _current; }
    void blinkRight(bool blinks); // there is something new farther on

    static constexpr double Width = 170, Height = 80; // of a tab, in design units

protected:
    void build() override;

private:
    Ref<GameSwitch> addArrow(bool isLeft);
    void choose(int index);

    BaseChooser::Maker _tab;
    std::function<void(int)> _chosen;
    Ref<GameSwitch> _right;
    Ref<ScrollTargetPointContainer> _strip;
    int _current = 0;
};
