#pragma once

#include "engine/Object.h"
#include "engine/display/Texture.h"

#include <functional>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

// Files in memory, found by name: textures, atlases, XML documents and sounds. An asset is named
// after its file, without folder and extension, or as said when it is queued; a new one replaces
// the one that has the name.
//
// A picture and its atlas description belong together by their name, whichever comes first.
class AssetStore : public Object {
public:
    using Document = std::shared_ptr<const pugi::xml_document>;
    using Sound = std::shared_ptr<const std::string>; // compressed, as the file has it
    using Progress = std::function<void(double ratio)>;

    explicit AssetStore(double scaleFactor = 1) : _scaleFactor(scaleFactor) { }

    // Textures loaded from now on report their pixels divided by this factor as their size.
    double scaleFactor() const { return _scaleFactor; }
    void setScaleFactor(double factor) { _scaleFactor = factor; }

    // Whether these bytes are what the name of their file promises. It takes as long as loading them.
    static bool canRead(const std::string& path, const std::string& bytes);

    void enqueue(const std::string& path, const std::string& name = "");
    bool hasQueued() const { return !_queue.empty(); }
    // Loads what was queued so far, in the background. The last call says 1, and only that one; it
    // comes on a later step, or at once when nothing was queued. Missing and damaged files are
    // passed over.
    void loadQueue(Progress onProgress = {});

    // Among single pictures and the parts of all atlases, the one loaded last. Null: no such name.
    Ref<Texture> texture(std::string_view name) const;
    // All whose names begin so, ordered by name; the order ignores case, the beginning does not.
    std::vector<Ref<Texture>> textures(std::string_view beginning) const;
    bool hasAtlas(std::string_view name) const { return _atlases.contains(name); }
    Document document(std::string_view name) const;
    Sound sound(std::string_view name) const;

    // Both free the graphics memory; nothing happens when the name is not there.
    void removeAtlas(std::string_view name);
    void removeTexture(std::string_view name);

    // What another store has loaded under this name comes here too.
    void takeAtlas(const AssetStore& other, std::string_view name);

private:
    struct File {
        std::string path, name;
    };
    struct Sheet {
        Ref<Texture> texture;
        unsigned order = 0; // of loading; the latest one wins
        std::vector<std::string> parts; // names in an atlas
    };
    struct Known {
        Ref<Texture> texture;
        unsigned order;
        std::string owner; // the sheet from which it comes
    };
    template <class T>
    using Names = std::map<std::string, T, std::less<>>;

    static std::function<void(AssetStore&)> read(const File& file, double scaleFactor, bool mayBePacked);

    void addTexture(const std::string& name, Ref<Texture> texture);
    void addDocument(const std::string& name, Document document);
    void pair(const std::string& name);
    void know(const std::string& name, const Known& known);
    void forget(const std::string& name, std::string_view owner);
    void drop(Names<Sheet>& sheets, std::string_view name);

    double _scaleFactor;
    unsigned _order = 0;
    std::vector<File> _queue;
    Names<Sheet> _pictures; // without a description
    Names<Sheet> _atlases;
    Names<std::vector<Known>> _known; // every texture by its own name
    Names<Document> _documents;
    Names<Sound> _sounds;
};
