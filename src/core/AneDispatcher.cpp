#include "core/AneDispatcher.h"

#include "engine/storage/LocalStore.h"

#include <random>

namespace {

// 32 letters that nobody can guess: who knows them gets the accounts of this installation.
std::string randomId()
{
    std::random_device random;
    std::string id;
    while (id.size() < 32)
        id += "0123456789abcdef"[random() % 16];
    return id;
}

} // namespace

std::string deviceId()
{
    AneDispatcher* device = aneDispatcher();
    const std::string own = device ? device->GetDeviceId() : "";
    // Some devices answer with zeros only.
    if (own.find_first_not_of('0') != own.npos)
        return own;
    // For the whole run, also where the device has no room to keep it.
    static const std::string kept = [] {
        LocalStore store("device");
        if (store["id"].text().empty())
            store.set({{"id", randomId()}});
        return store["id"].text();
    }();
    return kept;
}
