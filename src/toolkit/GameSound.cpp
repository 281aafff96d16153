#include "toolkit/GameSound.h"

#include "core/DataModel.h"
#include "engine/storage/Files.h"
#include "engine/storage/LocalStore.h"

namespace {

constexpr const char* soundFolder = "assets/mp3";
constexpr const char* signInMusic = "openmusic";
constexpr const char* signInMusicFile = "assets/mp3/openmusic.mp3";
constexpr int endless = 9999;

constexpr int on = 1, off = 2; // as stored

void setVolume(const Ref<SoundChannel>& channel, double volume)
{
    if (channel)
        channel->setVolume(volume);
}

void stop(const Ref<SoundChannel>& channel)
{
    if (channel)
        channel->stop();
}

double battleVolume()
{
    const Value volume = DataModel::setting("volume");
    return volume.isNull() ? 1 : volume.toNumber();
}

}

GameSound& gameSound()
{
    // Never destroyed: the audio thread may outlive everything else.
    static const auto& sound = *new Ref<GameSound>(make<GameSound>());
    return *sound;
}

void GameSound::load(Ref<AssetStore> sounds, std::function<void()> then)
{
    _sounds = std::move(sounds);
    const Value stored = LocalStore("soundSetting")["num"];
    isPlaySound = !stored.truthy() || stored.toInt() == on;

    const auto loadAll = [this, then = std::move(then)] {
        for (const std::string& file : shippedFiles(soundFolder))
            _sounds->enqueue(shippedPath(file));
        _sounds->loadQueue([then](double ratio) {
            if (ratio == 1)
                then();
        });
    };
    _sounds->enqueue(shippedPath(signInMusicFile));
    _sounds->loadQueue([loadAll](double ratio) {
        if (ratio == 1)
            loadAll();
    });
}

void GameSound::playLoginBGM()
{
    allSoundStop();
    if (DataModel::isInReview())
        return;
    loop(_music, signInMusic, isPlaySound ? 1 : 0);
}

void GameSound::playBGM()
{
    allSoundStop();
    if (isPlaySound)
        loop(_music, DataModel::setting("bgm").text(), 1);
}

void GameSound::playFGM(const std::string& fs)
{
    allSoundStop();
    if (isPlaySound)
        loop(_fight, fs.empty() ? DataModel::setting("fight_bgm").text() : fs, battleVolume());
}

void GameSound::playFlip()
{
    playSetting("flipcard");
}

void GameSound::playMainClick()
{
    playSetting("main_button");
}

void GameSound::playButtonClick()
{
    playSetting("button_click");
}

void GameSound::playSkillSound(const std::string& soundName, int count)
{
    if (isPlaySound && _sounds)
        _skill = playSound(_sounds->sound(soundName), count);
}

void GameSound::stopSkillSound()
{
    stop(_skill);
}

void GameSound::allSoundStop()
{
    stop(_music);
    stop(_fight);
}

void GameSound::pauseMusic()
{
    setVolume(_music, 0);
    setVolume(_fight, 0);
}

void GameSound::resureMusic()
{
    const double volume = isPlaySound ? 1 : 0;
    setVolume(_music, volume);
    setVolume(_fight, volume * battleVolume());
}

void GameSound::setSoundPlay(bool value)
{
    isPlaySound = value;
    LocalStore("soundSetting").set({{"num", value ? on : off}});
    playBGM();
}

void GameSound::playSetting(const char* name)
{
    if (isPlaySound && _sounds)
        playSound(_sounds->sound(DataModel::setting(name).text()));
}

void GameSound::loop(Ref<SoundChannel>& channel, const std::string& soundName, double volume)
{
    channel = _sounds ? playMusic(_sounds->sound(soundName), endless, volume) : nullptr;
}
