#pragma once

#include "engine/Object.h"
#include "engine/data/Value.h"

#include <functional>
#include <string>

// Fetches the game's static data, once in a run: from the copy of an earlier run when the server
// still has the same version, else from the server.
class StaticInitController : public Object {
public:
    // One of the two runs, on a later step. The second one gets a sentence for the player.
    void load(std::function<void()> loaded, std::function<void(const std::string& sentence)> failed);

private:
    void download();
    // Unpacks a file in the background, and fills the tables when it is one of ours. A new one is
    // kept for the next run.
    void use(std::string packed, bool isNew, std::function<void()> refused);

    void fail(const std::string& sentence);

    std::function<void()> _loaded;
    std::function<void(const std::string&)> _failed;
};
