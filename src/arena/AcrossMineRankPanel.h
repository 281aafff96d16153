#pragma once

#include "toolkit/ListPanel.h"

// Who has won most in the mines between servers this week: players or, after a press, guilds.
class AcrossMineRankPanel : public ListPanel {
public:
    // `info` holds the lists `person` and `family`, of rows as AcrossMineRankView shows them.
    explicit AcrossMineRankPanel(const Value& info) : ListPanel(0, 488), _info(info) { }

protected:
    void build() override;

private:
    void showSorted(const char* list);

    const Value _info;
};

// What stands in the place of these mines between two seasons: the servers' shares of all that was won so far, and
// the best servers, guilds and players of the last week.
class AcrossMineClosedPanel : public ListPanel {
public:
    // `info` holds `totalServerRank` and `curServerRank`, each with `serverRank` (rows) and their `total`, and the
    // lists `curFamilyRank` and `curPersonRank`.
    explicit AcrossMineClosedPanel(const Value& info) : ListPanel(0, 488), _info(info) { }

    static std::vector<Value> allTime(const Value& info);
    static std::vector<Value> lastWeek(const Value& info);

protected:
    void build() override;

private:
    void show();
    void showRows(std::vector<Value> rows);

    const Value _info;
};

// A player, a guild or a server: `server` (its number), `name` and `value`, the score, or a share when it is less than
// 1. Without a `rank` the row's place in the list counts. `type` tells whom a ribbon praises as the best of all.
class AcrossMineRankView : public BaseView {
public:
    using BaseView::BaseView;

    static std::string scoreText(double value);

protected:
    void build() override;

private:
    void addRank(int rank);
};
