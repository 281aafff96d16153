#include "engine/platform/WebPage.h"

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
        {repeated(20000, "<div></b>"), false},
        {repeated(600'000, " "), false},
    };
    for (const auto& [page, canLayOut] : cases)
        EXPECT_EQ(WebPage::canLayOut(page), canLayOut) << page.substr(0, 60);
}
