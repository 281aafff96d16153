#pragma once

#include "lineup/FormationScreen.h"

// One formation: its level, which the player raises when all places are ready for it, and its six places,
// each of which opens a screen of its own.
class FormPropertyPanel : public FormationScreen {
public:
    FormPropertyPanel();

protected:
    void init() override;
    void refresh() override;
    void exit() override;

private:
    Ref<BaseSprite> _shown;
};
