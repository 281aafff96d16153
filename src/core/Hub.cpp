#include "core/Hub.h"

#include "core/Stage.h"

#include <algorithm>
#include <utility>

Hub& hub()
{
    static Hub theHub;
    return theHub;
}

void Hub::open(std::string_view entryPoint, const Value& value) const
{
    if (_screen)
        _screen->open(entryPoint, value);
}

void Hub::dataChanged(std::string_view what)
{
    std::erase(_changes, what);
    if (_screen)
        _screen->dataChanged(what);
}

void Hub::noteChange(std::string_view what)
{
    if (std::ranges::find(_changes, what) == _changes.end())
        _changes.emplace_back(what);
}

void Hub::tellChanges()
{
    for (const std::string& what : std::exchange(_changes, {}))
        dataChanged(what);
}

void Hub::refreshTopBar() const
{
    if (_screen)
        _screen->refreshTopBar();
}

void Hub::passGuideStep(int step, int next) const
{
    if (stage().isInGuide && stage().guideStep == step)
        while (step < next)
            addGameMask(++step);
}

void Hub::addGameMask(int step) const
{
    if (_screen)
        _screen->addGameMask(step);
}
