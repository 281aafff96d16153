#include "lineup/HeroLine.h"

#include "toolkit/Frames.h"

namespace {

constexpr double Pitch = 80;
constexpr int Places = 6;

}

void putHeroLine(BaseSprite& row, const Value& team, double left, const std::string& emptyPlace)
{
    for (int place = 0; place < Places; ++place) {
        const double x = left + Pitch * place;
        if (const Value hero = team[place]; !hero.isNull())
            row.put(heroFrame(hero, HeroFrame::Small, OnTap::Nothing), x, 0);
        else if (!emptyPlace.empty())
            row.putImage(emptyPlace, x, 0);
    }
}

void FormHeroView::build()
{
    BaseView::build();
    putHeroLine(*this, config, 0);
}
