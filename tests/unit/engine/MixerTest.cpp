#include "engine/sound/Mixer.h"
#include "unit/LoopbackServer.h"

#include <gtest/gtest.h>

#include <cstdint>
#include <cstdlib>

namespace {

// A WAV file of silence: 8-bit, one channel.
Sound silence(double seconds)
{
    constexpr std::uint32_t samplesASecond = 8000;
    const auto size = static_cast<std::uint32_t>(seconds * samplesASecond);
    std::string bytes;
    const auto number = [&](std::uint32_t value, int length) {
        for (int i = 0; i < length; ++i)
            bytes += static_cast<char>(value >> 8 * i);
    };
    bytes += "RIFF";
    number(36 + size, 4);
    bytes += "WAVEfmt ";
    number(16, 4);
    number(1, 2);
    number(1, 2);
    number(samplesASecond, 4);
    number(samplesASecond, 4);
    number(1, 2);
    number(8, 2);
    bytes += "data";
    number(size, 4);
    return std::make_shared<const std::string>(bytes + std::string(size, '\x80'));
}

}

TEST(Mixer, tellsOnceWhenASoundEndsByItself)
{
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    std::string ended;
    const auto note = [&](const Ref<SoundChannel>& channel, char name) {
        ASSERT_TRUE(channel);
        channel->on("complete", [&ended, name] { ended += name; });
    };
    const Sound blip = silence(0.05);
    note(playSound(blip, 0, 0), 'a');
    const Ref<SoundChannel> stopped = playSound(blip, 9999);
    note(stopped, 'x');
    const Ref<SoundChannel> lastMusic = playMusic(silence(60), 9999);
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
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    const Sound damaged = std::make_shared<const std::string>("ID3 but nothing more");
    EXPECT_FALSE(playSound(nullptr));
    EXPECT_FALSE(playMusic(nullptr));
    EXPECT_FALSE(playSound(damaged));
    EXPECT_FALSE(playMusic(damaged));
}
