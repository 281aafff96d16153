#pragma once

#include "engine/Event.h"

#include <memory>
#include <string>

// A sound file in memory, compressed as it came.
using Sound = std::shared_ptr<const std::string>;

// One sound that plays. It plays on when nobody holds the channel, and sends "complete" after its
// last loop; a stopped one sends nothing. At volume 0 it plays on.
class SoundChannel : public EventDispatcher {
public:
    void stop() { dispose(); }
    virtual void setVolume(double volume) = 0; // 0 to 1

private:
    friend void stepMixer();
    virtual bool hasEnded() const = 0;
};

// Loop counts 0 and 1 both play the sound once. There is no channel for a sound that is missing or
// damaged. Without an audio device everything goes on in silence.
Ref<SoundChannel> playSound(const Sound& sound, int loops = 1, double volume = 1);
// For long sounds: decoded while they play, one at a time. The next one ends the last.
Ref<SoundChannel> playMusic(const Sound& sound, int loops = 1, double volume = 1);

void stepMixer(); // tells which sounds have ended; called once a step
void holdMixer(bool silent); // everything stands still, to go on from the same place
