#include "core/StaticInitController.h"

#include "core/GameConfig.h"
#include "core/StaticTables.h"
#include "engine/Worker.h"
#include "engine/data/Inflate.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "engine/storage/Files.h"
#include "engine/storage/LocalStore.h"

namespace {

// Unpacked. The real one has 20 MB; a file of nothing but short values takes eight times its size in memory.
constexpr std::size_t LargestFile = 64u << 20;

std::string copyPath()
{
    return privatePath("nobackup/config.bin");
}

// Null when the file is damaged or not the game's.
Value unpack(const std::string& packed)
{
    auto json = inflate(packed, LargestFile);
    if (!json)
        return {};
    if (json->starts_with("\xef\xbb\xbf"))
        json->erase(0, 3);
    const Value file = parseJson(std::move(*json)).value_or(Value());
    return file["basic"].empty() ? Value() : file;
}

} // namespace

void StaticInitController::load(std::function<void()> loaded, std::function<void(const std::string&)> failed)
{
    _loaded = std::move(loaded);
    _failed = std::move(failed);
    const std::string& version = gameConfig().configVersion;
    if (version.empty() || LocalStore("Velmora")["configVersion"].text() != version) {
        download();
        return;
    }
    runInBackground([path = copyPath()] { return readFile(path).value_or(""); },
        whileAlive(this, [this](const std::string& packed) { use(packed, false, [this] { download(); }); }));
}

void StaticInitController::download()
{
    HttpRequest request;
    request.url = gameConfig().staticConfigPath + "config.bin?v=" + gameConfig().configVersion;
    request.onComplete = whileAlive(this, [this](const std::string& packed) {
        use(packed, true, [this] { fail("The game's data is damaged. Tap to try again."); });
    });
    request.onError
        = whileAlive(this, [this](const std::string&) { fail("The game's data cannot be loaded. Tap to try again."); });
    sendHttp(std::move(request));
}

void StaticInitController::use(std::string packed, bool isNew, std::function<void()> refused)
{
    struct Read {
        Value file;
        bool isKept; // the copy of this installation is the new one
    };
    const auto work = [packed = std::move(packed), isNew, path = copyPath()]() -> Read {
        const Value file = unpack(packed);
        return {file, isNew && !file.isNull() && writeFile(path, packed)};
    };
    runInBackground(work, whileAlive(this, [this, refused = std::move(refused)](const Read& read) {
        const auto& [file, isKept] = read;
        if (file.isNull()) {
            refused();
            return;
        }
        // After the file itself: a version never stands for another one.
        if (isKept)
            LocalStore("Velmora").set({{"configVersion", gameConfig().configVersion}});
        fillStaticTables(file);
        _failed = {};
        std::exchange(_loaded, {})(); // both may hold this controller
    }));
}

void StaticInitController::fail(const std::string& sentence)
{
    _loaded = {};
    std::exchange(_failed, {})(sentence);
}
