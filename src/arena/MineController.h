#pragma once

#include "arena/MineMode.h"
#include "core/BaseController.h"

// The commands that both kinds of mines know. What the server tells stands in their `MineMode`. Their screens hear
// of it: dataChanged("mine") when the player's own figures change, "mineField" when a field has come.
class BaseMineController : public BaseController {
public:
    explicit BaseMineController(MineMode& mode) : _mode(mode) { }

    void getMineTypeData(int grade); // then the field of this grade opens
    void mineFight(const Value& spot); // for a spot of the field on show, which comes anew afterwards
    void LeaveMine(); // the spot that the player holds; it pays for the time
    void mineFightLog(Result shown); // a line for each past fight
    void getmineshop(); // then the shop opens
    void getitem(const Value& offer, int count); // a row of the shop

protected:
    void call(const char* command, Result result, Value params = {});
    static void openHub(MineMode& mode, const Value& reply);
    // Answers what the player then reads.
    static std::string takeAward(const Value& reply, const std::string& heading = "");

private:
    static void endFight(MineMode& mode, const Value& fight);

    MineMode& _mode;
};

class MineController : public BaseMineController {
public:
    MineController() : BaseMineController(MineMode::own) { }

    void getAward(); // for a spot that the player has held to the end; then the hub opens
};

class AcrossMineController : public BaseMineController {
public:
    AcrossMineController() : BaseMineController(MineMode::across) { }

    void enterAcrossMine(); // opens the hub, or between two seasons who has won the last one
    void getBracketsInfo(); // which servers fight in one league
    void getCurWeekRankInfo();
};
