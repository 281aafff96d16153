#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Files come from two places. Shipped ones lie in the application's package, which can only be
// read, and on phones only by name. Private ones belong to this installation.
std::string shippedPath(std::string_view name); // "assets/atf/com.png"
std::string privatePath(std::string_view name);

// A name from outside may become a part of a path only when it cannot lead anywhere else: no "/",
// no "\", no "..", not empty.
bool isSafeName(std::string_view name);

std::optional<std::string> readFile(const std::string& path); // also runs in the background
// Writes a temporary file first, then renames it: who ends meanwhile leaves the old one whole. Only a power cut may
// leave an empty file.
bool writeFile(const std::string& path, std::string_view bytes);
bool fileExists(const std::string& path); // and is not empty
void removeFile(const std::string& path);

// The shipped files of a folder ("assets/pex"), from the index that the package carries.
std::vector<std::string> shippedFiles(std::string_view folder);
