#pragma once

#include "lineup/TeamBoard.h"

// The three main teams, one at a time. The one on show is the one with which the player fights.
class TeamPanel : public TeamBoard {
public:
    TeamPanel();

    void dataChanged(std::string_view what) override;

protected:
    void build() override;
    int number() const override;
    std::string refusal(const Value& hero) override;
    std::string refusalOnceThereIsRoom(const Value& hero) override;
    void makeCurrent() override;
    void sendTeam(TeamController& saving) const override;
    double formationBonus() const override;

private:
    void addButtons();
    void switchTeam();
    void guidePutOnHero();
};
