#include "engine/assets/AssetStore.h"

#include "engine/Worker.h"
#include "engine/assets/ImageFile.h"
#include "engine/display/DrawingContext.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <cctype>
#include <filesystem>

namespace {

bool comesBefore(const std::string& a, const std::string& b)
{
    return std::ranges::lexicographical_compare(
        a, b, {}, [](unsigned char c) { return std::tolower(c); }, [](unsigned char c) { return std::tolower(c); });
}

Rectangle readRectangle(const pugi::xml_node& node, const char* x, const char* y, const char* width, const char* height)
{
    return {node.attribute(x).as_double(), node.attribute(y).as_double(), node.attribute(width).as_double(),
        node.attribute(height).as_double()};
}

std::string extensionOf(const std::string& path)
{
    return std::filesystem::path(path).extension().string();
}

bool isSound(const std::string& extension)
{
    return extension == ".mp3" || extension == ".ogg" || extension == ".wav";
}

// A PNG, or the file for the graphics chip that lies beside it. Art without one is taken as it is; so a
// downloaded picture takes the place of a shipped one, whatever else was shipped with that.
std::optional<Picture> readPicture(const std::string& path, bool mayBePacked)
{
    if (mayBePacked)
        if (auto bytes = readFile(std::filesystem::path(path).replace_extension("astc").string()))
            if (auto packed = readAstc(std::move(*bytes)))
                return std::move(*packed);
    const auto bytes = readFile(path);
    auto bitmap = bytes ? readPng(*bytes) : std::nullopt;
    if (!bitmap)
        return {};
    bitmap->premultiply();
    return std::move(*bitmap);
}

} // namespace

bool AssetStore::canRead(const std::string& path, const std::string& bytes)
{
    const std::string extension = extensionOf(path);
    if (extension == ".png")
        return readPng(bytes).has_value();
    if (isSound(extension)) {
        const bool isFrame = bytes.size() > 1 && bytes[0] == '\xff' && (bytes[1] & 0xe0) == 0xe0;
        return extension == ".ogg" ? bytes.starts_with("OggS")
            : extension == ".wav"  ? bytes.starts_with("RIFF")
                                   : isFrame || bytes.starts_with("ID3");
    }
    // Web pages may be good XML, too.
    pugi::xml_document document;
    return document.load_buffer(bytes.data(), bytes.size()) && !document.child("html") && !document.child("HTML");
}

void AssetStore::enqueue(const std::string& path, const std::string& name)
{
    _queue.push_back({path, name.empty() ? std::filesystem::path(path).stem().string() : name});
}

void AssetStore::loadQueue(Progress onProgress)
{
    if (!onProgress)
        onProgress = [](double) {};
    const auto files = std::exchange(_queue, {});
    if (files.empty()) {
        onProgress(1);
        return;
    }
    const auto total = files.size();
    const auto left = std::make_shared<std::size_t>(total);
    const auto progress = std::make_shared<Progress>(std::move(onProgress));
    const Weak<AssetStore> self(this);
    for (const File& file : files) {
        runInBackground([file, factor = _scaleFactor,
                            mayBePacked = DrawingContext::takesAstc()] { return read(file, factor, mayBePacked); },
            [self, left, total, progress](const std::function<void(AssetStore&)>& put) {
                if (const Ref<AssetStore> store = self.get(); store && put)
                    put(*store);
                --*left;
                (*progress)(1 - static_cast<double>(*left) / total);
            });
    }
}

// Runs in the background. What it returns puts the asset into the store, on the main thread.
std::function<void(AssetStore&)> AssetStore::read(const File& file, double scaleFactor, bool mayBePacked)
{
    const auto& [path, name] = file;
    const std::string extension = extensionOf(path);
    if (extension == ".png") {
        auto picture = std::make_shared<std::optional<Picture>>(readPicture(path, mayBePacked));
        if (!*picture)
            return {};
        return [=](AssetStore& store) {
            const auto readAgain = [=] { return readPicture(path, mayBePacked).value_or(Bitmap{}); };
            store.addTexture(name, Texture::fromPicture(std::move(**picture), scaleFactor, readAgain));
        };
    }
    auto bytes = readFile(path);
    if (!bytes)
        return {};
    if (isSound(extension)) {
        Sound sound = std::make_shared<const std::string>(std::move(*bytes));
        return [=](AssetStore& store) { store._sounds[name] = sound; };
    }
    auto document = std::make_shared<pugi::xml_document>();
    if (!document->load_buffer(bytes->data(), bytes->size()))
        return {};
    return [=](AssetStore& store) { store.addDocument(name, document); };
}

