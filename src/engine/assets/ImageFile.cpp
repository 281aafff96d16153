#include "engine/assets/ImageFile.h"

#include <png.h>

std::optional<Bitmap> readPng(std::string_view bytes)
{
    constexpr unsigned largestSide = 4096;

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
