#pragma once

#include "lineup/FormationScreen.h"

// One place of a formation: the attributes that the player raises there, each point for a few whistles, and
// all that the hero on this place gets from it. Its refinement makes the points worth more.
class FootPropertyPanel : public FormationScreen {
public:
    FootPropertyPanel(Formation form, int place);

protected:
    void init() override;
    void refresh() override;
    void exit() override;

private:
    void initPanel();
    void attributeFormate();
    void initRefine();
    void gotoRefinePanel() const;

    int _place;
    Ref<BaseSprite> _shown;
};
