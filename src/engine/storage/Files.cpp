#include "engine/storage/Files.h"

#include "engine/platform/Settings.h"

#include <SDL.h>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

constexpr const char* IndexOfShippedFiles = "assets/index.txt"; // names as seen from its own folder

// Null when there is none. A folder opens like a file, but claims to be of endless size.
SDL_RWops* openFile(const std::string& path)
{
    std::error_code none;
    return std::filesystem::is_directory(path, none) ? nullptr : SDL_RWFromFile(path.c_str(), "rb");
}

} // namespace

std::string shippedPath(std::string_view name)
{
    // Without a folder the platform finds packaged files by their bare names.
    const std::string folder = setting("pack");
    return folder.empty() ? std::string(name) : folder + '/' + std::string(name);
}

std::string privatePath(std::string_view name)
{
    const std::string folder = setting("storage");
    if (!folder.empty())
        return folder + '/' + std::string(name);
    static const std::string ownFolder = [] {
        char* found = SDL_GetPrefPath("", "velmora");
        const std::string path = found ? found : "";
        SDL_free(found);
        return path;
    }();
    return ownFolder + std::string(name);
}

bool isSafeName(std::string_view name)
{
    return !name.empty() && name.find_first_of("/\\") == name.npos && name.find("..") == name.npos
        && name.find('\0') == name.npos && name != ".";
}

std::optional<std::string> readFile(const std::string& path)
{
    SDL_RWops* file = openFile(path);
    if (!file)
        return {};
    std::optional<std::string> bytes;
    if (const Sint64 size = SDL_RWsize(file); size >= 0) {
        bytes.emplace(static_cast<std::size_t>(size), '\0');
        if (size > 0 && SDL_RWread(file, bytes->data(), 1, bytes->size()) != bytes->size())
            bytes.reset();
    }
    SDL_RWclose(file);
    return bytes;
}

bool writeFile(const std::string& path, std::string_view bytes)
{
    const std::filesystem::path whole(path), unfinished(path + ".new");
    std::error_code error;
    std::filesystem::create_directories(whole.parent_path(), error);
    {
        std::ofstream file(unfinished, std::ios::binary | std::ios::trunc);
        file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
        file.close();
        if (!file) {
            std::filesystem::remove(unfinished, error);
            return false;
        }
    }
    std::filesystem::rename(unfinished, whole, error);
    return !error;
}

bool fileExists(const std::string& path)
{
    SDL_RWops* file = openFile(path);
    if (!file)
        return false;
    const bool isFilled = SDL_RWsize(file) > 0;
    SDL_RWclose(file);
    return isFilled;
}

void removeFile(const std::string& path)
{
    std::error_code ignored;
    std::filesystem::remove(path, ignored);
}

std::vector<std::string> shippedFiles(std::string_view folder)
{
    std::vector<std::string> files;
    std::istringstream index(readFile(shippedPath(IndexOfShippedFiles)).value_or(""));
    const std::string beginning = std::string(folder) + '/';
    for (std::string line; std::getline(index, line);)
        if (const std::string name = "assets/" + line; name.starts_with(beginning))
            files.push_back(name);
    return files;
}
