#include "engine/assets/ImageFile.h"

#include <png.h>

#include <algorithm>
#include <array>

namespace {

constexpr unsigned largestSide = 4096;
constexpr std::size_t bytesOfBlock = 16; // of any size

}

std::optional<Bitmap> readPng(std::string_view bytes)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()))
        return {};
    std::optional<Bitmap> bitmap;
    if (image.width > 0 && image.height > 0 && image.width <= largestSide && image.height <= largestSide) {
        image.format = PNG_FORMAT_RGBA;
        bitmap.emplace(Bitmap{static_cast<int>(image.width), static_cast<int>(image.height), {}, false});
        bitmap->rgba.resize(PNG_IMAGE_SIZE(image));
        if (!png_image_finish_read(&image, nullptr, bitmap->rgba.data(), 0, nullptr))
            bitmap.reset();
    }
    png_image_free(&image);
    return bitmap;
}

std::string writePng(const Bitmap& bitmap)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = bitmap.width;
    image.height = bitmap.height;
    image.format = PNG_FORMAT_RGBA;
    png_alloc_size_t length = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(length, '\0');
    if (!png_image_write_to_memory(&image, bytes.data(), &length, 0, bitmap.rgba.data(), 0, nullptr))
        length = 0;
    bytes.resize(length);
    return bytes;
}

std::optional<PackedPicture> readAstc(std::string bytes)
{
    constexpr std::size_t headerSize = 16;
    constexpr unsigned firstFormat = 0x93b0; // GL_COMPRESSED_RGBA_ASTC_4x4_KHR; the others follow in this order
    constexpr std::array<std::pair<unsigned, unsigned>, 14> blockSizes = {{{4, 4}, {5, 4}, {5, 5}, {6, 5}, {6, 6},
        {8, 5}, {8, 6}, {8, 8}, {10, 5}, {10, 6}, {10, 8}, {10, 10}, {12, 10}, {12, 12}}};

    if (bytes.size() < headerSize || !bytes.starts_with("\x13\xab\xa1\x5c"))
        return {};
    const auto byte = [&](std::size_t place) -> unsigned { return static_cast<unsigned char>(bytes[place]); };
    const auto number = [&](std::size_t place) { return byte(place) | byte(place + 1) << 8 | byte(place + 2) << 16; };
    const std::pair block(byte(4), byte(5));
    const unsigned width = number(7), height = number(10);
    const auto size = std::ranges::find(blockSizes, block);
    if (size == blockSizes.end() || width == 0 || height == 0 || width > largestSide || height > largestSide)
        return {};
    const std::size_t blocks
        = std::size_t((width + block.first - 1) / block.first) * ((height + block.second - 1) / block.second);
    bytes.erase(0, headerSize);
    if (bytes.size() != blocks * bytesOfBlock)
        return {};
    return PackedPicture{static_cast<int>(width), static_cast<int>(height),
        firstFormat + static_cast<unsigned>(size - blockSizes.begin()), std::move(bytes)};
}
