#pragma once

#include "engine/data/Value.h"

// How the workbench looks today, as the server wants it: `itemBg`, `itemFg`, and `itemPos` by place.
inline Value& combineLayout()
{
    static Value layout;
    return layout;
}
