#include "engine/net/Http.h"
#include "unit/LoopbackServer.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

namespace {

// A request that writes down in one line what it is told.
HttpRequest noted(std::string url, std::string& notes)
{
    return {
        .url = std::move(url),
        .onStatus = [&](int status) { notes += "status " + std::to_string(status) + "; "; },
        .onProgress
        = [&](double received,
              double total) { notes += std::to_string(int(received)) + "/" + std::to_string(int(total)) + "; "; },
        .onComplete = [&](const std::string& body) { notes += "body " + body; },
        .onError = [&](const std::string&) { notes += "error"; },
    };
}

bool runToTheEnd(LoopbackServer& server, std::string_view response)
{
    return runUntil(
        [&] {
            stepHttp();
            if (server.heard().find("\r\n\r\n") == std::string::npos)
                return;
            server.say(response);
            server.hangUp();
        },
        [] { return httpWaiting() == 0; });
}

}

TEST(Http, sendsTheBodyAsItWasAndNeverAnswersInsideTheCall)
{
    LoopbackServer server;
    std::string notes;
    HttpRequest request = noted(server.address() + "/index.php/init?cookie=a%20b", notes);
    request.body = std::string("{\"a\":\0}", 7);
    sendHttp(request);
    request.body->assign("something else");
    EXPECT_EQ(notes, "");
    EXPECT_EQ(httpWaiting(), 1);

    const auto hasBody = [&] { return server.heard().ends_with(std::string("\r\n\r\n{\"a\":\0}", 11)); };
    ASSERT_TRUE(runUntil(stepHttp, hasBody)) << server.heard();
    EXPECT_TRUE(server.heard().starts_with("POST /index.php/init?cookie=a%20b HTTP/1.1\r\n")) << server.heard();
    EXPECT_NE(server.heard().find("Content-Type: application/x-www-form-urlencoded\r\n"), std::string::npos);

    server.say("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\n");
    ASSERT_TRUE(runUntil(stepHttp, [&] { return !notes.empty(); }));
    EXPECT_EQ(notes, "status 200; ");
    server.say("ab");
    ASSERT_TRUE(runUntil(stepHttp, [&] { return notes.ends_with("/4; "); }));
    server.say("cd");
    ASSERT_TRUE(runUntil(stepHttp, [&] { return httpWaiting() == 0; }));
    EXPECT_EQ(notes, "status 200; 2/4; 4/4; body abcd");
}

TEST(Http, tellsGoodResponsesFromBadOnes)
{
    const struct {
        const char* response;
        const char* notes;
    } cases[] = {
        {"HTTP/1.1 200 OK\r\n\r\nabc", "status 200; 3/0; body abc"},
        {"HTTP/1.1 204 No Content\r\n\r\n", "status 204; body "},
        {"HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", "status 404; 4/4; error"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\ncut", "status 200; 3/9; error"},
        {"HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n", "status 302; error"},
        {"no HTTP at all", "error"},
        {"", "error"},
    };
    for (const auto& one : cases) {
        LoopbackServer server;
        std::string notes;
        sendHttp(noted(server.address(), notes));
        EXPECT_TRUE(runToTheEnd(server, one.response)) << one.response;
        EXPECT_EQ(notes, one.notes) << one.response;
    }
    for (const char* url : {"file:///etc/hostname", "http://127.0.0.1:1/", "", "nonsense://"}) {
        std::string notes;
        sendHttp(noted(url, notes));
        EXPECT_EQ(notes, "") << url;
        EXPECT_TRUE(runUntil(stepHttp, [] { return httpWaiting() == 0; })) << url;
        EXPECT_EQ(notes, "error") << url;
    }
}

// Commands share a connection. A reply lost there must not be asked for anew, and one that the server has
// closed meanwhile must not cost a command.
TEST(Http, sendsEachCommandOnceWhateverHappensToItsConnection)
{
    LoopbackServer server;
    std::string notes;
    HttpRequest command = noted(server.address(), notes);
    command.body = "buy";
    const auto arrives = [&](std::size_t before) {
        return runUntil(stepHttp, [&] { return server.heard().size() > before && server.heard().ends_with("buy"); });
    };
    const auto ends = [] { return runUntil(stepHttp, [] { return httpWaiting() == 0; }); };
    const char* const good = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";

    sendHttp(command);
    ASSERT_TRUE(arrives(0));
    server.say(good);
    ASSERT_TRUE(ends());

    sendHttp(command);
    ASSERT_TRUE(arrives(server.heard().size())) << "not on the kept connection";
    server.hangUp();
    ASSERT_TRUE(ends());
    EXPECT_TRUE(notes.ends_with("error")) << notes;
    EXPECT_EQ(server.heard(), "") << "sent again";
    server.hangUp(); // curl may have come back before it saw that it has nothing to send

    sendHttp(command);
    ASSERT_TRUE(arrives(0));
    server.say(good);
    ASSERT_TRUE(ends());
    server.hangUp();
    std::this_thread::sleep_for(
        std::chrono::milliseconds(1100)); // curl looks once a second whether a connection stands
    notes.clear();
    sendHttp(command);
    ASSERT_TRUE(arrives(0));
    server.say(good);
    ASSERT_TRUE(ends());
    EXPECT_EQ(notes, "status 200; body ");
}

TEST(Http, tellsNothingMoreOnceAbandoned)
{
    LoopbackServer server;
    std::string notes;
    HttpRequest request = noted(server.address(), notes);
    HttpId id = 0;
    request.onStatus = [&](int) {
        notes += "begun";
        abandonHttp(id);
    };
    id = sendHttp(request);
    EXPECT_TRUE(runToTheEnd(server, "HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nabc"));
    stepHttp();
    EXPECT_EQ(notes, "begun");
}

TEST(Http, knowsWhatOthersCanReadOnItsWay)
{
    const struct {
        const char* url;
        bool isReadable;
    } cases[] = {
        {"http://game.example:8001", true},
        {"game.example:8001/index.php/", true},
        {"http://127.0.0.1.game.example", true},
        {"http://192.168.0.7:8001", true},
        {"http://[2001:db8::1]:8001", true},
        {"https://game.example", false},
        {"HTTPS://game.example", false},
        {"http://127.0.0.1:8001", false},
        {"http://127.8.9.10", false},
        {"http://Localhost:8001", false},
        {"http://[::1]:8001", false},
        {"", false},
    };
    for (const auto& one : cases)
        EXPECT_EQ(isReadableOnItsWay(one.url), one.isReadable) << one.url;
}
