#include "toolkit/RareHandler.h"

#include "core/DataModel.h"
#include "engine/data/Json.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

TEST(RareHandler, NamesTheRarityOfAForm)
{
    DataModel::cardList = parseJson(R"({
        "1": {"evoCardskin": [1, 2, 3], "breakCardskin": [1, 4], "heroRank": 2},
        "2": {"evoCardskin": [2, 3], "heroRank": 5, "starMark": {"star": 1, "mark": 2}},
        "3": {"heroRank": "", "starMark": []},
        "4": {"heroRank": 6}})")
                              .value();
    const struct {
        int card, evolution, breakthrough;
        const char *portrait, *icon, *border;
    } cases[] = {
        {1, 0, 0, "2", "2", "2"},
        {1, 1, 0, "5_mark_2", "5_mark_2", "5"},
        {1, 1, 1, "6", "6", "6"},
        {2, 0, 1, "5_mark_2", "5_mark_2", "5"}, // cannot break through
        {1, 2, 0, "fg", "", ""},
        {-1, 0, 0, "fg", "", ""},
    };
    for (const auto& [card, evolution, breakthrough, portrait, icon, border] : cases) {
        EXPECT_EQ(RareHandler::getCardItemRareSmall(card, evolution, breakthrough), portrait);
        EXPECT_EQ(RareHandler::getCardItemRareBig(card, evolution, breakthrough), icon);
        EXPECT_EQ(RareHandler::getCardFrameRare(card, evolution, breakthrough), border);
    }
    EXPECT_EQ(RareHandler::getCardGrowMark(1, 1).mark, 2);
    EXPECT_EQ(RareHandler::getCardGrowMark(1, 2).mark, 0);
    DataModel::cardList = {};
}

TEST(RareHandler, MasksBannedWords)
{
    const auto folder = std::filesystem::temp_directory_path() / "velmora-words";
    changeSetting("pack", folder.string());
    writeFile(shippedPath("assets/words/banned.txt"), "\ufeffabc\n*\n傻瓜\r\nd e\nx\n");
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"say a b cy", "say a b cy"}, // the first a is not that of the word
        {"so b cy abc", "so b cy **"},
        {"_a b cy_abc", "_**y_**"},
        {"abcabc", "****"},
        {"Abc", "Abc"},
        {"你傻 瓜!傻瓜", "你**!**"},
        {"d e", "**"},
        {"xx", "****"},
    };
    for (const auto& [typed, masked] : cases)
        EXPECT_EQ(RareHandler::checkInputText(typed), masked);
    changeSetting("pack", "");
    std::filesystem::remove_all(folder);
}

} // namespace
