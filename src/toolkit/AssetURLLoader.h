#pragma once

#include "engine/Object.h"
#include "engine/storage/LocalStore.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

// Brings the files that the game server offers beside those that came with the game, one after the
// other. Each is kept on the device until the server has another version of it. What cannot be had
// is passed over, so the game starts in any case.
class AssetURLLoader : public Object {
public:
    explicit AssetURLLoader(std::function<void()> completed) : _completed(std::move(completed)) { }

    void loadConfig(const std::string& configUrl); // the address of a JSON list of addresses
    // "50%  Download 2/12", for the player; empty until there is a list.
    std::string loadPercent() const;

    struct File {
        std::string url, name, version;
        std::string path; // among the private files
        std::string asset; // what the game calls it
        bool isSound;
    };
    // Nothing when the address does not end in a name that is safe to store.
    static std::optional<File> fileAt(const std::string& url);

private:
    void loadNext();
    void download(const File& file);
    void store(const File& file, std::string body);
    void passOver();
    void use(const File& file);

    std::function<void()> _completed;
    LocalStore _versions{"dynamic_resource"}; // of the stored files, by name
    std::vector<std::string> _urls;
    std::size_t _position = 0; // of the address in work, from 1
    bool _isStored = false; // the file in work
    double _percent = 0; // done of it
};
