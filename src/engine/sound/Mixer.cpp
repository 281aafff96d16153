#include "engine/sound/Mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <cmath>
#include <vector>

namespace {

constexpr int samplesASecond = 44100;
constexpr int samplesAtOnce = 1024; // 23 ms between a tap and its sound
constexpr int mostSoundsAtOnce = 32;

bool openDevice()
{
    SDL_SetHint(SDL_HINT_AUDIO_CATEGORY, "ambient"); // other applications' music goes on
    return Mix_OpenAudio(samplesASecond, MIX_DEFAULT_FORMAT, 2, samplesAtOnce) == 0;
}

bool openSilence()
{
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    return openDevice();
}

bool isReady()
{
    static const bool ready = (openDevice() || openSilence()) && Mix_AllocateChannels(mostSoundsAtOnce) > 0;
    return ready;
}

int mixerVolume(double volume)
{
    return static_cast<int>(std::lround(std::clamp(volume, 0.0, 1.0) * MIX_MAX_VOLUME));
}

SDL_RWops* open(const Sound& sound)
{
    return SDL_RWFromConstMem(sound->data(), static_cast<int>(sound->size()));
}

// Decoded whole before it plays.
class ShortSound : public SoundChannel {
public:
    explicit ShortSound(Mix_Chunk* samples) : _samples(samples) { }

    bool play(int loops)
    {
        _place = Mix_PlayChannel(-1, _samples, std::max(0, loops - 1));
        return _place >= 0;
    }
    void setVolume(double volume) override
    {
        if (!disposed())
            Mix_VolumeChunk(_samples, mixerVolume(volume));
    }

protected:
    void disposing() override
    {
        Mix_FreeChunk(_samples); // stops it too
        SoundChannel::disposing();
    }

private:
    // Another sound may have got the place since.
    bool hasEnded() const override { return Mix_GetChunk(_place) != _samples || !Mix_Playing(_place); }

    Mix_Chunk* _samples;
    int _place = -1;
};

class Music : public SoundChannel {
public:
    Music(Mix_Music* music, Sound sound) : _music(music), _sound(std::move(sound)) { }

    bool play(int loops) { return Mix_PlayMusic(_music, std::max(1, loops)) == 0; }
    void setVolume(double volume) override
    {
        if (!disposed())
            Mix_VolumeMusic(mixerVolume(volume));
    }

protected:
    void disposing() override
    {
        Mix_FreeMusic(_music);
        SoundChannel::disposing();
    }

private:
    bool hasEnded() const override { return !Mix_PlayingMusic(); }

    Mix_Music* _music;
    Sound _sound; // read until the end
};

// Never destroyed: the audio thread may outlive everything else.
std::vector<Ref<SoundChannel>>& playing()
{
    static auto& all = *new std::vector<Ref<SoundChannel>>;
    return all;
}

template <class Channel>
Ref<SoundChannel> start(const Ref<Channel>& channel, int loops, double volume)
{
    channel->setVolume(volume);
    if (!channel->play(loops))
        return {};
    playing().push_back(channel);
    return channel;
}

}

Ref<SoundChannel> playSound(const Sound& sound, int loops, double volume)
{
    Mix_Chunk* samples = sound && isReady() ? Mix_LoadWAV_RW(open(sound), 1) : nullptr;
    return samples ? start(make<ShortSound>(samples), loops, volume) : nullptr;
}

Ref<SoundChannel> playMusic(const Sound& sound, int loops, double volume)
{
    static Weak<Music> last;
    if (const Ref<Music> ended = last.get())
        ended->stop();
    Mix_Music* opened = sound && isReady() ? Mix_LoadMUS_RW(open(sound), 1) : nullptr;
    if (!opened)
        return {};
    const Ref<Music> music = make<Music>(opened, sound);
    last = music;
    return start(music, loops, volume);
}

void stepMixer()
{
    const auto snapshot = playing();
    for (const Ref<SoundChannel>& channel : snapshot) {
        if (channel->disposed() || !channel->hasEnded())
            continue;
        channel->send("complete");
        channel->dispose();
    }
    std::erase_if(playing(), [](const Ref<SoundChannel>& channel) { return channel->disposed(); });
}

void holdMixer(bool silent)
{
    if (!isReady())
        return;
    if (silent) {
        Mix_Pause(-1);
        Mix_PauseMusic();
    } else {
        Mix_Resume(-1);
        Mix_ResumeMusic();
    }
}
