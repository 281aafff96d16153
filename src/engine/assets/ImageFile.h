#pragma once

#include "engine/display/Texture.h"

#include <optional>
#include <string>
#include <string_view>

// Nothing when the file is damaged, or larger than any texture can be.
std::optional<Bitmap> readPng(std::string_view bytes);
std::string writePng(const Bitmap& bitmap);

// A file that the pack's build has compressed for graphics chips, ".astc".
std::optional<PackedPicture> readAstc(std::string bytes);
