#include "social/SocialRoom.h"

#include "hub/EntryPoints.h"
#include "social/NationalWarController.h"
#include "social/NationalWarPanel.h"

namespace {

void registerCountryWar()
{
    const auto enter = [](const Value&) -> Ref<BasePanel> {
        make<NationalWarController>()->enterNationalWar();
        return nullptr;
    };
    registerEntryPoint({.name = "enterNationalWar", .open = enter});
    // The value is what the server has told for the entry. News know nothing of it: they ask first.
    registerEntryPoint({.name = "addNationalWarPanel", .open = [enter](const Value& entry) -> Ref<BasePanel> {
                            return entry.isNull() ? enter(entry) : make<NationalWarPanel>(entry);
                        }});
}

}

void registerSocialRoom()
{
    registerCountryWar();
}
