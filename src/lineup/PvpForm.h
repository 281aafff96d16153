#pragma once

#include "engine/data/Value.h"

// The ranked mode, as the server has last told it. Its screens read all of it from here, without asking
// again. The formations stand in `DataModel::formationlist`, since the main teams profit from them, too.
struct PvpForm {
    static inline Value rankListForm = Value::list(); // rivals and the player himself, the best first
    // The player's own record: `rank` (from 0), `battle_times` (today), `cd_time` (server time at which the wait
    // ends), `cd_times` (waits that he has paid off today), `lineup_point`.
    static inline Value roleLineup = Value::object();
    static inline Value lineuplist = Value::object(); // `detail_cards`: team (1 to 3) -> place -> card record

    static int FORM_BATTLE_COUNT(); // fights a day

    // Takes those parts that a reply carries.
    static void take(const Value& reply);
    static void clear();
};
