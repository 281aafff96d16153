#pragma once

#include "toolkit/InfoSheet.h"

#include <string>
#include <vector>

// What a bloodline gives. For a place of a hero the sheet also wakes another one: names and pictures of
// all that he can have run past, until the new one stays.
class BloodInfo : public InfoSheet {
public:
    explicit BloodInfo(int bloodline) : _bloodline(bloodline) { } // shows it, no more
    BloodInfo(int bloodline, std::string hero, int place); // 0: the place is empty

    // All that a hero can have: those of his form, and of the beast that is sealed into him.
    static std::vector<Value> bloodlinesOf(const Value& hero);

protected:
    void build() override;

private:
    void showName(const Value& bloodline);
    void showGains();
    void showStones();
    void addRefreshButton();
    void askToRefresh();
    void refresh();
    void roll(int steps);

    int _bloodline;
    const std::string _hero; // owned card id; empty: nothing can be changed
    const int _place = 0;
    std::vector<Value> _rolled; // ids
    std::size_t _next = 0; // of them
    Ref<BaseSprite> _name, _gains;
    Ref<QuadText> _stones;
    Ref<GamePngButton> _refresh;
};
