#pragma once

#include <cmath>

// The height of a list's window. One that would shave the last row, or show a sliver of the next one, ends
// between the two instead.
inline double wholeRows(double height, double rowHeight)
{
    constexpr double sliver = 0.25; // of a row
    const double whole = std::round(height / rowHeight) * rowHeight;
    return std::abs(height - whole) < sliver * rowHeight ? whole : height;
}
