#include "toolkit/GameAssetManager.h"

#include "core/BattleSpeed.h"
#include "core/Stage.h"
#include "engine/Trace.h"
#include "engine/Worker.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/storage/Files.h"
#include "toolkit/BaseSprite.h"

#include <cassert>
#include <cmath>

namespace {

// Pictures of heroes are many and large: each is loaded when it is first shown, and stays.
constexpr std::string_view HeroCards = "card_top_4";
constexpr const char* CardStandIn = "card_top_-1";
constexpr const char* Unknown = "unknown";

constexpr const char* ParticlePath = "path_";
constexpr const char* ParticlePicture = "texture_";
constexpr const char* CommonParticle = "strong";

GameAssetManager* theManager = nullptr;

std::string shippedPicture(const std::string& set)
{
    return shippedPath("assets/atf/" + set + ".png");
}
std::string shippedDescription(const std::string& set)
{
    return shippedPath("assets/xml/" + set + ".xml");
}

std::string withBeginning(const char* beginning, const std::string& name)
{
    return name.find('_') == std::string::npos ? beginning + name : name;
}

// Null unless the store has both, and the definition can be read.
Ref<ParticleSystem> particle(const AssetStore& store, const std::string& path, const std::string& picture)
{
    const auto document = store.document(path);
    const auto texture = store.texture(picture);
    if (!document || !texture)
        return nullptr;
    const auto definition = ParticleDefinition::read(*document);
    return definition ? make<ParticleSystem>(*definition, texture) : nullptr;
}

} // namespace

void AssetHold::release()
{
    for (const std::string& set : std::exchange(_sets, {}))
        if (theManager)
            theManager->removeTextureAtlas(set);
}

GameAssetManager& assets()
{
    assert(theManager);
    return *theManager;
}

GameAssetManager::GameAssetManager(double scaleFactor)
    : _internal(make<AssetStore>(scaleFactor)), _external(make<AssetStore>(scaleFactor)),
      _sounds(make<AssetStore>(scaleFactor)), _particles(make<AssetStore>(scaleFactor))
{
    theManager = this;
    for (const char* folder : {"assets/pex", "assets/png"})
        for (const std::string& file : shippedFiles(folder))
            _particles->enqueue(shippedPath(file));
    _particles->loadQueue([](double ratio) { PEX_LOAD |= ratio == 1; });
}

GameAssetManager::~GameAssetManager()
{
    theManager = nullptr;
}

Ref<Texture> GameAssetManager::getTexture(std::string_view name, bool isCheck)
{
    if (auto texture = assets()._external->texture(name))
        return texture;
    if (auto texture = assets()._internal->texture(name))
        return texture;
    if (!isCheck)
        return nullptr;
    trace("There is no picture \"" + std::string(name) + "\".");
    return assets()._internal->texture(Unknown);
}

Ref<Image> GameAssetManager::getIMG(const std::string& name, bool isFlip, bool isRePivot)
{
    const bool awaited = name.find(HeroCards) != std::string::npos && !checkTexture(name);
    auto image = make<Image>(getTexture(awaited ? CardStandIn : name));
    if (awaited)
        assets().loadCardPicture(name, *image);
    if (isRePivot)
        rePivot(*image);
    if (isFlip)
        image->setScaleX(-1);
    return image;
}

// One load for each name. Images that were made meanwhile get the picture when it is there.
void GameAssetManager::loadCardPicture(const std::string& name, Image& shown)
{
    const auto [awaited, isFirst] = _cardsAwaited.try_emplace(name);
    awaited->second.emplace_back(&shown);
    if (!isFirst || !isSafeName(name))
        return;
    auto loader = make<AssetStore>(1 / design().scale);
    loader->enqueue(shippedPicture(name));
    loader->enqueue(shippedDescription(name));
    loader->loadQueue([loader, name](double ratio) {
        if (ratio < 1 || !theManager)
            return;
        theManager->_internal->takeAtlas(*loader, name);
        const auto texture = getTexture(name, false);
        for (const Weak<Image>& image : std::exchange(theManager->_cardsAwaited[name], {}))
            if (image && texture)
                image->setTexture(texture);
    });
}

