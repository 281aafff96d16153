#pragma once

#include "toolkit/BaseSprite.h"

#include <functional>
#include <vector>

// Tabs side by side, all in sight, with a red mark on the one that shows:
//
//     _tabs = put(make<MarkedTabs>(std::vector<std::string>{"shop_tab1", "shop_tab2"},
//                     [this](int tab) { showTab(tab); }), 0, TabsY);
//     _tabs->choose(1);                // also calls back
class MarkedTabs : public BaseSprite {
public:
    MarkedTabs(std::vector<std::string> pictures, std::function<void(int tab)> chosen)
        : _pictures(std::move(pictures)), _chosen(std::move(chosen))
    {
    }

    void choose(int tab);
    int current() const { return _current; }

protected:
    void build() override;

private:
    std::vector<std::string> _pictures;
    std::function<void(int)> _chosen;
    std::vector<Ref<Image>> _marks;
    int _current = 0;
};
