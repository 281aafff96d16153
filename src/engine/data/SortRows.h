#pragma once

#include "engine/data/Value.h"

#include <initializer_list>
#include <string_view>
#include <vector>

enum class SortBy { Text, TextDown, Number, NumberDown };

struct SortKey {
    std::string_view field;
    SortBy by;
};

// Sorts rows or records by several fields. The first one that differs decides; rows without any
// difference keep their order.
void sortRows(std::vector<Value>& rows, std::initializer_list<SortKey> keys);
