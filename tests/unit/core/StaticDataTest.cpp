#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/StaticInitController.h"
#include "core/StaticTables.h"
#include "engine/Worker.h"
#include "engine/data/Inflate.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "engine/platform/Settings.h"
#include "unit/LoopbackServer.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

TEST(StaticTables, TakeEachListInItsForm)
{
    fillStaticTables(*parseJson(R"({
        "barrier": [{"id": 1, "type": "act", "isHero": 1}, {"id": 2, "type": "", "isHero": 1},
                    {"id": 3, "type": "", "isHero": "", "isFate": 1}, {"id": 4, "type": 0, "isHero": "", "isFate": 0},
                    {"id": 5, "type": "", "isHero": ""}],
        "card": [{"id": 40001, "name": "old"}, {"id": "40001", "name": "new"}],
        "userlv": [{"lv": 7, "needExp": 70}],
        "shop": [{"id": 9, "cost": "12"}],
        "fate": [{"id": 3}, {"id": 1}],
        "notice": [{"id": 1, "notice": "Welcome"}], "unknown": [{"id": 1}]})"));

    EXPECT_EQ(DataModel::activePointList.keys(), std::vector<std::string>{"1"});
    EXPECT_EQ(DataModel::heroPointList.keys(), std::vector<std::string>{"2"});
    EXPECT_EQ(DataModel::fatebarrierList.keys(), std::vector<std::string>{"3"});
    EXPECT_EQ(DataModel::pointList.keys(), (std::vector<std::string>{"4", "5"}));
    EXPECT_EQ(DataModel::cardList[40001]["name"].text(), "new");
    EXPECT_EQ(DataModel::levelList[7]["needExp"].toInt(), 70);
    EXPECT_TRUE(DataModel::shopList[9].isRecord());
    EXPECT_EQ(DataModel::shopList["9"]["cost"].toInt(), 12);
    EXPECT_EQ(DataModel::fateList[0]["id"].toInt(), 3);
    EXPECT_EQ(DataModel::GMnews[0].text(), "Welcome");
    EXPECT_TRUE(DataModel::itemList[1]["name"].isNull());
}

TEST(DataModel, ChoosesTheDefaultHeroAndFillsUpWithPlaceholders)
{
    DataModel::roleCardList = *parseJson(R"({"1": {"card_id": 5, "place": -1, "level": 9},
        "2": {"card_id": 6, "place": 3, "level": 2}, "3": {"card_id": 7, "place": 0, "level": 2}})");
    EXPECT_EQ(DataModel::getRoleBattleCard()["card_id"].toInt(), 6);
    EXPECT_EQ(DataModel::getRoleCard().size(), 6u);
    EXPECT_EQ(DataModel::getRoleCard()[3]["card_id"].toInt(), -1);

    DataModel::roleSoulInfoList
        = *parseJson(R"({"1": {"fire": [{"id": 4, "atk": 3}], "earth": {"2": {"atk": "4.5"}}}})");
    EXPECT_EQ(toJson(DataModel::getCardSoulAttr("1")), R"({"atk":7})");
    EXPECT_TRUE(DataModel::getCardSoulAttr({}).empty());

    DataModel::reset();
    EXPECT_TRUE(DataModel::getRoleBattleCard().isNull());
}

// Several starts of the client, one after the other, with the files of one installation.
class StaticDataTest : public testing::Test {
protected:
    StaticDataTest()
    {
        std::filesystem::remove_all(folder);
        changeSetting("storage", folder.string());
        gameConfig().staticConfigPath = server.address() + "/";
    }
    ~StaticDataTest() override
    {
        changeSetting("storage", "");
        std::filesystem::remove_all(folder);
        gameConfig() = {};
    }

    // Starts with the version that the server announces, and tells how that went. The server has
    // `file` for those who ask.
    std::string start(const std::string& version, const std::string& file)
    {
        std::string notes;
        DataModel::basic = {};
        gameConfig().configVersion = version;
        auto controller = make<StaticInitController>();
        const Weak<StaticInitController> waiting = controller;
        // Callers keep the controller only in these functions.
        controller->load([&, controller] { notes += "loaded " + DataModel::setting("version").text(); },
            [&, controller](const std::string&) { notes += "failed"; });
        controller.reset();
        const auto step = [&] {
            stepWorker();
            stepHttp();
            if (server.heard().find("\r\n\r\n") == std::string::npos)
                return;
            notes += server.heard().substr(0, server.heard().find(" HTTP")) + ", ";
            server.say("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(file.size())
                + "\r\n\r\n" + file);
            server.hangUp();
        };
        runUntil(step, [&] { return notes.ends_with("failed") || notes.find("loaded") != notes.npos; });
        EXPECT_FALSE(waiting) << "it must not live on";
        return notes;
    }

    static std::string packed(const char* version)
    {
        return deflate("\xef\xbb\xbf{\"basic\": [{\"id\": \"version\", \"value\": \"" + std::string(version) + "\"}]}");
    }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "velmora-static-test";
    LoopbackServer server;
};

TEST_F(StaticDataTest, IsFetchedOncePerVersion)
{
    EXPECT_EQ(start("7", packed("1.0")), "GET /config.bin?v=7, loaded 1.0");
    EXPECT_EQ(start("7", packed("2.0")), "loaded 1.0");
    EXPECT_EQ(start("8", packed("2.0")), "GET /config.bin?v=8, loaded 2.0");
    EXPECT_EQ(start("8", packed("3.0")), "loaded 2.0");
    EXPECT_EQ(start("", packed("3.0")), "GET /config.bin?v=, loaded 3.0");
}

// The device is full: the next start must not take the old copy for the new version.
TEST_F(StaticDataTest, IsFetchedAgainWhenItCouldNotBeKept)
{
    start("7", packed("1.0"));
    std::filesystem::create_directories(folder / "nobackup/config.bin.new");
    EXPECT_EQ(start("8", packed("2.0")), "GET /config.bin?v=8, loaded 2.0");
    EXPECT_EQ(start("8", packed("2.0")), "GET /config.bin?v=8, loaded 2.0");
}

TEST_F(StaticDataTest, IsFetchedAgainWhenTheCopyIsDamaged)
{
    ASSERT_EQ(start("7", packed("1.0")), "GET /config.bin?v=7, loaded 1.0");
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().filename() == "config.bin")
            std::filesystem::resize_file(entry.path(), 20);
    EXPECT_EQ(start("7", packed("1.1")), "GET /config.bin?v=7, loaded 1.1");
    for (const std::string& bad : {std::string("<html>"), deflate("{\"basic\": []}"), packed("1.2").substr(0, 30)})
        EXPECT_EQ(start("8", bad), "GET /config.bin?v=8, failed");
    EXPECT_EQ(start("7", ""), "loaded 1.1");
}

// A few packed kilobytes can stand for more than a phone can hold.
TEST_F(StaticDataTest, IsRefusedWhenItUnpacksToFarMoreThanTheGameHas)
{
    const std::string game = R"({"basic": [{"id": "version", "value": "1.0"}]})";
    EXPECT_EQ(start("7", deflate(game + std::string(64u << 20, ' '))), "GET /config.bin?v=7, failed");
}

} // namespace
