#pragma once

#include "toolkit/BaseSprite.h"

// Writes a number with pictures, one for each digit: "nor_4", "nor_2". All digits of a family have
// one width. Returns where the number ends, in pixels.
double digitRow(Container& row, const std::string& family, int number, double from = 0);

// A number that counts from one value to the next, such as the strength of a shield in battle.
class GameUpdateText : public BaseSprite {
public:
    // Shows the start value from the next step on. `time`: seconds for each change.
    GameUpdateText(int start, double time, std::string type = "nor");

    void next(int end);
    int num() const { return _num; }
    void setNum(int num);

protected:
    void build() override;

private:
    int _num;
    double _time;
    std::string _type;
};
