#pragma once

#include "toolkit/BaseView.h"

// Puts the portraits of a team side by side into a row, the first one at `left`. Where the team says who
// stands in which place, an empty place shows its picture.
void putHeroLine(BaseSprite& row, const Value& team, double left, const std::string& emptyPlace = "");

// One of another player's ranked teams: a list of cards.
class FormHeroView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
