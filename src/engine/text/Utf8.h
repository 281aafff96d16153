#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Lengths, cuts and places in texts count characters, not bytes. Damaged bytes count as one
// replacement character each.
std::u32string characters(std::string_view text);
std::string toUtf8(std::u32string_view characters);
std::size_t characterCount(std::string_view text);
std::string firstCharacters(std::string_view text, std::size_t count);
