#include "engine/storage/LocalStore.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

TEST(LocalStore, keepsValuesAndSurvivesADamagedFile)
{
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "velmora-store-test";
    std::filesystem::remove_all(folder);
    changeSetting("storage", folder.string());

    EXPECT_TRUE(LocalStore("servers")["defaultServers"].isNull());
    EXPECT_TRUE(LocalStore("servers").set({{"defaultServers", 3}, {"list", Value::list({1, "two"})}}));
    EXPECT_TRUE(LocalStore("servers").remove("defaultServers"));
    EXPECT_TRUE(LocalStore("servers")["defaultServers"].isNull());
    EXPECT_EQ(LocalStore("servers")["list"][1].text(), "two");

    ASSERT_TRUE(writeFile(privatePath("nobackup/servers.json"), "{\"list\":[1,"));
    EXPECT_TRUE(LocalStore("servers")["list"].isNull());
    EXPECT_TRUE(LocalStore("servers").set({{"defaultServers", 4}}));
    EXPECT_EQ(LocalStore("servers")["defaultServers"].toInt(), 4);

    // Another program may have put a folder there.
    std::filesystem::create_directories(privatePath("nobackup/odd.json/deep"));
    EXPECT_TRUE(LocalStore("odd")["list"].isNull());
    EXPECT_FALSE(LocalStore("odd").set({{"list", 1}}));
    EXPECT_FALSE(fileExists(privatePath("nobackup/odd.json")));

    changeSetting("storage", "");
    std::filesystem::remove_all(folder);
}
