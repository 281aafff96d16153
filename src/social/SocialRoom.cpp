#include "social/SocialRoom.h"

#include "core/DataModel.h"
#include "core/NewDay.h"
#include "core/SignOut.h"
#include "hub/EntryPoints.h"
#include "social/AutoMailPlugin.h"
#include "social/CheckMailPanel.h"
#include "social/FamilyApplyPanel.h"
#include "social/FamilyController.h"
#include "social/FamilyListPanel.h"
#include "social/FamilyMainPanel.h"
#include "social/FamilyMenbersPanel.h"
#include "social/FamilyPanel.h"
#include "social/FamilyShopPanel.h"
#include "social/FriendController.h"
#include "social/FriendPanel.h"
#include "social/MailController.h"
#include "social/MailPanel.h"
#include "social/NationalWarController.h"
#include "social/NationalWarPanel.h"
#include "social/SearchFriendPanel.h"
#include "social/familyChatPanel.h"
#include "social/familyDonationPanel.h"

namespace {

void registerFriends()
{
    const auto ask = [] { make<FriendController>()->initFriends(); };
    registerAction("initFriends", [ask](const Value&) { ask(); });
    registerEntryPoint({.name = "addFriendPanel",
        .open = askFirst(
            ask, [](const Value&) { return make<FriendPanel>(); },
            [] { return !FriendController::friends().isNull(); })});
    registerEntryPoint({.name = "addSearchPanel", .open = [](const Value&) { return make<SearchFriendPanel>(); }});
    atSignOut(FriendController::clear);
    atNewDay(FriendController::beginDay);
}

void registerMails()
{
    const auto ask = [] {
        MailPanel::page = 0;
        make<MailController>()->initMail();
    };
    registerAction("initMail", [ask](const Value&) { ask(); });
    registerEntryPoint({.name = "addMailPanel",
        .open = askFirst(
            ask, [](const Value&) { return make<MailPanel>(); }, [] { return !DataModel::mails.isNull(); })});
    // The value is the mail.
    registerEntryPoint(
        {.name = "addCheckMailPanel", .open = [](const Value& mail) { return make<CheckMailPanel>(mail); }});
    atSignOut([] { AutoMailPlugin::getInstance().dispose(); });
}

template <class Panel>
OpenPanel withList(void (FamilyController::*ask)())
{
    return askFirst(
        [ask] { (make<FamilyController>().get()->*ask)(); }, [](const Value& rows) { return make<Panel>(rows); });
}

// Who has no guild, or doesn't know yet that one has taken him, is led where "Family" leads.
void registerForMembers(const char* name, OpenPanel open)
{
    const auto openForMember = [open = std::move(open)](const Value& value) -> Ref<BasePanel> {
        if (DataModel::familyObject)
            return open(value);
        make<FamilyController>()->initFamily();
        return nullptr;
    };
    registerEntryPoint({.name = name, .open = openForMember});
}

template <class Panel>
void registerForMembers(const char* name)
{
    registerForMembers(name, [](const Value&) { return make<Panel>(); });
}

void registerGuild()
{
    using Family = FamilyController;
    registerAction("initFamily", [](const Value&) { make<Family>()->initFamily(); });
    registerEntryPoint({.name = "addFamilyMainPanel", .open = [](const Value&) { return make<FamilyMainPanel>(); }});
    registerEntryPoint({.name = "addFamilyListPanel", .open = withList<FamilyListPanel>(&Family::getFamilyList)});
    registerForMembers<FamilyPanel>("addFamilyPanel");
    registerForMembers<familyChatPanel>("addFamilyChatPanel");
    registerForMembers<familyDonationPanel>("addFamilyDonationPanel");
    registerForMembers<FamilyShopPanel>("addFamilyShopPanel");
    registerForMembers("addFamilyRankListPanel", withList<FamilyRankListPanel>(&Family::getRankFamily));
    registerForMembers("addFamilyMenbersPanel", withList<FamilyMenbersPanel>(&Family::getFamilyMenbers));
    registerForMembers("addFamilyApplyListPanel", withList<FamilyApplyPanel>(&Family::getApplyList));
}

void registerCountryWar()
{
    const auto enter = [] { make<NationalWarController>()->enterNationalWar(); };
    registerAction("enterNationalWar", [enter](const Value&) { enter(); });
    registerEntryPoint({.name = "addNationalWarPanel",
        .open = askFirst(enter, [](const Value& entry) { return make<NationalWarPanel>(entry); })});
}

}

void registerSocialRoom()
{
    registerFriends();
    registerMails();
    registerGuild();
    registerCountryWar();
}
