#pragma once

#include <optional>
#include <string>

std::optional<std::string> readFile(const std::string& path);

// The file is there whole or not at all.
bool writeFile(const std::string& path, const std::string& bytes);
