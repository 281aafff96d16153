#pragma once

#include "engine/assets/AssetStore.h"
#include "engine/sound/Mixer.h"

#include <functional>
#include <string>

// The game's music and sounds. There is one music at a time; the server's settings say which file
// plays where. The player may switch everything off, and the choice is kept.
class GameSound : public Object {
public:
    bool isPlaySound = true;

    // Loads every shipped sound, the sign-in music first, and calls `then` when all are there. Before
    // a sound is there, playing it does nothing.
    void load(Ref<AssetStore> sounds, std::function<void()> then);

    void playLoginBGM(); // the sign-in screen
    void playBGM(); // the main screen
    void playFGM(const std::string& fs = ""); // a battle; it may name its own music

    void playFlip();
    void playMainClick();
    void playButtonClick();
    void playSkillSound(const std::string& soundName, int count = 0);
    void stopSkillSound(); // the last one; earlier ones play to their end

    void allSoundStop(); // only music
    void pauseMusic(); // it goes on unheard
    void resureMusic();
    void setSoundPlay(bool value);

private:
    void playSetting(const char* name);
    void loop(Ref<SoundChannel>& channel, const std::string& soundName, double volume);

    Ref<AssetStore> _sounds;
    Ref<SoundChannel> _music, _fight, _skill;
};

GameSound& gameSound();
