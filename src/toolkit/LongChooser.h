#pragma once

#include "toolkit/BaseChooser.h"

// A list of hundreds of records without pages: it makes a row only when the player scrolls near it.
class LongChooser : public BaseChooser {
public:
    using BaseChooser::BaseChooser;

    Rectangle bounds() const override; // as if all rows were there

protected:
    void build() override;
    int rowsToMake() const override;
};
