#include "toolkit/AssetURLLoader.h"

#include "engine/Worker.h"
#include "engine/net/Http.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"
#include "toolkit/GameAssetManager.h"
#include "unit/LoopbackServer.h"
#include "unit/core/QuietStage.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

constexpr const char* Tune = "ID3 la";

TEST(Downloads, AreStoredOnlyUnderSafeNames)
{
    const struct {
        const char* url;
        const char* path; // "": refused
        const char* asset;
        const char* version;
    } cases[] = {
        {"http://a/b/Shop.Big.PNG?v=7?8", "png/shop.big.png", "shop", "v=7?8"},
        {"http://a/shop.xml", "xml/shop.xml", "shop", "1"},
        {"http://a/readme", "readme/readme", "readme", "1"},
        {"http://a/shop.png?../../x", "png/shop.png", "shop", "../../x"},
        {"", "", "", ""},
        {"http://a/b/", "", "", ""},
        {"http://a/foo.", "", "", ""},
        {"http://a/..", "", "", ""},
        {"http://a/..\\foo.png", "", "", ""},
    };
    for (const auto& [url, path, asset, version] : cases) {
        const auto file = AssetURLLoader::fileAt(url);
        ASSERT_EQ(file.has_value(), *path != '\0') << url;
        if (!file)
            continue;
        EXPECT_EQ(file->path, privatePath(path));
        EXPECT_EQ(file->asset, asset);
        EXPECT_EQ(file->version, version);
    }
}

// Several starts of the client with the files of one installation.
class DownloadTest : public testing::Test {
protected:
    DownloadTest() { changeSetting("storage", folder); }
    ~DownloadTest() override
    {
        changeSetting("storage", "");
        std::filesystem::remove_all(folder);
    }

    // Starts with this list and answers which files the server was asked for.
    std::string start(const std::string& list)
    {
        GameAssetManager manager(1);
        std::string asked;
        bool isComplete = false;
        const auto loader = make<AssetURLLoader>([&] { isComplete = true; });
        loader->loadConfig(server.address() + "/list");
        const auto step = [&] {
            stepHttp();
            stepWorker();
            const std::string heard = server.heard();
            if (heard.find("\r\n\r\n") == heard.npos)
                return;
            const std::string path = heard.substr(4, heard.find(' ', 4) - 4);
            if (path != "/list")
                asked += path + ' ' + loader->loadPercent() + "; ";
            server.say(path == "/list" ? reply(list) : replies[path.substr(0, path.find('?'))]);
            server.hangUp();
        };
        EXPECT_TRUE(runUntil(step, [&] { return isComplete; }));
        hasTune = manager.soundManager().sound("tune") != nullptr;
        return asked;
    }
    static std::string reply(const std::string& body, const char* status = "200 OK", std::size_t missing = 0)
    {
        return std::string("HTTP/1.1 ") + status
            + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size() + missing) + "\r\n\r\n" + body;
    }
    std::string at(const std::string& file) const { return '"' + server.address() + file + '"'; }

    const std::string folder = std::filesystem::temp_directory_path() / "downloads";
    LoopbackServer server;
    QuietStage stage;
    std::map<std::string, std::string> replies;
    bool hasTune = false;
};

TEST_F(DownloadTest, StayOnTheDeviceUntilTheyChange)
{
    replies["/Tune.mp3"] = reply(Tune);
    const std::string list = '[' + at("/Tune.mp3?1") + ']';
    EXPECT_EQ(start(list), "/Tune.mp3?1 0%  1/1; ");
    EXPECT_EQ(start(list), "");
    EXPECT_TRUE(hasTune);
    EXPECT_EQ(start('[' + at("/Tune.mp3?0") + ']'), "/Tune.mp3?0 0%  1/1; ");
    removeFile(privatePath("mp3/tune.mp3"));
    EXPECT_EQ(start('[' + at("/Tune.mp3?0") + ']'), "/Tune.mp3?0 0%  1/1; ");
    writeFile(privatePath("mp3/tune.mp3"), ""); // a power cut
    EXPECT_EQ(start('[' + at("/Tune.mp3?0") + ']'), "/Tune.mp3?0 0%  1/1; ");
    EXPECT_EQ(readFile(privatePath("mp3/tune.mp3")), Tune);
    EXPECT_EQ(stage.notes, "");
}

TEST_F(DownloadTest, ThatFailArePassedOverAndTriedAtTheNextStart)
{
    replies["/gone.mp3"] = reply("<html>", "404 Not Found");
    replies["/cut.mp3"] = reply(Tune, "200 OK", 5);
    replies["/tune.mp3"] = reply(Tune);
    const std::string list
        = '[' + at("/gone.mp3") + ',' + at("/cut.mp3") + R"(,"file:///etc/passwd","",)" + at("/tune.mp3") + ']';
    EXPECT_EQ(start(list), "/gone.mp3 0%  1/5; /cut.mp3 0%  2/5; /tune.mp3 0%  5/5; ");
    EXPECT_EQ(stage.notes, "box 1 ; box 1 ; box 1 ; ");
    EXPECT_TRUE(hasTune);
    EXPECT_EQ(start(list), "/gone.mp3 0%  1/5; /cut.mp3 0%  2/5; ");
    EXPECT_EQ(start("no list"), "");
}

TEST_F(DownloadTest, AreKeptOnlyWhenTheGameCanReadThem)
{
    const std::string hotel = "<html><body>Room number?</body></html>", otherSound = "RIFF la";
    for (const auto& [file, body] : {std::pair("/tune.mp3", hotel), std::pair("/tune.mp3", otherSound),
             std::pair("/shop.png", hotel), std::pair("/shop.xml", hotel)}) {
        const std::string list = '[' + at(std::string(file) + "?2") + ']', asked = std::string(file) + "?2 0%  1/1; ";
        replies[file] = reply(body);
        EXPECT_EQ(start(list), asked);
        EXPECT_EQ(start(list), asked);
    }
    EXPECT_FALSE(hasTune);
    replies["/shop.xml"] = reply("<TextureAtlas/>");
    const std::string list = '[' + at("/shop.xml?2") + ']';
    EXPECT_EQ(start(list), "/shop.xml?2 0%  1/1; ");
    EXPECT_EQ(start(list), "");
}

} // namespace
