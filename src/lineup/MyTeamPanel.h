#pragma once

#include "hub/Backdrop.h"
#include "lineup/TeamBoard.h"

class BaseChooser;

// The three teams of the ranked mode: a row for each, and below them the one that the player has tapped, to be
// arranged like the main teams. No hero stands in two of them.
class MyTeamPanel : public TeamBoard {
public:
    static inline int curFormTeam = 1; // the one on show

    MyTeamPanel();

    void dataChanged(std::string_view what) override;
    void chooseTeam(int number); // saves the one on show first

protected:
    void build() override;
    void disposing() override;
    int number() const override { return curFormTeam; }
    std::string refusal(const Value& hero) override;
    std::string refusalOnceThereIsRoom(const Value& hero) override;
    bool canChange() const override;
    void makeCurrent() override;
    double formationBonus() const override;
    void sendTeam(TeamController& saving) const override;
    void cardDropped() override { save(); }

private:
    void show();
    void showRows();
    void showShownTeam();
    void keepShownTeam();
    void addLight();
    void save();

    Ref<Backdrop> _ground;
    Ref<BaseChooser> _rows;
    Ref<Image> _light;
};

// One of the three, with the portraits of its heroes. A tap shows it.
class TeamView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
