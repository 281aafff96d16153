#pragma once

#include "engine/data/Value.h"

#include <string_view>

// A chain of stages, in areas: winning one opens the next. The story, the hero trials and the fusion
// trials are such chains; they differ in their tables only.
struct StageChain {
    std::string_view recordsName; // by which screens learn that the player's records have changed
    Value* stages; // static rows by stage id
    Value* records; // PointObject by stage id
    int* newest; // the newest open stage
    Value* areas; // static rows by area id
    int firstArea;
    int nextAreaRow; // id of the list row that leads on; it stands above all stages
    bool hasDailyTries = true; // each stage can be fought a few times a day

    Value stage(const Value& id) const { return (*stages)[id]; }
    Value record(const Value& id) const { return (*records)[id]; }
    int areaOf(const Value& id) const { return stage(id)["parent"].toInt(); }
    int newestArea() const { return areaOf(*newest); }

    // The stage before is passed from now on. An id that is no stage of the chain changes nothing.
    void openNextStage(const Value& id) const;
    // What a fight changes at once, while its battle plays: the next stage, the stars and tries of this one, and
    // the star boxes of the story. What it has given follows when the player leaves the battle.
    void takeFight(const Value& result) const;
};

const StageChain& storyStages();
const StageChain& heroStages();
const StageChain& fusionStages();

// What a sweep of any chain has given.
void takeSweep(const Value& reply);

// The state of all star boxes, as each reply brings it.
void takePointAwards(const Value& rows);

// How often a stage can be fought until its day is over; it may come out below 0. `record` is null
// before the first fight.
int triesLeft(const Value& stage, const Value& record, int extraTries);
int extraHeroTries(); // of the player's VIP level

// Whether the player can begin a fight now. Otherwise he has been told what is missing: energy, or
// room for what he may win.
bool canFight(const Value& stage);
bool hasRoomForLoot();
