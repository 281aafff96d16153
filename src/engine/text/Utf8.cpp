#include "engine/text/Utf8.h"

namespace {

constexpr char32_t Replacement = 0xfffd;

bool continues(char byte)
{
    return (static_cast<unsigned char>(byte) & 0xc0) == 0x80;
}

// The character at the beginning, with the number of its bytes.
char32_t firstOf(std::string_view text, std::size_t& length)
{
    const auto first = static_cast<unsigned char>(text[0]);
    length = 1;
    if (first < 0x80)
        return first;
    const std::size_t expected = first >= 0xf0 ? 4 : first >= 0xe0 ? 3 : 2;
    constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    if (first < 0xc0 || first > 0xf4 || text.size() < expected)
        return Replacement;
    char32_t code = first & (0x7f >> expected);
    for (std::size_t i = 1; i < expected; ++i) {
        if (!continues(text[i]))
            return Replacement;
        code = code << 6 | (text[i] & 0x3f);
    }
    if (code < smallest[expected] || code > 0x10ffff || (code >= 0xd800 && code < 0xe000))
        return Replacement;
    length = expected;
    return code;
}

} // namespace

std::u32string characters(std::string_view text)
{
    std::u32string all;
    all.reserve(text.size());
    for (std::size_t length; !text.empty(); text.remove_prefix(length))
        all += firstOf(text, length);
    return all;
}

std::string toUtf8(std::u32string_view characters)
{
    std::string text;
    text.reserve(characters.size());
    for (const char32_t code : characters) {
        if (code < 0x80) {
            text += static_cast<char>(code);
            continue;
        }
        const int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
        text += static_cast<char>((0xff00 >> (more + 1) & 0xff) | code >> (6 * more));
        for (int i = more - 1; i >= 0; --i)
            text += static_cast<char>(0x80 | (code >> (6 * i) & 0x3f));
    }
    return text;
}

std::size_t characterCount(std::string_view text)
{
    return characters(text).size();
}

std::string firstCharacters(std::string_view text, std::size_t count)
{
    const std::u32string all = characters(text);
    return all.size() <= count ? std::string(text) : toUtf8(std::u32string_view(all).substr(0, count));
}
