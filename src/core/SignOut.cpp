#include "core/SignOut.h"

#include <vector>

namespace {

std::vector<std::function<void()>>& allToEmpty()
{
    static std::vector<std::function<void()>> all;
    return all;
}

}

void atSignOut(std::function<void()> empty)
{
    allToEmpty().push_back(std::move(empty));
}

void emptyForNextPlayer()
{
    for (const auto& empty : allToEmpty())
        empty();
}