Ref<MovieClip> GameAssetManager::getMC(const std::string& name, double fps, bool isRePivot)
{
    // One downloaded frame hides all that came with the game.
    auto frames = assets()._external->textures(name);
    if (frames.empty())
        frames = assets()._internal->textures(name);
    if (frames.empty())
        frames = {getTexture(name)};
    auto clip = make<MovieClip>(std::move(frames), std::floor(fps / battleSpeed().speed));
    if (isRePivot)
        rePivot(*clip);
    return clip;
}

Ref<ParticleSystem> GameAssetManager::getParticle(const std::string& pex, const std::string& png)
{
    const std::string path = withBeginning(ParticlePath, pex), picture = withBeginning(ParticlePicture, png);
    for (const auto& store : {assets()._external, assets()._particles})
        if (auto found = particle(*store, path, picture))
            return found;
    if (pex != CommonParticle || png != CommonParticle)
        return getParticle(CommonParticle, CommonParticle);
    return make<ParticleSystem>(ParticleDefinition(), nullptr);
}

const BitmapFont& GameAssetManager::font()
{
    assert(assets()._font);
    return *assets()._font;
}

void GameAssetManager::enqueuePng(const std::string& set)
{
    // Battles name their sets in the server's record.
    if (!isSafeName(set)) {
        trace("\"" + set + "\" is no name of a texture set.");
        return;
    }
    _asked.push_back(set);
    if (++_holders[set] > 1)
        return;
    _internal->enqueue(shippedPicture(set));
    _internal->enqueue(shippedDescription(set));
    if (const auto files = _downloads.find(set); files != _downloads.end() && !_external->hasAtlas(set))
        for (const std::string& path : files->second)
            _external->enqueue(path, set);
}

void GameAssetManager::addDownload(const std::string& path, const std::string& name, AssetStore::Progress onProgress)
{
    _downloads[name].insert(path);
    _external->enqueue(path, name);
    _external->loadQueue(std::move(onProgress));
}

void GameAssetManager::enqueueFnt(const std::string& set)
{
    _internal->enqueue(shippedPath("assets/font/" + set + ".png"));
    _internal->enqueue(shippedPath("assets/font/" + set + ".fnt"));
}

void GameAssetManager::enqueueXML(const std::string& name)
{
    if (isSafeName(name))
        _internal->enqueue(shippedDescription(name));
}

void GameAssetManager::loadQueue(AssetStore::Progress onProgress)
{
    if (!_asked.empty() || _internal->hasQueued())
        load(std::move(onProgress));
    else if (onProgress)
        onProgress(1);
}

// Files are read in the order in which they were asked for. So when the last job comes back all sets
// are there, also those that somebody else had begun to load.
void GameAssetManager::load(AssetStore::Progress onProgress)
{
    _external->loadQueue();
    _internal->loadQueue([onProgress](double ratio) {
        if (onProgress && ratio < 1)
            onProgress(ratio);
    });
    runInBackground([] { return true; },
        [onProgress, asked = std::exchange(_asked, {})](bool) {
            if (!theManager)
                return;
            for (const std::string& set : asked)
                if (!theManager->_holders.contains(set)) // let go before it had come
                    theManager->free(set);
            if (onProgress)
                onProgress(1);
        });
}

bool GameAssetManager::loadFont()
{
    const auto description = _internal->document("font");
    _font = description ? BitmapFont::read(*description, _internal->texture("font")) : nullptr;
    return static_cast<bool>(_font);
}

void GameAssetManager::removeTextureAtlas(const std::string& set)
{
    const auto holders = _holders.find(set);
    if (holders != _holders.end()) {
        if (--holders->second > 0)
            return;
        _holders.erase(holders);
    }
    free(set);
}

void GameAssetManager::free(const std::string& set)
{
    for (const Ref<AssetStore>& store : {_external, _internal}) {
        store->removeAtlas(set);
        store->removeTexture(set);
    }
}

AssetHold GameAssetManager::hold(std::vector<std::string> sets, std::function<void()> then)
{
    for (const std::string& set : sets)
        enqueuePng(set);
    const bool showsWait = _internal->hasQueued();
    if (showsWait)
        stage().addConnectionLoading();
    load([then = std::move(then), showsWait](double ratio) {
        if (ratio < 1)
            return;
        if (then)
            then();
        if (showsWait)
            stage().removeConnectionLoading();
    });
    return AssetHold(std::move(sets));
}
