#pragma once

#include "engine/data/Value.h"

#include <optional>
#include <string>
#include <string_view>

// Nothing when the text is no JSON, or nests deeper than any data of ours. It is read in place: who needs
// a large one no longer should move it here.
std::optional<Value> parseJson(std::string text);
// Reads the one value that `text` begins with and tells how many bytes it took.
std::optional<Value> readJson(std::string_view text, std::size_t& used);
// What a list of such texts says. Those that are no JSON are passed over.
Value parseEach(const Value& texts);

// Records are written as objects of their fields; what is no number, as null.
std::string toJson(const Value& value);