void AssetStore::addTexture(const std::string& name, Ref<Texture> texture)
{
    texture->setName(name);
    drop(_pictures, name);
    _pictures[name] = {texture, ++_order, {}};
    know(name, {texture, _order, name});
    pair(name);
}

void AssetStore::addDocument(const std::string& name, Document document)
{
    _documents[name] = std::move(document);
    pair(name);
}

// Cuts a picture into the parts that its description names, as soon as both are there.
void AssetStore::pair(const std::string& name)
{
    const auto picture = _pictures.find(name);
    const auto document = _documents.find(name);
    if (picture == _pictures.end() || document == _documents.end())
        return;
    const pugi::xml_node atlas = document->second->child("TextureAtlas");
    if (!atlas)
        return;

    Sheet sheet = std::move(picture->second);
    _pictures.erase(picture);
    forget(name, name);
    drop(_atlases, name);

    const Rectangle whole{
        0, 0, sheet.texture->width() * sheet.texture->scale(), sheet.texture->height() * sheet.texture->scale()};
    for (const pugi::xml_node& part : atlas.children("SubTexture")) {
        const Rectangle region = readRectangle(part, "x", "y", "width", "height");
        const Rectangle frame = readRectangle(part, "frameX", "frameY", "frameWidth", "frameHeight");
        const Rectangle inside = region.intersection(whole);
        if (region.empty() || inside.width < region.width || inside.height < region.height)
            continue;
        const std::string partName = part.attribute("name").as_string();
        auto texture = sheet.texture->part(region, frame);
        texture->setName(partName);
        know(partName, {texture, sheet.order, name});
        sheet.parts.push_back(partName);
    }
    _documents.erase(name);
    _atlases[name] = std::move(sheet);
}

void AssetStore::know(const std::string& name, const Known& known)
{
    auto& all = _known[name];
    all.insert(std::ranges::upper_bound(all, known.order, {}, &Known::order), known);
}

void AssetStore::forget(const std::string& name, std::string_view owner)
{
    const auto found = _known.find(name);
    if (found == _known.end())
        return;
    std::erase_if(found->second, [&](const Known& known) { return known.owner == owner; });
    if (found->second.empty())
        _known.erase(found);
}

void AssetStore::drop(Names<Sheet>& sheets, std::string_view name)
{
    const auto found = sheets.find(name);
    if (found == sheets.end())
        return;
    const Sheet sheet = std::move(found->second);
    sheets.erase(found);
    const std::string owner(name);
    forget(owner, owner);
    for (const std::string& part : sheet.parts)
        forget(part, owner);
    sheet.texture->release();
}

Ref<Texture> AssetStore::texture(std::string_view name) const
{
    const auto found = _known.find(name);
    return found == _known.end() ? nullptr : found->second.back().texture;
}

std::vector<Ref<Texture>> AssetStore::textures(std::string_view beginning) const
{
    std::vector<Ref<Texture>> found;
    for (auto known = _known.lower_bound(beginning); known != _known.end() && known->first.starts_with(beginning);
         ++known)
        found.push_back(known->second.back().texture);
    std::ranges::stable_sort(
        found, comesBefore, [](const Ref<Texture>& texture) -> const std::string& { return texture->name(); });
    return found;
}

AssetStore::Document AssetStore::document(std::string_view name) const
{
    const auto found = _documents.find(name);
    return found == _documents.end() ? nullptr : found->second;
}

AssetStore::Sound AssetStore::sound(std::string_view name) const
{
    const auto found = _sounds.find(name);
    return found == _sounds.end() ? nullptr : found->second;
}

void AssetStore::removeAtlas(std::string_view name)
{
    drop(_atlases, name);
}

void AssetStore::removeTexture(std::string_view name)
{
    drop(_pictures, name);
}

void AssetStore::takeAtlas(const AssetStore& other, std::string_view name)
{
    const auto found = other._atlases.find(name);
    if (found == other._atlases.end())
        return;
    const std::string owner(name);
    drop(_atlases, name);
    Sheet sheet = found->second;
    sheet.order = ++_order;
    for (const std::string& part : sheet.parts)
        know(part, {other.texture(part), sheet.order, owner});
    _atlases[owner] = std::move(sheet);
}
