#include "toolkit/AssetURLLoader.h"

#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/Worker.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "engine/storage/Files.h"
#include "toolkit/GameAssetManager.h"

#include <algorithm>
#include <cctype>

namespace {

enum Text { DownloadFailed = 10012, Loading = 10167, Downloading = 10168 };

constexpr const char* FirstVersion = "1"; // of addresses that tell none

} // namespace

std::optional<AssetURLLoader::File> AssetURLLoader::fileAt(const std::string& url)
{
    const std::size_t query = url.find('?');
    const std::string address = url.substr(0, query);
    std::string name = address.substr(address.rfind('/') + 1);
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    const std::string extension = name.substr(name.rfind('.') + 1);
    if (!isSafeName(name) || !isSafeName(extension))
        return {};
    return File{
        .url = url,
        .name = name,
        .version = query == url.npos ? FirstVersion : url.substr(query + 1),
        .path = privatePath(extension + '/' + name),
        .asset = name.substr(0, name.find('.')),
        .isSound = extension == "mp3",
    };
}

void AssetURLLoader::loadConfig(const std::string& configUrl)
{
    sendHttp({
        .url = configUrl,
        .onComplete = whileAlive(this,
            [this](const std::string& body) {
                for (const Value& url : parseJson(body).value_or(Value()).items())
                    _urls.push_back(url.text());
                loadNext();
            }),
        .onError = whileAlive(this, [this](const std::string&) { loadNext(); }),
    });
}

std::string AssetURLLoader::loadPercent() const
{
    if (_position == 0)
        return "";
    return std::to_string(static_cast<int>(_percent)) + "%  " + getText(_isStored ? Loading : Downloading)
        + std::to_string(_position) + '/' + std::to_string(_urls.size());
}

void AssetURLLoader::loadNext()
{
    std::optional<File> file;
    while (!file && _position < _urls.size())
        file = fileAt(_urls[_position++]);
    if (!file) {
        std::exchange(_completed, {})(); // may end this loader
        return;
    }
    _percent = 0;
    _isStored = _versions[file->name].text() == file->version && fileExists(file->path);
    if (_isStored)
        use(*file);
    else
        download(*file);
}

void AssetURLLoader::download(const File& file)
{
    sendHttp({
        .url = file.url,
        .onProgress = whileAlive(
            this, [this](double received, double total) { _percent = total > 0 ? received * 100 / total : 0; }),
        .onComplete = whileAlive(this, [this, file](std::string body) { store(file, std::move(body)); }),
        .onError = whileAlive(this, [this](const std::string&) { passOver(); }),
    });
}

// Some networks answer with a page of their own: it must not take the place of the file.
void AssetURLLoader::store(const File& file, std::string body)
{
    enum Outcome { Damaged, Stored, NoRoom };
    const auto work = [path = file.path, body = std::move(body)] {
        return !AssetStore::canRead(path, body) ? Damaged : writeFile(path, body) ? Stored : NoRoom;
    };
    runInBackground(work, whileAlive(this, [this, file](Outcome outcome) {
        if (outcome == Damaged) {
            passOver();
            return;
        }
        if (outcome == Stored)
            _versions.set({{file.name, file.version}});
        use(file);
    }));
}

void AssetURLLoader::passOver()
{
    stage().addMsgboxPanel(getText(DownloadFailed), Box::Ok);
    loadNext();
}

void AssetURLLoader::use(const File& file)
{
    const auto onProgress = whileAlive(this, [this](double ratio) {
        _percent = ratio * 100;
        if (ratio == 1)
            loadNext();
    });
    if (file.isSound) {
        assets().soundManager().enqueue(file.path, file.asset);
        assets().soundManager().loadQueue(onProgress);
    } else {
        assets().addDownload(file.path, file.asset, onProgress);
    }
}
