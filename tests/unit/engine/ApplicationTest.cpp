#include "engine/platform/Application.h"
#include "engine/display/Quad.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <utility>

namespace {

// The application is asked to handle an event of the system, and then to end.
void receive(Application& application, Uint32 type, SDL_WindowEventID what = SDL_WINDOWEVENT_NONE)
{
    SDL_Event event{};
    event.type = type;
    event.window.event = what;
    SDL_PushEvent(&event);
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
    application.run();
}

TEST(Application, DrawsAgainWhenTheScreenHasLostItsPicture)
{
    const std::pair<const char*, void (*)(Application&)> losses[] = {
        {"exposed", [](Application& application) { receive(application, SDL_WINDOWEVENT, SDL_WINDOWEVENT_EXPOSED); }},
        {"context lost", [](Application& application) { receive(application, SDL_RENDER_DEVICE_RESET); }},
        {"in the background",
            [](Application& application) {
                application.goToBackground();
                application.returnFromBackground();
            }},
        {"taken, but not shown", [](Application& application) { application.picture(); }},
    };
    for (const auto& [name, lose] : losses) {
        const auto application = make<Application>(Application::Options{"test", 64, 64, true});
        ASSERT_EQ(application->error(), "");
        application->addRoot(make<Quad>(10, 10));
        while (application->show()) { }

        lose(*application);
        EXPECT_TRUE(application->show()) << name;
        EXPECT_FALSE(application->show()) << name;
        application->dispose();
    }
}

// Then its listeners save what would get lost.
TEST(Application, IsLeftOnceAlsoWhenItEnds)
{
    const auto application = make<Application>(Application::Options{"test", 64, 64, true});
    ASSERT_EQ(application->error(), "");
    int left = 0;
    application->on("deactivate", [&left] { ++left; });
    application->goToBackground();
    application->returnFromBackground();
    EXPECT_EQ(left, 1);
    receive(*application, SDL_APP_WILLENTERBACKGROUND);
    EXPECT_EQ(left, 2) << "asleep already";
    application->returnFromBackground();
    application->run();
    EXPECT_EQ(left, 3);
    application->dispose();
}

}
