#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

// Unpacks one zlib stream; nothing when it is damaged or would grow beyond `mostBytes`.
std::optional<std::string> inflate(std::string_view packed, std::size_t mostBytes);
std::string deflate(std::string_view bytes);
