#pragma once

#include "toolkit/BaseHeroPanel.h"

// The skills of one hero: his own, the active scroll and the passive ones. A tap on a place leads on to
// what is in it, or to what could be. The strip below chooses another hero.
class HeroSkillPanel : public BaseHeroPanel {
public:
    HeroSkillPanel() : BaseHeroPanel(0, 410) { } // shows the hero of ScrollPanel::curHeroId

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    void refresh();

    Ref<BaseChooser> _places;
};
