#include "engine/display/Quad.h"
#include "engine/platform/Application.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace {

// The application is asked to handle an event of the system, and then to end.
void receive(Application& application, SDL_WindowEventID what)
{
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = what;
    SDL_PushEvent(&event);
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
    application.run();
}

TEST(Application, DrawsAgainWhenTheScreenHasLostItsPicture)
{
    const auto application = make<Application>(Application::Options{"test", 64, 64, true});
    ASSERT_EQ(application->error(), "");
    application->addRoot(make<Quad>(10, 10));
    while (application->show()) { }

    receive(*application, SDL_WINDOWEVENT_EXPOSED);
    EXPECT_TRUE(application->show());
    EXPECT_FALSE(application->show());

    application->goToBackground();
    application->returnFromBackground();
    EXPECT_TRUE(application->show());
    EXPECT_FALSE(application->show());
    application->dispose();
}

}
