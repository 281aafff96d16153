#include "toolkit/LongChooser.h"

#include "toolkit/ScrollContainer.h"

#include <cmath>

namespace {

constexpr int RowsAhead = 2; // a fast list comes so far in one step

} // namespace

void LongChooser::build()
{
    BaseChooser::build();
    on(DisplayEvent::EnterFrame, [this] {
        if (rowsToMake() > std::ssize(viewList))
            makeRows();
    });
}

int LongChooser::rowsToMake() const
{
    if (!window)
        return rowsOnPage();
    const double lowest = window->clip()->bottom() - y();
    return std::min(rowsOnPage(), static_cast<int>(std::ceil(lowest / itemHeight)) + RowsAhead);
}

Rectangle LongChooser::bounds() const
{
    Rectangle all = BaseChooser::bounds();
    all.height += static_cast<double>(rowsOnPage() - std::ssize(viewList)) * itemHeight;
    return all;
}
