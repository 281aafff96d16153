#include "lineup/TeamController.h"

#include "core/Hub.h"
#include "lineup/PvpForm.h"

void TeamController::setTeam(const Value& team)
{
    call("card/embattle", {}, team);
}

void TeamController::setFormTeam(const Value& team)
{
    call(
        "lineup/embattle",
        [](const Value& reply) {
            const Value teams = reply["set_List2"];
            if (teams.empty())
                return endAsRefused();
            PvpForm::lineuplist.set("detail_cards", teams);
            hub().noteChange("lineuplist");
        },
        team);
}
