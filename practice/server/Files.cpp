#include "Files.h"

#include <filesystem>
#include <fstream>
#include <iterator>

std::optional<std::string> readFile(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file || std::filesystem::is_directory(path))
        return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

bool writeFile(const std::string& path, const std::string& bytes)
{
    const std::string unfinished = path + ".new";
    if (!(std::ofstream(unfinished, std::ios::binary) << bytes << std::flush))
        return false;
    std::error_code error;
    std::filesystem::rename(unfinished, path, error);
    return !error;
}
