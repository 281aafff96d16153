#include "toolkit/HeroRow.h"

#include "core/Stage.h"
#include "engine/display/Image.h"

namespace {

// From the middle of the row, in design units.
constexpr double PortraitX = -232;
constexpr Rectangle NameBox{-170, -38, 230, 38}, LevelBox{-170, 2, 230, 34};
constexpr double NameSize = 30, LevelSize = 26;

} // namespace

void HeroRow::build()
{
    BaseView::build();
    _plate = putImage("point_bg");
    _portrait = put(portrait(), PortraitX);
    addShadowedText(NameBox, config["name"].text(), NameSize);
    addShadowedText(LevelBox, "Lv: " + config["level"].text(), LevelSize);
    if (_picked)
        onTap(*this, _picked);
}

Ref<GameFrame> HeroRow::portrait() const
{
    return heroFrame(config, HeroFrame::Small, stage().isInGuide ? OnTap::Nothing : _onPortrait);
}
