#include "engine/display/QuadBatch.h"
#include "engine/text/BitmapFont.h"
#include "engine/text/SystemText.h"
#include "engine/text/Utf8.h"

#include <gtest/gtest.h>
#include <random>

namespace {

// Every character is as wide as high.
class Squares : public FontMetrics {
public:
    double advance(char32_t, char32_t) const override { return 1; }
    double lineHeight() const override { return 1; }
};

// The lines of a layout, with "|" between them.
std::string lines(const TextLayout& layout)
{
    std::u32string text;
    for (std::size_t i = 0; i < layout.characters.size(); ++i) {
        if (i > 0 && layout.characters[i].top > layout.characters[i - 1].top)
            text += '|';
        text += layout.characters[i].code;
    }
    return toUtf8(text);
}

struct Wrapping {
    const char* text;
    double width, height;
    bool shrinks;
    const char* lines;
    double size;
};

const Wrapping wrappings[] = {
    {"one two", 70, 10, true, "one two", 10},
    {"one two", 60, 20, true, "one |two", 10},
    {"one two", 60, 10, false, "one |two", 10},
    {"a\nb", 60, 20, true, "a\n|b", 10},
    {"longword", 40, 20, true, "long|word", 10},
    {"名字名字", 20, 20, true, "名字|名字", 10},
    {"名字名，字", 30, 20, true, "名字|名，字", 10},
    {"abc，def", 40, 20, true, "abc，|def", 10},
};

TEST(TextLayout, WrapsAtBlanksAndShrinksOnlyWhereAllowed)
{
    for (const auto& [text, width, height, shrinks, expected, size] : wrappings) {
        const auto layout = layOut(characters(text), {width, height, 10, "left", "top", shrinks}, Squares());
        EXPECT_EQ(lines(layout), expected);
        EXPECT_EQ(layout.size, size) << text;
    }
    const auto shrunk = layOut(U"one two", {60, 10, 10}, Squares());
    EXPECT_EQ(shrunk.lines, 1);
    EXPECT_LE(shrunk.width, 60);
    EXPECT_EQ(lines(layOut(U"a longword", {60, 20, 10, "left", "top"}, Squares())), "a |longword");
    const auto right = layOut(U"ab ", {60, 20, 10, "right", "bottom"}, Squares());
    EXPECT_DOUBLE_EQ(right.characters[0].x, 40); // a blank at the end does not count
    EXPECT_DOUBLE_EQ(right.characters[0].top, 10);
}

// Whoever puts words side by side asks how wide they are drawn, not how wide their box is.
TEST(SystemText, TellsHowWideItsLinesAre)
{
    const auto widthOf = [](const char* text) { return make<SystemText>(400, 60, text, 20)->textWidth(); };
    EXPECT_GT(widthOf("MMM"), 2 * widthOf("iii"));
    EXPECT_NEAR(widthOf("Mi\nMiMi"), widthOf("MiMi"), 0.01);
    EXPECT_EQ(widthOf(""), 0);
}

TEST(BitmapFont, MakesOneQuadForEachCharacter)
{
    pugi::xml_document description;
    description.load_string(R"(<font><info size="10"/><common lineHeight="12" base="9"/><chars>
        <char id="32" x="0" y="0" width="1" height="1" xoffset="0" yoffset="0" xadvance="5"/>
        <char id="97" x="0" y="0" width="8" height="8" xoffset="1" yoffset="1" xadvance="10"/>
        <char id="98" x="9" y="0" width="80" height="8" xoffset="1" yoffset="1" xadvance="10"/></chars></font>)");
    const auto sheet = Texture::fromBitmap({16, 16, std::vector<std::uint8_t>(1024, 255)});
    const auto font = BitmapFont::read(description, sheet);
    ASSERT_TRUE(font);

    auto batch = make<QuadBatch>();
    EXPECT_EQ(font->fillChat(*batch, "aa 春\na a", {30, 5, 20, "left", "top"}, White), 96); // four more lines of 24
    EXPECT_EQ(batch->quadCount(), 8);
    EXPECT_EQ(batch->shown().at(0).name, "aa 春\na a");

    for (const char* garbled : {"<font/>", "<font><info size='0'/></font>", "<x/>"}) {
        description.load_string(garbled);
        EXPECT_FALSE(BitmapFont::read(description, sheet));
    }
}

TEST(BitmapFont, SurvivesGarbledDescriptions)
{
    const std::string whole = R"(<font><info size="-10"/><common lineHeight="12" base="9"/><chars>
        <char id="97" x="0" y="0" width="8" height="8" xoffset="1" yoffset="1" xadvance="10"/></chars>
        <kernings><kerning first="97" second="97" amount="-1"/></kernings></font>)";
    const auto sheet = Texture::fromBitmap({16, 16, std::vector<std::uint8_t>(1024, 255)});
    std::mt19937 random(7);
    int fonts = 0;
    for (int i = 0; i < 5000; ++i) {
        std::string garbled = whole;
        for (int changes = random() % 4; changes >= 0; --changes)
            garbled[random() % garbled.size()] = "0123456789-.eE<>\"/ "[random() % 20];
        if (i % 3 == 0)
            garbled.resize(random() % garbled.size());
        pugi::xml_document description;
        description.load_string(garbled.c_str());
        if (const auto font = BitmapFont::read(description, sheet)) {
            auto batch = make<QuadBatch>();
            font->fill(*batch, "aa a", {30, 20, -1}, White);
            fonts += batch->quadCount() == 4;
        }
    }
    EXPECT_GT(fonts, 1000);
}

TEST(Utf8, CountsCharactersAndSurvivesDamage)
{
    EXPECT_EQ(characterCount("naïve 春水"), 8u);
    EXPECT_EQ(firstCharacters("春水流", 2), "春水");
    EXPECT_EQ(toUtf8(characters("a\xff\xe6\x98z\xc0\x80")), "a\uFFFD\uFFFD\uFFFDz\uFFFD\uFFFD");
    EXPECT_EQ(toUtf8(characters("𠮷é")), "𠮷é");
}

} // namespace
