#pragma once

#include "toolkit/BaseSprite.h"

// What has happened in past fights, a line each, on a board over a screen. Any touch puts it away.
//
//     FightLog::open(*this, reply["report"], "bg_fightInfo");
class FightLog : public BaseSprite {
public:
    FightLog(const Value& lines, std::string board);

    // Shows it in the middle of a screen, in place of the one that is open there.
    static void open(BaseSprite& screen, const Value& lines, const std::string& board);

protected:
    void build() override;

private:
    std::string _text, _board;
};
