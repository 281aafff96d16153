#include "app/Main.h"
#include "engine/platform/Settings.h"

#include <SDL.h>
#include <cstdio>

int main(int count, char** arguments)
{
    readSettings(count, arguments);
    const Value width = setting("width", "640"), height = setting("height", "960");
    const auto application = make<Application>(Application::Options{"Velmora", width.toInt(), height.toInt(), false});
    if (!application->error().empty()) {
        std::fprintf(stderr, "The game needs a display and OpenGL ES 2: %s\n", application->error().c_str());
        return 1;
    }
    const auto game = make<Main>(*application);
    const int result = application->run();
    game->dispose();
    application->dispose();
    return result;
}
