#include "engine/assets/AssetStore.h"
#include "engine/Worker.h"
#include "engine/assets/ImageFile.h"
#include "engine/storage/Files.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <random>

namespace {

const std::string AtlasText = R"(<TextureAtlas imagePath="any.png">
    <SubTexture name="walk_2" x="0" y="0" width="2" height="2"/>
    <SubTexture name="Walk_1" x="2" y="0" width="2" height="2"/>
    <SubTexture name="walk_10" x="2" y="2" width="1" height="1" frameX="-3" frameY="-1" frameWidth="8" frameHeight="6"/>
    <SubTexture name="outside" x="3" y="3" width="9" height="9"/>
</TextureAtlas>)";

class Store : public testing::Test {
protected:
    Store() { std::filesystem::create_directories(folder); }
    ~Store() override { std::filesystem::remove_all(folder); }

    std::string file(const std::string& name, const std::string& bytes)
    {
        writeFile(folder + name, bytes);
        return folder + name;
    }
    std::string picture(const std::string& name, int size = 4)
    {
        return file(name, writePng({size, size, std::vector<std::uint8_t>(4 * size * size, 128)}));
    }
    // Loads and returns how often the progress said 1.
    int load(const std::vector<std::string>& files)
    {
        int ends = 0;
        for (const auto& path : files)
            store->enqueue(path);
        store->loadQueue([&](double ratio) { ends += ratio == 1; });
        while (workerIsBusy())
            stepWorker();
        return ends;
    }

    const std::string folder
        = std::filesystem::temp_directory_path() / ("store" + std::to_string(std::random_device()())) / "";
    Ref<AssetStore> store = make<AssetStore>(0.5);
};

TEST_F(Store, PairsAPictureWithItsDescriptionInEitherOrder)
{
    const auto png = picture("set.png"), xml = file("set.xml", AtlasText);
    for (const auto& order : {std::pair(png, xml), std::pair(xml, png)}) {
        EXPECT_EQ(load({order.first}), 1);
        EXPECT_FALSE(store->hasAtlas("set"));
        EXPECT_EQ(load({order.second, folder + "missing.png"}), 1);
        ASSERT_TRUE(store->hasAtlas("set"));

        const auto frames = store->textures("walk_");
        ASSERT_EQ(frames.size(), 2u);
        EXPECT_EQ(frames[0]->name(), "walk_10"); // not numeric
        EXPECT_EQ(frames[0]->width(), 16); // pixels divided by the scale factor
        EXPECT_EQ(frames[0]->filled().x, 6);
        EXPECT_FALSE(store->texture("outside"));
        store->removeAtlas("set");
        EXPECT_FALSE(store->texture("walk_2"));
        EXPECT_TRUE(frames[1]->isReleased());
    }
    EXPECT_EQ(load({}), 1);
}

TEST_F(Store, LetsTheLatestAtlasWinAndTheEarlierOneReturn)
{
    load({picture("a.png"), file("a.xml", AtlasText)});
    const auto first = store->texture("walk_2");
    load({picture("b.png"), file("b.xml", AtlasText)});
    EXPECT_FALSE(store->texture("walk_2") == first);
    store->removeAtlas("b");
    EXPECT_TRUE(store->texture("walk_2") == first);
}

TEST_F(Store, PassesOverGarbledFiles)
{
    const std::string png = writePng({4, 4, std::vector<std::uint8_t>(64, 77)});
    std::mt19937 random(1);
    std::vector<std::string> files;
    for (int i = 0; i < 1000; ++i)
        for (const auto& [ending, whole] : {std::pair(".png", png), std::pair(".xml", AtlasText)}) {
            std::string damaged = whole.substr(0, random() % whole.size());
            if (i % 2 && !damaged.empty())
                (damaged = whole)[random() % whole.size()] = static_cast<char>(random());
            files.push_back(file(std::to_string(i) + ending, damaged));
        }
    EXPECT_EQ(load(files), 1);
}

TEST(Files, RefusesNamesThatLeadElsewhere)
{
    for (const char* name : {"", ".", "..", "a/b", "a\\b", "..a", "/etc"})
        EXPECT_FALSE(isSafeName(name)) << name;
    EXPECT_TRUE(isSafeName("map16.v2"));
}

} // namespace
