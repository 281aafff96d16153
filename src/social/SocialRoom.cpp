#include "social/SocialRoom.h"

#include "core/DataModel.h"
#include "hub/EntryPoints.h"
#include "social/FamilyController.h"
#include "social/FamilyPanel.h"
#include "social/NationalWarController.h"
#include "social/NationalWarPanel.h"

namespace {

void registerGuild()
{
    const auto ask = [](const Value&) -> Ref<BasePanel> {
        make<FamilyController>()->initFamily();
        return nullptr;
    };
    registerEntryPoint({.name = "initFamily", .open = ask});
    registerEntryPoint({.name = "addFamilyPanel", .open = [ask](const Value& none) -> Ref<BasePanel> {
                            return DataModel::familyObject ? make<FamilyPanel>() : ask(none);
                        }});
}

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
    registerGuild();
    registerCountryWar();
}
