#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/MaterialRow.h"

class BaseChooser;

// Gives a summon its stars, for items. Nine of them make a ring, and there are seven rings. The player can look at
// those that are full, and see what they have brought. The summon is `summonScrollPanel::curID`.
class ZhaoshengxingPanel : public BasePanel {
public:
    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    // Shows a ring with so many stars; of the current one those that the summon has.
    void refresh(int index = 0, int refbigindex = 0, bool isCurrent = false);
    void showNodes();
    void showStars(int lit, int ring);
    void showSummary(int lit, int ring, bool isCurrent);
    void showCosts();
    void press();

    Ref<BaseChooser> _nodes;
    Ref<BaseSprite> _content; // all that a refresh replaces
    Ref<MaterialRow> _costs;
};
