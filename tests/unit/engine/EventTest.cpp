#include "engine/Event.h"

#include <gtest/gtest.h>

TEST(Event, runsListenersInOrderWhileTheyComeAndGo)
{
    const Ref<EventDispatcher> source = make<EventDispatcher>();
    std::string heard;
    EventDispatcher::ListenerId third = 0;
    source->once("go", [&] { heard += 'a'; });
    source->on("go", [&] {
        heard += 'b';
        source->off(third);
        source->on("go", [&] { heard += 'd'; });
    });
    third = source->on("go", [&] { heard += 'c'; });
    source->on("stop", [&] { heard += 'x'; });
    source->send("go");
    EXPECT_EQ(heard, "ab");
    source->send("go");
    EXPECT_EQ(heard, "abbd");
    source->off("go");
    source->send("go");
    EXPECT_EQ(heard, "abbd");
    EXPECT_TRUE(source->hasListener("stop"));
}

TEST(Event, fallsSilentWhenAListenerDisposesTheSender)
{
    Ref<EventDispatcher> source = make<EventDispatcher>();
    int heard = 0;
    source->on("go", [&] {
        ++heard;
        source->dispose();
        source.reset();
    });
    source->on("go", [&] { ++heard; });
    source->send("go");
    EXPECT_EQ(heard, 1);
}
