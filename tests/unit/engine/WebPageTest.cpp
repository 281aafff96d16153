#include "engine/platform/WebPage.h"

#include "engine/net/Http.h"
#include "unit/LoopbackServer.h"

#include <gtest/gtest.h>

TEST(WebPage, RefusesWhatWouldKeepTheLayoutBusy)
{
    const auto repeated = [](int times, const std::string& text) {
        std::string all;
        for (int i = 0; i < times; ++i)
            all += text;
        return all;
    };
    const std::string table = "<table class=a><tr><td>", tableEnd = "</td></tr></TABLE>";
    const struct {
        std::string page;
        bool canLayOut;
    } cases[] = {
        {"", true},
        {"Server news < 5 > 3 </b></b><!-- <table> -->", true},
        {repeated(300, "<p>One<br>two<li><img src=x><div>three</div>"), true},
        {repeated(300, table + tableEnd), true},
        {repeated(5, table) + repeated(5, tableEnd), true},
        {repeated(1000, "<div><!--</div>-->"), false},
        {repeated(20000, "<div>"), false},
        {repeated(200, "<b>") + repeated(100'000, "x "), false},
        {repeated(20000, "<div></b>"), false},
        {repeated(600'000, " "), false},
    };
    for (const auto& [page, canLayOut] : cases)
        EXPECT_EQ(WebPage::canLayOut(page), canLayOut) << page.substr(0, 60);
}

// The style sheet imports itself, and the rule can be read in more ways than anybody could try.
TEST(WebPage, OutlivesStylesThatNeverEnd)
{
    std::string page = "<link rel=stylesheet href=self.css><style>i~p~p~p~p~p~p~p~p~p~p { color: red }</style>";
    for (int i = 0; i < 200; ++i)
        page += "<p>News";
    LoopbackServer server;
    std::string asked;
    const auto step = [&] {
        stepHttp();
        const std::string heard = server.heard();
        if (heard.find("\r\n\r\n") == heard.npos)
            return;
        const std::string path = heard.substr(4, heard.find(' ', 4) - 4);
        const std::string body = path == "/" ? page : "@import url(self.css); p { color: blue }";
        asked += path + ' ';
        server.say("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n"
            + body);
        server.hangUp();
    };
    const auto news = make<WebPage>(600, 800, 1);
    news->load(server.address() + "/");
    EXPECT_TRUE(runUntil(step, [&] { return asked == "/ /self.css "; }));
    for (int i = 0; i < 20; ++i) {
        step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}
