#include "toolkit/GameAssetManager.h"

#include "engine/Worker.h"
#include "engine/assets/ImageFile.h"
#include "engine/display/Image.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"
#include "toolkit/DelayLoader.h"
#include "unit/core/QuietStage.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <random>

namespace {

constexpr int Shipped = 8, Downloaded = 16; // sizes of pictures

class Assets : public testing::Test {
protected:
    Assets()
    {
        changeSetting("pack", folder + "pack");
        changeSetting("storage", folder + "storage");
        for (const char* set : {"shop", "unknown", "card_top_-1", "card_top_40001"})
            write(shippedPath("assets/atf/"), shippedPath("assets/xml/"), set, Shipped);
        for (const char* set : {"unknown", "card_top_-1"})
            manager->enqueuePng(set);
        manager->loadQueue();
        finish();
    }
    ~Assets() override
    {
        finish();
        std::filesystem::remove_all(folder);
        changeSetting("pack", "");
        changeSetting("storage", "");
    }

    void write(const std::string& pictures, const std::string& descriptions, const std::string& set, int size)
    {
        std::filesystem::create_directories(pictures);
        std::filesystem::create_directories(descriptions);
        const std::string side = std::to_string(size);
        writeFile(pictures + set + ".png", writePng({size, size, std::vector<std::uint8_t>(4 * size * size, 99)}));
        writeFile(descriptions + set + ".xml",
            "<TextureAtlas><SubTexture name='" + set + "' width='" + side + "' height='" + side + "'/></TextureAtlas>");
    }
    static void finish()
    {
        while (workerIsBusy())
            stepWorker();
    }

    const std::string folder
        = std::filesystem::temp_directory_path() / ("assets" + std::to_string(std::random_device()())) / "";
    QuietStage stage;
    std::unique_ptr<GameAssetManager> manager = std::make_unique<GameAssetManager>(1);
};

TEST_F(Assets, StayWhileSomebodyHoldsThem)
{
    const std::size_t before = TextureSheet::bytesInUse();
    int calls = 0;
    AssetHold first = manager->hold({"shop"}, [&] { calls += GameAssetManager::checkTexture("shop"); });
    AssetHold second = manager->hold({"shop"}, [&] { calls += GameAssetManager::checkTexture("shop"); });
    EXPECT_EQ(calls, 0);
    finish();
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(stage.notes, "spinner; no spinner; ");

    AssetHold third = manager->hold({"shop"}, [&] { ++calls; });
    EXPECT_EQ(calls, 2); // on a later step, also now
    finish();
    EXPECT_EQ(calls, 3);

    first.release();
    second.release();
    EXPECT_TRUE(GameAssetManager::checkTexture("shop"));
    third.release();
    EXPECT_FALSE(GameAssetManager::checkTexture("shop"));
    EXPECT_EQ(TextureSheet::bytesInUse(), before);

    manager->hold({"shop"}).release(); // before it has come
    finish();
    EXPECT_FALSE(GameAssetManager::checkTexture("shop"));
}

TEST_F(Assets, ReplaceShippedPicturesByDownloadedOnesEachTime)
{
    write(privatePath("png/"), privatePath("xml/"), "shop", Downloaded);
    manager->addDownload(privatePath("png/shop.png"), "shop");
    manager->addDownload(privatePath("xml/shop.xml"), "shop");
    for (int visit = 0; visit < 2; ++visit) {
        const AssetHold hold = manager->hold({"shop"});
        finish();
        EXPECT_EQ(GameAssetManager::getTexture("shop")->width(), Downloaded);
    }
}

TEST_F(Assets, ComeFirstForTheScreenThatWasOpenedLast)
{
    const auto open = [this](const char* set, const char* screen) {
        make<DelayLoader>(std::vector<std::string>{set}, [this, screen] { stage.notes += screen; })->commit();
    };
    open("shop", "first; ");
    open("shop", "second; ");
    open("card_top_40001", "third; ");
    EXPECT_EQ(stage.notes, "spinner; ");
    finish();
    EXPECT_EQ(stage.notes, "spinner; no spinner; first; spinner; no spinner; third; spinner; no spinner; second; ");
    stage.notes.clear();
    open("shop", "there; ");
    EXPECT_EQ(stage.notes, "spinner; no spinner; there; ");

    for (int screens = 3; screens > 0; --screens) {
        EXPECT_TRUE(GameAssetManager::checkTexture("shop"));
        manager->removeTextureAtlas("shop");
    }
    EXPECT_FALSE(GameAssetManager::checkTexture("shop"));
}

TEST_F(Assets, BringAHeroToThoseWhoShowHisStandIn)
{
    const auto first = GameAssetManager::getIMG("card_top_40001"), second = GameAssetManager::getIMG("card_top_40001");
    const auto missing = GameAssetManager::getIMG("card_top_49999");
    EXPECT_EQ(first->texture()->name(), "card_top_-1");
    finish();
    EXPECT_EQ(first->texture()->name(), "card_top_40001");
    EXPECT_TRUE(first->texture() == second->texture());
    EXPECT_FALSE(first->texture()->isReleased());
    EXPECT_EQ(missing->texture()->name(), "card_top_-1");
    EXPECT_EQ(GameAssetManager::getIMG("nowhere")->texture()->name(), "unknown");
}

} // namespace
