#pragma once

#include "beasts/SummonValuesPanel.h"

// The summons of the player, one at a time. From here he gives it levels, stars and new forms.
class ZhaoShowPanel : public SummonValuesPanel {
public:
    ZhaoShowPanel() : SummonValuesPanel("854") { }

protected:
    void build() override;
    void leave() override;
};
