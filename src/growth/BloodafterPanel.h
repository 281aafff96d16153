#pragma once

#include "toolkit/BaseHeroPanel.h"

class CustomizeChooser;

// The bloodlines of a hero: those that he can have, and the eight places in which they wake. A tap on one
// tells what it gives; a tap on an open place wakes another one there.
class BloodafterPanel : public BaseHeroPanel {
public:
    BloodafterPanel() : BaseHeroPanel(0, 410) { }

protected:
    void build() override;

private:
    void refresh();
    void setCardBlood();

    Ref<CustomizeChooser> _possible, _places;
};
