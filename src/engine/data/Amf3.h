#pragma once

#include "engine/data/Value.h"

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

// The binary form in which chat messages travel. A value is written as null, truth value, number,
// text, array or object without a class; records are written as objects of their fields.
std::string toAmf3(const Value& value);

// Reads the one value that `bytes` begin with and tells how many bytes it took. Dates read as
// numbers (milliseconds), byte arrays as texts. Nothing when it is cut, damaged or nests too deep.
std::optional<Value> readAmf3(std::string_view bytes, std::size_t& used);
