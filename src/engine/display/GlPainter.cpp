#include "engine/display/GlPainter.h"

#include "engine/display/DrawingContext.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr std::size_t QuadsOfIndexes = 65536 / 4; // all that indexes of 16 bits reach
constexpr std::size_t IndexesOfQuad = 6;

constexpr float UnseenWay = 0.5; // pixels
constexpr int LongestWait = 6; // frames

enum Attribute : unsigned { Position, TexturePoint, Tint };

const char* const VertexShader = R"(
    attribute vec2 position;
    attribute vec2 texturePoint;
    attribute vec4 tint;
    uniform mat4 projection;
    varying vec2 point;
    varying vec4 colour;
    void main() {
        gl_Position = projection * vec4(position, 0.0, 1.0);
        point = texturePoint;
        colour = tint;
    })";

// Medium precision may not tell the pixels of a sheet of 2048 apart.
const char* const FragmentShader = R"(
    #ifdef GL_FRAGMENT_PRECISION_HIGH
    precision highp float;
    #else
    precision mediump float;
    #endif
    uniform sampler2D sheet;
    varying vec2 point;
    varying vec4 colour;
    void main() {
        gl_FragColor = texture2D(sheet, point) * colour;
    })";

} // namespace

void drawPicture(Painter& painter, const Texture* texture, const Rectangle& place, const Matrix& matrix, double alpha)
{
    Vertex* vertex = texture ? painter.quads(texture, 1) : nullptr;
    if (!vertex)
        return;
    const std::uint32_t colour = premultiplied(White, alpha);
    for (const Point corner : {Point{0, 0}, Point{1, 0}, Point{0, 1}, Point{1, 1}}) {
        const Point to = matrix.map({place.x + corner.x * place.width, place.y + corner.y * place.height});
        *vertex++ = {static_cast<float>(to.x), static_cast<float>(to.y), static_cast<float>(corner.x),
            static_cast<float>(corner.y), colour};
    }
}

std::uint32_t premultiplied(Colour colour, double alpha)
{
    const auto channel = [&](int shift) { return static_cast<std::uint32_t>(((colour >> shift) & 255) * alpha + 0.5); };
    return channel(16) | channel(8) << 8 | channel(0) << 16 | static_cast<std::uint32_t>(255 * alpha + 0.5) << 24;
}

std::uint32_t faded(std::uint32_t colour, double alpha)
{
    const auto part = static_cast<std::uint32_t>(alpha * 256 + 0.5);
    // Two channels at a time: each has room for its product.
    return (((colour & 0xff00ff) * part >> 8) & 0xff00ff) | (((colour >> 8 & 0xff00ff) * part) & 0xff00ff00);
}

GlPainter::GlPainter() : _program(VertexShader, FragmentShader, "position texturePoint tint")
{
    _plain = Texture::fromBitmap({1, 1, {255, 255, 255, 255}, true});
}

void GlPainter::begin(int width, int height, Colour background)
{
    const float projection[16] = {2.0f / width, 0, 0, 0, 0, -2.0f / height, 0, 0, 0, 0, 1, 0, -1, 1, 0, 1};
    std::copy(std::begin(projection), std::end(projection), _projection);
    _clips = {{0, 0, width, height}};
    _frame.width = width;
    _frame.height = height;
    _frame.background = background;
    _frame.runs.clear();
    _frame.used = 0;
}

// Most frames of a screen at rest equal the one before, and drawing is what costs. Where only a badge has moved by
// a part of a pixel, the frame waits for one that shows more, though not for long.
bool GlPainter::end()
{
    dropHidden();
    _frame.uploads = TextureSheet::uploads();
    _framesShown = std::min(_framesShown + 1, LongestWait);
    const float unseen = _framesShown < LongestWait ? UnseenWay : 0;
    if (_isShown && _generation == DrawingContext::generation() && _frame.looksLike(_shown, unseen))
        return false;
    _isShown = true;
    _framesShown = 0;
    clear();
    drawRuns();
    std::swap(_frame, _shown);
    return true;
}

bool GlPainter::Frame::looksLike(const Frame& other, float unseen) const
{
    const auto isNear = [=](const Vertex& one, const Vertex& another) {
        return std::abs(one.x - another.x) <= unseen && std::abs(one.y - another.y) <= unseen && one.u == another.u
            && one.v == another.v && one.colour == another.colour;
    };
    return width == other.width && height == other.height && background == other.background && uploads == other.uploads
        && used == other.used && runs == other.runs
        && std::equal(corners.begin(), corners.begin() + used, other.corners.begin(), isNear);
}

