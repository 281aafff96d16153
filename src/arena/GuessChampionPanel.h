#pragma once

#include "toolkit/ListPanel.h"

// The player bets on a finalist of the tournament: he sees how many others do, and chooses his stake.
class GuessChampionPanel : public BasePanel {
public:
    // The finalist's `role_id` and `role_server`, and `perc`, the share of guesses that he has.
    explicit GuessChampionPanel(Value finalist) : BasePanel(0, 488), _finalist(std::move(finalist)) { }

protected:
    void build() override;

private:
    void show();

    const Value _finalist;
};

// The player's own fights in the tournament, the latest stages first, and what has become of him.
class AcrossReportPanel : public ListPanel {
public:
    explicit AcrossReportPanel(const Value& reply) : ListPanel(0, 488), _reports(reply["report"]) { }

    // The rows in their order: reports, and perhaps a heading with only `str`.
    static std::vector<Value> sorted(const Value& reports);

protected:
    void build() override;

private:
    const Value _reports;
};
