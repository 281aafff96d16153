#pragma once

#include "toolkit/BaseSprite.h"

#include <array>

class GameText;
struct Loot;

// The top bar of a battle: what the opponents have dropped so far, and the turn.
class BattleCounters : public BaseSprite {
public:
    void showTurn(int turn);
    int turn() const { return _turn; }

    // Counts what one opponent has dropped. `share`: his part of all the money, which is `most`.
    void add(const Loot& loot, int share, int most);

protected:
    void build() override;

private:
    struct Counter {
        Ref<GameText> text;
        int count = 0;
    };

    Counter addCounter(Point place);
    static void show(Counter& counter, int count);

    Counter _cards, _boxes, _money;
    std::array<Ref<Image>, 2> _digits; // tens, units
    int _turn = 0;
};
