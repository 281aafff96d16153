#pragma once

#include "engine/assets/AssetStore.h"
#include "engine/text/BitmapFont.h"

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class Image;
class MovieClip;
class ParticleSystem;

// Keeps texture sets in memory for as long as it lives; a screen holds one for its own sets. A new
// screen is built before the old one goes, and often both use the same set: the last hold frees it.
class AssetHold {
public:
    AssetHold() = default;
    explicit AssetHold(std::vector<std::string> sets) : _sets(std::move(sets)) { }
    AssetHold(AssetHold&& other) noexcept : _sets(std::exchange(other._sets, {})) { }
    ~AssetHold() { release(); }
    AssetHold& operator=(AssetHold&& other) noexcept
    {
        std::swap(_sets, other._sets);
        return *this;
    }

    void release();

private:
    std::vector<std::string> _sets;
};

// Knows where every picture of the game lies, and finds it by name: downloaded ones first, then
// those that came with the game, else a picture that says "unknown".
class GameAssetManager {
public:
    // Design pixels times the stage scale is what a texture measures on the screen.
    explicit GameAssetManager(double scaleFactor);
    ~GameAssetManager();

    // --- Looking up. A picture is centred on its position unless told otherwise.
    static Ref<Texture> getTexture(std::string_view name, bool isCheck = true);
    static bool checkTexture(std::string_view name) { return static_cast<bool>(getTexture(name, false)); }
    static Ref<Image> getIMG(const std::string& name, bool isFlip = false, bool isRePivot = true);
    // A clip of all textures whose names begin so; it runs once it is added to the scheduler.
    static Ref<MovieClip> getMC(const std::string& name, double fps = 12, bool isRePivot = true);
    // Particles by the names of their definition and their picture: "smoke" means "path_smoke" and
    // "texture_smoke". Names without files give the common sparks. They move once they are added to
    // the scheduler, emit once they are started, and measure design units: scale them by the stage.
    static Ref<ParticleSystem> getParticle(const std::string& pex, const std::string& png);
    // The game's own font; there is one after loadFont().
    static const BitmapFont& font();

    static inline bool PEX_LOAD = false; // every shipped particle file is there

    // --- Loading. Each queue operation holds its set, each removal lets it go.
    void enqueuePng(const std::string& set);
    void enqueueAtf(const std::string& set) { enqueuePng(set); } // large ones; both take what suits the chip
    void enqueueFnt(const std::string& set);
    void enqueueXML(const std::string& name);
    // Loads what was queued so far. The last call says 1: at once when nothing was queued, else on a
    // later step, also when the sets were there already.
    void loadQueue(AssetStore::Progress onProgress = {});
    bool loadFont(); // false when it is missing or damaged
    void removeTextureAtlas(const std::string& set);
    void internalResourceRemove(const std::string& set) { removeTextureAtlas(set); }
    // A file that the game server has sent stands above the shipped one of its name, also when its set
    // is loaded again later.
    void addDownload(const std::string& path, const std::string& name, AssetStore::Progress onProgress = {});
    bool hasSet(std::string_view set) const { return _internal->hasAtlas(set) || _external->hasAtlas(set); }
    bool isRemoteResource(std::string_view set) const { return _external->hasAtlas(set); }
    AssetStore::Document document(std::string_view name) const { return _internal->document(name); }

    // Loads sets behind the wait sign and holds them. `then` always runs on a later step, also when
    // they were there already; bind it to its screen with whileAlive.
    [[nodiscard]] AssetHold hold(std::vector<std::string> sets, std::function<void()> then = {});

    double scaleFactor() const { return _internal->scaleFactor(); }
    void setScaleFactor(double factor) { _internal->setScaleFactor(factor); }

    AssetStore& soundManager() { return *_sounds; }

private:
    friend GameAssetManager& assets();

    void load(AssetStore::Progress onProgress);
    void free(const std::string& set);
    void loadCardPicture(const std::string& name, Image& shown);

    Ref<AssetStore> _internal, _external, _sounds, _particles;
    Ref<BitmapFont> _font;
    std::map<std::string, int> _holders; // of each set
    std::map<std::string, std::set<std::string>> _downloads; // paths of the files of each name
    std::vector<std::string> _asked; // sets that the next load brings
    std::map<std::string, std::vector<Weak<Image>>> _cardsAwaited; // pictures that still show the stand-in
};

GameAssetManager& assets();
