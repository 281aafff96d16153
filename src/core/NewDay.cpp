#include "core/NewDay.h"

#include <vector>

namespace {

std::vector<std::function<void()>>& allToBegin()
{
    static std::vector<std::function<void()>> all;
    return all;
}

}

void atNewDay(std::function<void()> beginAnew)
{
    allToBegin().push_back(std::move(beginAnew));
}

void beginDay()
{
    for (const auto& beginAnew : allToBegin())
        beginAnew();
}
