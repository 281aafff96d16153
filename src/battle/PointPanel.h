#pragma once

#include "battle/StagePanel.h"

// The story: the player fights his way from area to area, collects the star box of each, and sweeps
// what he has won with all stars.
class PointPanel : public StagePanel {
public:
    PointPanel() : StagePanel(storyStages()) { }

protected:
    void build() override;
    Ref<BaseView> makeRow(int slot, const Value& record) override;
    std::vector<Value> getPvePoint(int area) const override;
    std::string firstInfoLine(const Value& stage) const override;
    std::string secondInfoLine(const Value& stage) const override { return gainAndCost(stage); }
    void showRows() override;
    Ref<SweepDialog> makeSweepDialog(const Value& stage) override;
};

// A story stage; above the stages of a finished area also its star box, the way to the next area, and
// a line that leads to some other part of the game.
class PointView : public StageView {
public:
    using StageView::StageView;

protected:
    void build() override;
    void buildStage() override;
    std::string ground() const override;
    void fight() override;

private:
    void buildStarBox();
};
