#pragma once

#include "toolkit/BaseHeroPanel.h"

// The level of a hero, his values and his slay skill. The button leads to where he is fed.
class HeroLevelUpPanel : public BaseHeroPanel {
public:
    HeroLevelUpPanel() : BaseHeroPanel(0, 410) { }

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    void refresh();
    void showFigures();

    Ref<BaseSprite> _figures;
};
