#include "toolkit/QuadBatchManager.h"

#include "engine/display/Image.h"
#include "engine/display/Quad.h"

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
    for (const auto& object : items) {
        if (const auto* image = dynamic_cast<const Image*>(object.get()))
            add(*image);
        else if (const auto* quad = dynamic_cast<const Quad*>(object.get()))
            add(*quad);
        else if (const auto* batch = dynamic_cast<const QuadBatch*>(object.get()))
            add(*batch);
    }
}