void GlPainter::clear()
{
    if (_generation != DrawingContext::generation()) {
        _generation = DrawingContext::generation();
        makeBuffers();
    }
    const Colour background = _frame.background;
    glViewport(0, 0, _frame.width, _frame.height);
    glDisable(GL_SCISSOR_TEST);
    glClearColor((background >> 16 & 255) / 255.0f, (background >> 8 & 255) / 255.0f, (background & 255) / 255.0f, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    for (const unsigned attribute : {Position, TexturePoint, Tint})
        glEnableVertexAttribArray(attribute);
    _programInUse = nullptr;
    _drawCalls = 0;
}

void GlPainter::makeBuffers()
{
    std::vector<std::uint16_t> indexes;
    indexes.reserve(QuadsOfIndexes * IndexesOfQuad);
    for (unsigned corner = 0; corner < QuadsOfIndexes * 4; corner += 4)
        for (const unsigned next : {0, 1, 2, 1, 3, 2})
            indexes.push_back(static_cast<std::uint16_t>(corner + next));
    glGenBuffers(1, &_indexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indexes.size() * sizeof indexes[0], indexes.data(), GL_STATIC_DRAW);
    glGenBuffers(1, &_vertexBuffer);
}

Vertex* GlPainter::quads(const Texture* texture, std::size_t count, BlendFactors blend, ShaderProgram* program)
{
    const Box& clip = _clips.back();
    if (!texture)
        texture = _plain.get();
    if (count == 0 || texture->isReleased() || clip.left >= clip.right || clip.top >= clip.bottom)
        return nullptr;

    const unsigned sheet = texture->sheet()->id();
    const Run run{program ? program : &_program, sheet, blend, clip, _frame.used / 4, 0};
    if (_frame.runs.empty() || !_frame.runs.back().isLike(run))
        _frame.runs.push_back(run);
    _frame.runs.back().count += count;

    const std::size_t first = _frame.used;
    _frame.used += count * 4;
    if (_frame.used > _frame.corners.size())
        _frame.corners.resize(_frame.used * 2);
    return &_frame.corners[first];
}

void GlPainter::pushClip(const Rectangle& stage)
{
    const Box& outer = _clips.back();
    _clips.push_back({std::max(outer.left, static_cast<int>(std::lround(stage.x))),
        std::max(outer.top, static_cast<int>(std::lround(stage.y))),
        std::min(outer.right, static_cast<int>(std::lround(stage.right()))),
        std::min(outer.bottom, static_cast<int>(std::lround(stage.bottom())))});
}

void GlPainter::popClip()
{
    _clips.pop_back();
}

void GlPainter::drawRuns()
{
    if (_frame.runs.empty())
        return;
    sendCorners();
    pointTo(0);
    for (const Run& run : _frame.runs)
        draw(run);
}

// A long list draws most of its rows beyond its window. Runs between which nothing is left become one.
void GlPainter::dropHidden()
{
    std::size_t quads = 0, runs = 0;
    for (const Run run : _frame.runs) {
        const std::size_t first = quads;
        for (std::size_t quad = run.first; quad < run.first + run.count; ++quad) {
            const Vertex* corners = &_frame.corners[quad * 4];
            if (!isWithin(corners, run.clip))
                continue;
            if (quads != quad)
                std::copy_n(corners, 4, &_frame.corners[quads * 4]);
            ++quads;
        }
        if (quads == first)
            continue;
        if (runs > 0 && _frame.runs[runs - 1].isLike(run))
            _frame.runs[runs - 1].count += quads - first;
        else
            _frame.runs[runs++] = {run.program, run.sheet, run.blend, run.clip, first, quads - first};
    }
    _frame.runs.resize(runs);
    _frame.used = quads * 4;
}

bool GlPainter::isWithin(const Vertex* corners, const Box& clip)
{
    const auto least = [&](float Vertex::*side) {
        return std::min(std::min(corners[0].*side, corners[1].*side), std::min(corners[2].*side, corners[3].*side));
    };
    const auto most = [&](float Vertex::*side) {
        return std::max(std::max(corners[0].*side, corners[1].*side), std::max(corners[2].*side, corners[3].*side));
    };
    return least(&Vertex::x) < clip.right && most(&Vertex::x) > clip.left && least(&Vertex::y) < clip.bottom
        && most(&Vertex::y) > clip.top;
}

// The chip may still read what was sent before, so the corners get new room each time. (Writing over a
// buffer of the last frames instead corrupts the memory of Mesa's software driver.)
void GlPainter::sendCorners()
{
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, _frame.used * sizeof(Vertex), _frame.corners.data(), GL_STREAM_DRAW);
}

void GlPainter::cutTo(const Box& clip)
{
    // OpenGL counts from below, and takes no negative sizes.
    glScissor(clip.left, _frame.height - clip.bottom, std::max(0, clip.right - clip.left),
        std::max(0, clip.bottom - clip.top));
}

void GlPainter::draw(const Run& run)
{
    ++_drawCalls;
    if (run.program != _programInUse)
        use(*run.program);
    cutTo(run.clip);
    glBlendFunc(run.blend.source, run.blend.destination);
    glBindTexture(GL_TEXTURE_2D, run.sheet);
    for (std::size_t quad = run.first, end = run.first + run.count; quad < end;) {
        if (quad / QuadsOfIndexes != _block)
            pointTo(quad / QuadsOfIndexes);
        const std::size_t inBlock = quad % QuadsOfIndexes, count = std::min(end - quad, QuadsOfIndexes - inBlock);
        glDrawElements(GL_TRIANGLES, static_cast<int>(count * IndexesOfQuad), GL_UNSIGNED_SHORT,
            reinterpret_cast<const void*>(inBlock * IndexesOfQuad * sizeof(std::uint16_t)));
        quad += count;
    }
}

// Indexes reach only so far. Beyond, they count from a later corner.
void GlPainter::pointTo(std::size_t block)
{
    _block = block;
    const auto place = [&](std::size_t offset) {
        return reinterpret_cast<const void*>(block * QuadsOfIndexes * 4 * sizeof(Vertex) + offset);
    };
    glVertexAttribPointer(Position, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), place(offsetof(Vertex, x)));
    glVertexAttribPointer(TexturePoint, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), place(offsetof(Vertex, u)));
    glVertexAttribPointer(Tint, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), place(offsetof(Vertex, colour)));
}

void GlPainter::use(ShaderProgram& program)
{
    program.use();
    glUniformMatrix4fv(program.uniform("projection"), 1, GL_FALSE, _projection);
    _programInUse = &program;
}
