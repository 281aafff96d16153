#include "toolkit/RareHandler.h"

#include "core/CardForms.h"
#include "core/TextTransformUtils.h"
#include "engine/Trace.h"
#include "engine/display/Image.h"
#include "engine/storage/Files.h"
#include "engine/text/Utf8.h"
#include "toolkit/DigitRow.h"
#include "toolkit/GameAssetManager.h"

#include <algorithm>
#include <span>
#include <sstream>

namespace {

constexpr const char* PlainFrame = "fg";
constexpr const char* BannedWords = "assets/words/banned.txt"; // one a line

std::string withMark(const Value& form, const char* rankColumn, const char* withoutRank = "")
{
    const std::string rank = form[rankColumn].text();
    const int mark = form["starMark"]["mark"].toInt();
    return (rank.empty() ? withoutRank : rank) + (mark != 0 ? "_mark_" + std::to_string(mark) : "");
}

struct AttributeName {
    std::string_view key;
    int text;
};

constexpr AttributeName attributeNames[] = {
    {"atk", 17000},
    {"skill_atk", 17001},
    {"skill_def", 17002},
    {"def", 17003},
    {"hp", 17004},
    {"magic_atk", 17005},
    {"magic_def", 17006},
    {"mp_recover", 17007},
    {"hit_value", 17008},
    {"avoid_value", 17009},
    {"crit_value", 17010},
    {"tenacity", 17101},
};

constexpr AttributeName baseNames[] = {
    {"ninja", 17011},
    {"body", 17012},
    {"magic", 17013},
    {"intel", 17014},
    {"energy", 17015},
    {"nn", 17016},
    {"hp", 17017},
};

std::string nameIn(std::span<const AttributeName> names, std::string_view key)
{
    const auto found = std::ranges::find(names, key, &AttributeName::key);
    return found == names.end() ? "" : getText(found->text) + ":";
}

// How a word stands in a text, maybe with blanks between its letters; empty when it is not there. With blanks, only the
// first places of its first and of its last letter count: else it would be found across the ends of harmless words.
std::u32string spelledOut(const std::u32string& text, const std::u32string& word)
{
    if (text.find(word) != text.npos)
        return word;
    const auto first = text.find(word.front());
    const auto last = text.find(word.back());
    if (first == text.npos || last == text.npos || first > last)
        return {};
    const std::u32string found = text.substr(first, last - first + 1);
    std::u32string letters = found;
    std::erase(letters, U' ');
    return letters == word ? found : U"";
}

void replaceAll(std::u32string& text, const std::u32string& what, std::u32string_view by)
{
    for (auto at = text.find(what); at != text.npos; at = text.find(what, at + by.size()))
        text.replace(at, what.size(), by);
}

} // namespace

std::string RareHandler::getCardItemRareSmall(const Value& card_id, int evo_level, int break_level)
{
    return withMark(formRow(card_id, evo_level, break_level), "heroRank", PlainFrame);
}

std::string RareHandler::getCardItemRareBig(const Value& card_id, int evo_level, int break_level)
{
    return withMark(formRow(card_id, evo_level, break_level), "heroRank");
}

std::string RareHandler::getSummonItemRareSmall(const Value& summon_id, int summon_evo_level)
{
    return withMark(summonFormRow(summon_id, summon_evo_level), "summonRank", PlainFrame);
}

std::string RareHandler::getSummonItemRareBig(const Value& summon_id, int summon_evo_level)
{
    return withMark(summonFormRow(summon_id, summon_evo_level), "summonRank");
}

std::string RareHandler::getCardFrameRare(const Value& card_id, int evo_level, int break_level)
{
    return formRow(card_id, evo_level, break_level)["heroRank"].text();
}

std::string RareHandler::getsummonFrameRare(const Value& summon_id, int summon_evo_level)
{
    return summonFormRow(summon_id, summon_evo_level)["summonRank"].text();
}

RareHandler::GrowMark RareHandler::getCardGrowMark(const Value& card_id, int evo_level)
{
    const Value mark = formRow(card_id, evo_level)["starMark"];
    return {mark["star"].toInt(), mark["mark"].toInt()};
}

std::string RareHandler::getAtuName(std::string_view atu)
{
    return nameIn(attributeNames, atu);
}

std::string RareHandler::getBaseAtuName(std::string_view atu)
{
    return nameIn(baseNames, atu);
}

Ref<Container> RareHandler::NumText(int value, const std::string& color, bool hasX)
{
    auto row = make<Container>();
    if (hasX) {
        auto times = GameAssetManager::getIMG(color + "_num_x", false, false);
        times->setX(-times->width());
        row->addChild(times);
    }
    digitRow(*row, color + "_num_", value);
    rePivot(*row);
    return row;
}

Ref<Container> RareHandler::NumText_Max(int value, int maxValue, const std::string& color)
{
    auto row = make<Container>();
    auto slash = GameAssetManager::getIMG(color + "_num_g", false, false);
    slash->setX(digitRow(*row, color + "_num_", value));
    row->addChild(slash);
    digitRow(*row, color + "_num_", maxValue, slash->x() + slash->width());
    rePivot(*row);
    return row;
}

Ref<Container> RareHandler::NumTextImg(int value, const std::string& imgName)
{
    auto row = make<Container>();
    digitRow(*row, imgName, value);
    rePivot(*row);
    return row;
}

const std::vector<std::u32string>& RareHandler::keywords2()
{
    static const auto words = [] {
        const auto file = readFile(shippedPath(BannedWords));
        if (!file)
            trace("The list of banned words is missing.");
        std::vector<std::u32string> read;
        std::istringstream lines(file.value_or(""));
        for (std::string line; std::getline(lines, line);) {
            std::u32string word = characters(line);
            // In a list from Windows, lines may end with the first of these, and the list begin with the other.
            std::erase_if(word, [](char32_t letter) { return letter == U'\r' || letter == U'\ufeff'; });
            if (!word.empty() && word.find(U'*') == word.npos) // what masks a word is none itself
                read.push_back(word);
        }
        return read;
    }();
    return words;
}

std::string RareHandler::checkInputText(const std::string& msg)
{
    std::u32string text = characters(msg);
    for (const std::u32string& word : keywords2())
        for (auto found = spelledOut(text, word); !found.empty(); found = spelledOut(text, word))
            replaceAll(text, found, U"**");
    return toUtf8(text);
}
