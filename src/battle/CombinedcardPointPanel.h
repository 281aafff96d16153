#pragma once

#include "battle/StagePanel.h"

// The fusion trials: each asks for two heroes whom the player must own.
class CombinedcardPointPanel : public StagePanel {
public:
    CombinedcardPointPanel() : StagePanel(fusionStages()) { }

protected:
    void build() override;
    Ref<BaseView> makeRow(int slot, const Value& record) override;
    std::string firstInfoLine(const Value& stage) const override { return gainAndCost(stage); }
    std::string secondInfoLine(const Value& stage) const override { return triesLine(stage); }
    Ref<SweepDialog> makeSweepDialog(const Value& stage) override;
};

class CombinedcardPointView : public StageView {
public:
    using StageView::StageView;

protected:
    void buildStage() override;
    std::string ground() const override { return "point_bg4"; }
    void fight() override;
};
