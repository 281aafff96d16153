#include "toolkit/GameSound.h"

#include "core/DataModel.h"
#include "engine/Worker.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"
#include "unit/LoopbackServer.h"
#include "unit/Silence.h"

#include <gtest/gtest.h>

#include <SDL_mixer.h>
#include <filesystem>

namespace {

Value settings(std::initializer_list<Value::Entry> values)
{
    Value rows = Value::object();
    for (const auto& [name, value] : values)
        rows.set(name, Value::object({{"value", value}}));
    return rows;
}

class GameSoundTest : public testing::Test {
protected:
    GameSoundTest()
    {
        std::filesystem::remove_all(folder);
        changeSetting("pack", folder.string());
        changeSetting("storage", folder.string());
        writeFile(shippedPath("assets/mp3/openmusic.mp3"), *soundOf(60));
        writeFile(shippedPath("assets/mp3/main.wav"), *soundOf(60));
        writeFile(shippedPath("assets/mp3/fight.wav"), *soundOf(60));
        writeFile(shippedPath("assets/index.txt"), "mp3/openmusic.mp3\nmp3/main.wav\nmp3/fight.wav\n");
        DataModel::basic = settings({{"bgm", "main"}, {"fight_bgm", "fight"}, {"volume", 0.5}});
    }
    ~GameSoundTest() override
    {
        DataModel::basic = {};
        changeSetting("pack", "");
        changeSetting("storage", "");
        std::filesystem::remove_all(folder);
    }

    // As after a start of the application.
    Ref<GameSound> loaded()
    {
        const Ref<GameSound> sound = make<GameSound>();
        bool isLoaded = false;
        sound->load(make<AssetStore>(), [&] { isLoaded = true; });
        EXPECT_TRUE(runUntil(stepWorker, [&] { return isLoaded; }));
        return sound;
    }
    // Of the music that plays; -1 when none does.
    static double heard() { return Mix_PlayingMusic() ? Mix_VolumeMusic(-1) / double(MIX_MAX_VOLUME) : -1; }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "velmora-sound-test";
};

}

TEST_F(GameSoundTest, playsMusicAsThePlayerChose)
{
    Ref<GameSound> sound = loaded();
    sound->playLoginBGM();
    EXPECT_EQ(heard(), 1);
    sound->playFGM("no such sound");
    EXPECT_EQ(heard(), -1);
    sound->playFGM();
    EXPECT_EQ(heard(), 0.5);
    sound->pauseMusic();
    EXPECT_EQ(heard(), 0);
    sound->resureMusic();
    EXPECT_EQ(heard(), 0.5);
    sound->setSoundPlay(false);
    EXPECT_EQ(heard(), -1);

    sound = loaded();
    sound->playBGM();
    EXPECT_EQ(heard(), -1);
    sound->playFGM();
    EXPECT_EQ(heard(), -1);
    sound->playSkillSound("fight");
    EXPECT_EQ(Mix_Playing(-1), 0);
    sound->playLoginBGM();
    EXPECT_EQ(heard(), 0);
    sound->setSoundPlay(true);
    EXPECT_EQ(heard(), 1);
    DataModel::basic = settings({{"isInCheck", 1}});
    sound->playLoginBGM();
    EXPECT_EQ(heard(), -1);
}
