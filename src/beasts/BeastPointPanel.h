#pragma once

#include "toolkit/ListPanel.h"

// The ten beasts that can be fought. Behind each one the player first sees who beat it before him; from
// there he attacks, and to there he returns from the battle.
class BeastPointPanel : public ListPanel {
public:
    BeastPointPanel() : ListPanel(0, 488) { }

protected:
    void build() override;

private:
    void getKillTop(const Value& stage);
    void showKillTop(const Value& reply);
    void askToFight(const Value& stage);
};
