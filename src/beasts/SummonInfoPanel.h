#pragma once

#include "engine/data/Value.h"
#include "heroes/BookSheet.h"

// A sheet about a summon of the player: its card, its level and its skill. It has no bonds.
class SummonInfoPanel : public BookSheet {
public:
    explicit SummonInfoPanel(Value summon) : _summon(std::move(summon)) { }

protected:
    void fillBook() override;

private:
    Value _summon;
};
