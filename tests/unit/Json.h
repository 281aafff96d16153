#pragma once

#include "engine/data/Json.h"

// A value in the words of a test. What is no JSON ends it.
inline Value json(std::string text)
{
    return parseJson(std::move(text)).value();
}
