#pragma once

#include "core/BaseController.h"

// The commands of the ranked mode. What a reply changes stands in PvpForm when `callback` runs, and the
// screen on show hears its key: dataChanged("ranklist"), "lineup", "formationlist" or "lineuplist".
class PvpFormController : public BaseController {
public:
    void getListForm(const std::string& screen = "addPvpFormPanel"); // everything; then the screen opens
    void refreshRanklist(); // other rivals
    void getFightReport(Result shown); // the lines of the last fights, where there are any

    // A match has several fights. The first names the rival, a row of the rank list; the next ones nobody.
    // `fought` runs when the battle has played, and again each time the player has watched it once more.
    void battle(const Value& rival, Result fought);
    void refreshCD(); // pays for the end of the wait

    // --- Each raises one thing by one and takes its price.
    void updatePosition(const Value& position, const std::string& attribute); // may fail; the player is told
    void updateFormation(const Value& formation);
    void updateRefine(const Value& position);

    void lineupShop(const Value& offer, int count, Result bought); // `bought` takes the goods
};
