#include "engine/display/Texture.h"

#include "engine/display/DrawingContext.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <deque>
#include <tuple>
#include <utility>

namespace {

std::vector<TextureSheet*> sheets;
std::deque<TextureSheet*> unsent; // files only; texts and the like are drawn at once
unsigned uploaded = 0;

constexpr auto sizeOf = [](const auto& picture) { return std::pair(picture.width, picture.height); };

void sendToChip(const Bitmap& bitmap, int width, int height)
{
    // A file that has vanished meanwhile leaves its place empty.
    const bool isWhole = bitmap.rgba.size() == std::size_t(4) * width * height;
    glTexImage2D(
        GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, isWhole ? bitmap.rgba.data() : nullptr);
}

void sendToChip(const PackedPicture& picture, int width, int height)
{
    glCompressedTexImage2D(GL_TEXTURE_2D, 0, picture.format, width, height, 0, static_cast<int>(picture.blocks.size()),
        picture.blocks.data());
}

} // namespace

void Bitmap::premultiply()
{
    if (isPremultiplied)
        return;
    isPremultiplied = true;
    for (std::size_t i = 0; i + 3 < rgba.size(); i += 4) {
        const unsigned alpha = rgba[i + 3];
        if (alpha == 255)
            continue;
        for (std::size_t channel = i; channel < i + 3; ++channel)
            rgba[channel] = static_cast<std::uint8_t>((rgba[channel] * alpha + 127) / 255);
    }
}

TextureSheet::TextureSheet(Picture picture, Source source) : _picture(std::move(picture)), _source(std::move(source))
{
    std::tie(_width, _height) = std::visit(sizeOf, _picture);
    if (Bitmap* bitmap = std::get_if<Bitmap>(&_picture)) {
        bitmap->premultiply();
        _bytes = std::size_t(4) * _width * _height;
    } else {
        _bytes = std::get<PackedPicture>(_picture).blocks.size();
    }
    sheets.push_back(this);
    if (_source)
        unsent.push_back(this);
}

TextureSheet::~TextureSheet()
{
    std::erase(sheets, this);
    std::erase(unsent, this);
    if (_id && DrawingContext::exists())
        glDeleteTextures(1, &_id);
}

unsigned TextureSheet::id()
{
    if (!_id)
        upload();
    return _id;
}

void TextureSheet::upload()
{
    if (_isSent) {
        _picture = _source();
        if (std::visit(sizeOf, _picture) != std::pair(_width, _height))
            _picture = Bitmap{};
        if (Bitmap* bitmap = std::get_if<Bitmap>(&_picture))
            bitmap->premultiply();
    }
    glGenTextures(1, &_id);
    glBindTexture(GL_TEXTURE_2D, _id);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    std::visit([this](const auto& picture) { sendToChip(picture, _width, _height); }, _picture);
    ++uploaded;
    if (_source && !std::exchange(_isSent, true))
        std::erase(unsent, this);
    if (_source)
        _picture = Bitmap{};
}

void TextureSheet::sendNext()
{
    if (!unsent.empty())
        unsent.front()->id();
}

void TextureSheet::forgetUploads()
{
    for (TextureSheet* sheet : sheets)
        sheet->_id = 0;
}

std::size_t TextureSheet::bytesInUse()
{
    std::size_t bytes = 0;
    for (const TextureSheet* sheet : sheets)
        bytes += sheet->_bytes;
    return bytes;
}

unsigned TextureSheet::uploads()
{
    return uploaded;
}

Texture::Texture(
    SharedSheet sheet, const Rectangle& onSheet, const Rectangle& filled, double width, double height, double scale)
    : _sheet(std::move(sheet)), _onSheet(onSheet), _filled(filled), _width(width), _height(height), _scale(scale)
{
}

Ref<Texture> Texture::fromPicture(Picture picture, double scale, TextureSheet::Source source)
{
    auto sheet = std::make_unique<TextureSheet>(std::move(picture), std::move(source));
    const double width = sheet->width() / scale, height = sheet->height() / scale;
    return make<Texture>(std::make_shared<std::unique_ptr<TextureSheet>>(std::move(sheet)), Rectangle{0, 0, 1, 1},
        Rectangle{0, 0, width, height}, width, height, scale);
}

Ref<Texture> Texture::part(const Rectangle& region, const Rectangle& frame) const
{
    const double pixelsWide = _filled.width * _scale, pixelsHigh = _filled.height * _scale;
    const Rectangle onSheet{_onSheet.x + region.x / pixelsWide * _onSheet.width,
        _onSheet.y + region.y / pixelsHigh * _onSheet.height, region.width / pixelsWide * _onSheet.width,
        region.height / pixelsHigh * _onSheet.height};
    const Rectangle whole = frame.empty() ? Rectangle{0, 0, region.width, region.height} : frame;
    const Rectangle filled{-whole.x / _scale, -whole.y / _scale, region.width / _scale, region.height / _scale};
    return make<Texture>(_sheet, onSheet, filled, whole.width / _scale, whole.height / _scale, _scale);
}
