#include "toolkit/QuadBatchManager.h"

#include <algorithm>

void QuadBatchManager::build()
{
    QuadBatch::build();
    setTouchable(false);
    start();
}

void QuadBatchManager::release()
{
    stop();
    items.clear();
    _added.clear();
    _removed.clear();
}

void QuadBatchManager::advance(double)
{
    for (const auto& object : std::exchange(_removed, {}))
        if (const auto found = std::ranges::find(items, object); found != items.end())
            items.erase(found);
    for (const auto& object : std::exchange(_added, {}))
        if (std::ranges::find(items, object) == items.end())
            items.push_back(object);

    reset();
    for (const auto& object : items)
        add(*object);
}
