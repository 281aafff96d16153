#include "toolkit/DelayLoader.h"

#include "core/Stage.h"
#include "toolkit/GameAssetManager.h"

#include <algorithm>

namespace {

// Never destroyed: what the callbacks hold may reach for objects that are gone at the program's end.
std::vector<Ref<DelayLoader>>& queue()
{
    static auto& all = *new std::vector<Ref<DelayLoader>>;
    return all;
}

} // namespace

void DelayLoader::build()
{
    Object::build();
    queue().emplace_back(this);
}

void DelayLoader::commit()
{
    if (queue().size() == 1)
        load();
}

void DelayLoader::load()
{
    stage().addConnectionLoading();
    const bool isThere = std::ranges::all_of(_sets, GameAssetManager::checkTexture);
    for (const std::string& set : _sets)
        assets().enqueueAtf(set); // holds it, also when it is there
    if (isThere)
        complete();
    else
        assets().loadQueue([this](double ratio) {
            if (ratio == 1)
                complete();
        });
}

void DelayLoader::complete()
{
    const Ref<DelayLoader> self(this);
    stage().removeConnectionLoading();
    if (_callback)
        _callback();
    std::erase(queue(), self);
    if (!queue().empty())
        queue().back()->load();
}
