#include "beasts/BeastBar.h"

#include "engine/data/WholeNumber.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/QuadText.h"

namespace {

constexpr double TextSize = 22, TextWidth = 100, TextHeight = 28;

}

void BeastBar::build()
{
    BaseSprite::build();
    _bar = make<GameProgressBar>("beastHp_bar", "beastHp_frame");
    ::rePivot(*_bar);
    addChild(_bar);
    _percent = put(make<QuadText>("", TextSize, White, TextWidth, TextHeight), -TextWidth / 2, -TextHeight / 2);
}

void BeastBar::show(double part)
{
    _bar->change(part);
    _percent->setText(std::to_string(wholePart(part * 100)) + "%");
}
