#include "engine/text/SystemFont.h"

#include "engine/Trace.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <filesystem>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <map>
#include <tuple>
#include <unordered_map>

namespace {

constexpr const char* RegularFiles[] = {"own-regular.ttf", "LiberationSans-Regular.ttf"};
constexpr const char* BoldFiles[] = {"own-bold.ttf", "LiberationSans-Bold.ttf"};
constexpr const char* ChineseFile = "wqy-microhei.ttc";

// The game's own letters are small for their size: so much larger they fill the lines as well as the
// system's do.
constexpr double OwnScale = 1.04;

// Each system keeps its fonts in folders of its own. Debian 12 may have two versions of one: the newer lies in
// "liberation2", the other in "liberation".
std::string systemPath(const std::string& name)
{
    namespace fs = std::filesystem;
    std::string last;
    std::error_code error;
    const auto options = fs::directory_options::skip_permission_denied;
    for (fs::recursive_directory_iterator file("/usr/share/fonts", options, error), end; file != end && !error;
         file.increment(error))
        if (file->path().filename() == name)
            last = std::max(last, file->path().string());
    return last;
}

// Null when there is no such font. What is opened stays as long as the program runs, and so do the bytes
// that it reads from.
FT_Face openFile(const std::string& path)
{
    static std::deque<std::string> files;
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    const std::string& bytes = files.emplace_back(readFile(path).value_or(""));
    FT_Face face = nullptr;
    if (FT_New_Memory_Face(
            library, reinterpret_cast<const FT_Byte*>(bytes.data()), static_cast<FT_Long>(bytes.size()), 0, &face)
        != 0)
        files.pop_back();
    return face;
}

// The package may bring its own fonts.
FT_Face open(const std::string& name)
{
    for (const std::string& path : {setting("fonts") + '/' + name, shippedPath("assets/fonts/" + name)})
        if (const FT_Face face = openFile(path))
            return face;
    return openFile(systemPath(name));
}

FT_Face openNeeded(const std::string& name)
{
    const FT_Face face = open(name);
    if (!face)
        trace("The font " + name + " is missing; texts that need it stay empty.");
    return face;
}

// Has one weight only. It is large, and many players never meet a character of it: so the first one opens it.
FT_Face chinese()
{
    static const FT_Face face = openNeeded(ChineseFile);
    return face;
}

FT_Face faceOf(void* face)
{
    return static_cast<FT_Face>(face);
}

// Makes the strokes of a character thicker, in its place.
void embolden(FT_Outline& outline, double size)
{
    constexpr double part = 0.04; // of the size
    const FT_Pos more = std::lround(size * 64 * part);
    FT_Outline_Embolden(&outline, more);
    FT_Outline_Translate(&outline, -more / 2, -more / 2);
}

} // namespace

const SystemFont& SystemFont::regular()
{
    static const SystemFont font(RegularFiles, false);
    return font;
}

const SystemFont& SystemFont::bold()
{
    static const SystemFont font(BoldFiles, true);
    return font;
}

SystemFont::SystemFont(const char* const (&files)[2], bool isBold)
    : _own(open(files[0])), _system(openNeeded(files[1])), _isBold(isBold)
{
}

void* SystemFont::faceFor(char32_t character) const
{
    for (void* face : {_own, _system})
        if (face && FT_Get_Char_Index(faceOf(face), character) != 0)
            return face;
    return chinese() ? chinese() : _system;
}

double SystemFont::scaleOf(const void* face) const
{
    return face == _own ? OwnScale : 1;
}

double SystemFont::advance(char32_t character, char32_t) const
{
    static std::unordered_map<std::uint64_t, double> widths; // few texts use more than some hundred characters
    constexpr std::size_t most = 20000;

    void* const face = faceFor(character);
    if (!face)
        return 0;
    const std::uint64_t key = reinterpret_cast<std::uintptr_t>(face) << 21 ^ character;
    if (const auto found = widths.find(key); found != widths.end())
        return found->second;
    if (widths.size() >= most)
        widths.clear();
    double width = 0;
    if (FT_Load_Char(faceOf(face), character, FT_LOAD_NO_SCALE) == 0)
        width = scaleOf(face) * static_cast<double>(faceOf(face)->glyph->advance.x) / faceOf(face)->units_per_EM;
    return widths[key] = width;
}

double SystemFont::lineHeight() const
{
    return _system ? static_cast<double>(faceOf(_system)->height) / faceOf(_system)->units_per_EM : 1;
}

double SystemFont::ascent() const
{
    return _system ? static_cast<double>(faceOf(_system)->ascender) / faceOf(_system)->units_per_EM : 1;
}

std::shared_ptr<const Glyph> SystemFont::draw(char32_t character, double size) const
{
    constexpr std::size_t most = 4000; // a few hundred kilobytes

    const auto key = std::tuple(character, std::lround(size * 64), _isBold);
    static std::map<std::tuple<char32_t, long, bool>, std::shared_ptr<const Glyph>> drawn;
    if (const auto found = drawn.find(key); found != drawn.end())
        return found->second;
    if (drawn.size() >= most)
        drawn.clear();
    return drawn[key] = drawAnew(character, size);
}

std::shared_ptr<const Glyph> SystemFont::drawAnew(char32_t character, double size) const
{
    if (character < U' ')
        return {}; // fonts draw a box for a line break
    const FT_Face face = faceOf(faceFor(character));
    if (!face || FT_Set_Char_Size(face, 0, std::lround(size * scaleOf(face) * 64), 72, 72) != 0
        || FT_Load_Char(face, character, FT_LOAD_TARGET_LIGHT) != 0)
        return {};
    if (_isBold && face != _own && face != _system)
        embolden(face->glyph->outline, size);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_LIGHT) != 0)
        return {};
    const FT_Bitmap& drawn = face->glyph->bitmap;
    if (drawn.width == 0 || drawn.rows == 0)
        return {};
    Glyph glyph{face->glyph->bitmap_left, face->glyph->bitmap_top, static_cast<int>(drawn.width),
        static_cast<int>(drawn.rows), {}};
    for (unsigned row = 0; row < drawn.rows; ++row)
        glyph.coverage.insert(
            glyph.coverage.end(), drawn.buffer + row * drawn.pitch, drawn.buffer + row * drawn.pitch + drawn.width);
    return std::make_shared<const Glyph>(std::move(glyph));
}
