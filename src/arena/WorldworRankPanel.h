#pragma once

#include "toolkit/ListPanel.h"

// The best climbers of the tower, below a line about its rules. A tap on a portrait shows that player's team.
class WorldworRankPanel : public ListPanel {
public:
    // `rank`, `name`, `leve`, `maxleve` (floor), `maxscroce`, `upDay`, and what CheckTeamPanel tells of a player.
    explicit WorldworRankPanel(Value rows) : ListPanel(0, 488), _rows(std::move(rows)) { }

    void showTeam(const Value& row);

protected:
    void build() override;

private:
    const Value _rows;
};
