#include "engine/platform/Browser.h"

#include "engine/Trace.h"

#include <SDL.h>

bool openInBrowser(const std::string& address)
{
    const bool isPage = address.starts_with("http://") || address.starts_with("https://");
    if (isPage && SDL_OpenURL(address.c_str()) == 0)
        return true;
    trace("This page cannot be opened: " + address);
    return false;
}
