#pragma once

#include "core/records/BaseObject.h"

// How far the player is with one stage.
class PointObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0;
    int barrier_id = 0; // the same number; row of the stage's table
    int state = 0; // 1: open, not passed yet; 2: passed
    int stars = 0; // 0 to 3
    int count = 0; // plays left today, as the server gives them
    int sptime = 0; // server time of the last play, in seconds
    int role_count = 0; // plays on that day
    Value barrierLimit; // heroes that the player must own to fight here

    FIELDS(PointObject, BaseObject, id, barrier_id, state, stars, count, sptime, role_count, barrierLimit)

    // The newest open stage of each chain; 0: none yet.
    static inline int newsetPointId = 0; // story
    static inline int newsetHeroPointId = 0; // heroes
    static inline int newsetCombincardPointId = 0; // fusion cards
};

// The award for the stars of a story area.
class PointAwardObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0;
    int pointarean_id = 0;
    int canget = 0; // 0: nothing to take

    FIELDS(PointAwardObject, BaseObject, id, pointarean_id, canget)
};
