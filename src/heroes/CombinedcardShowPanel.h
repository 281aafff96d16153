#pragma once

#include "toolkit/BaseHeroPanel.h"

// The ten values of a fusion card. The strip leads to other fusion cards; plain heroes can't be chosen.
class CombinedcardShowPanel : public BaseHeroPanel {
public:
    CombinedcardShowPanel() : BaseHeroPanel(0, 410) { }

protected:
    void build() override;

private:
    void refresh(const Value& card, const BaseView* row = nullptr);
};
