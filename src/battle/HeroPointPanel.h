#pragma once

#include "battle/StagePanel.h"

// The hero trials: harder fights, each a few times a day.
class HeroPointPanel : public StagePanel {
public:
    HeroPointPanel() : StagePanel(heroStages()) { }

protected:
    void build() override;
    Ref<BaseView> makeRow(int slot, const Value& record) override;
    std::string firstInfoLine(const Value& stage) const override { return gainAndCost(stage); }
    std::string secondInfoLine(const Value& stage) const override { return triesLine(stage); }
};

class HeroPointView : public StageView {
public:
    using StageView::StageView;

protected:
    std::string ground() const override;
    void fight() override;
};
