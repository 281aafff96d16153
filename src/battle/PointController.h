#pragma once

#include "core/BaseController.h"

// Fights, sweeps and star boxes of the story stages. What a reply changes is stored at once, while the
// battle plays; what the fight itself gave follows when the player leaves it.
class PointController : public BaseController {
public:
    // Shows the battle of a record. Without one, a new battle begins on the stage.
    using Play = std::function<void(const Value& record)>;

    static inline Value lastSendObject; // the stage that was fought last, as it was sent

    void fight(const Value& data, Play play = {}); // id
    void getPointAward(const Value& data); // aid: the area whose stars are complete
    void sweepFight(const Value& data); // id, num; the callback gets the result
};
