#include "engine/sound/Mixer.h"
#include "unit/LoopbackServer.h"
#include "unit/Silence.h"

#include <gtest/gtest.h>

TEST(Mixer, tellsOnceWhenASoundEndsByItself)
{
    std::string ended;
    const auto note = [&](const Ref<SoundChannel>& channel, char name) {
        ASSERT_TRUE(channel);
        channel->on("complete", [&ended, name] { ended += name; });
    };
    const Sound blip = soundOf(0.05);
    note(playSound(blip, 0, 0), 'a');
    const Ref<SoundChannel> stopped = playSound(blip, 9999);
    note(stopped, 'x');
    const Ref<SoundChannel> lastMusic = playMusic(soundOf(60), 9999);
    note(lastMusic, 'y');
    note(playMusic(blip, 1), 'm');
    EXPECT_TRUE(lastMusic->disposed());
    stopped->stop();

    ASSERT_TRUE(runUntil(stepMixer, [&] { return ended.size() == 2; }));
    EXPECT_TRUE(ended == "am" || ended == "ma") << ended;
    stopped->setVolume(1);
}

TEST(Mixer, hasNoChannelForWhatIsNoSound)
{
    const Sound damaged = std::make_shared<const std::string>("ID3 but nothing more");
    EXPECT_FALSE(playSound(nullptr));
    EXPECT_FALSE(playMusic(nullptr));
    EXPECT_FALSE(playSound(damaged));
    EXPECT_FALSE(playMusic(damaged));
}
