#include "core/Hub.h"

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

void Hub::dataChanged(std::string_view what) const
{
    if (_screen)
        _screen->dataChanged(what);
}

void Hub::refreshTopBar() const
{
    if (_screen)
        _screen->refreshTopBar();
}

void Hub::addGameMask(int step) const
{
    if (_screen)
        _screen->addGameMask(step);
}
