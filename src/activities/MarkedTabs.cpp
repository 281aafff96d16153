#include "activities/MarkedTabs.h"

#include "engine/display/Image.h"
#include "toolkit/GameButton.h"

namespace {

constexpr double Pitch = 152; // in design units

}

void MarkedTabs::build()
{
    BaseSprite::build();
    double x = -Pitch * static_cast<double>(_pictures.size() - 1) / 2;
    for (int tab = 0; tab < static_cast<int>(_pictures.size()); ++tab, x += Pitch) {
        _marks.push_back(putImage("title_red_3", x));
        setBtn(x, 0, _pictures[tab], [this, tab] { choose(tab); });
    }
    for (const auto& mark : _marks)
        mark->setVisible(false);
}

void MarkedTabs::choose(int tab)
{
    _marks[_current]->setVisible(false);
    _current = tab;
    _marks[_current]->setVisible(true);
    _chosen(tab);
}
