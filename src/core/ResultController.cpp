#include "core/ResultController.h"

#include "core/Stage.h"

#include <algorithm>

namespace {

void takeBroadcasts(const Value& broadcasts)
{
    if (!broadcasts.truthy())
        return;
    stage().TV_list = broadcasts;
    for (const auto& [index, text] : broadcasts.entries())
        stage().TV_index = std::max(stage().TV_index, Value(index).toInt());
}

}

void ResultController::start(const Value& data)
{
    takeBroadcasts(data["show_tv"]);
}
