#pragma once

#include "engine/sound/Mixer.h"

#include <cstdint>
#include <cstdlib>

// A silent WAV file: 8 bits, one channel.
inline Sound soundOf(double seconds)
{
    setenv("SDL_AUDIODRIVER", "dummy", 0); // tests are not heard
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
