#pragma once

#include <string_view>

// A line for developers, on standard error. The same line comes only once. Never hand it
// passwords, tokens, cookies or receipts.
void trace(std::string_view line);
