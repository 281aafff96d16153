#pragma once

#include "engine/data/Json.h"

// A value in the words of a test. What is no JSON ends it.
inline Value json(std::string_view text)
{
    return parseJson(text).value();
}
