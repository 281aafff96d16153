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

// Both ask the server, whose answer opens the screen.
Ref<BasePanel> askForFriends(const Value&)
{
    make<FriendController>()->initFriends();
    return nullptr;
}

Ref<BasePanel> askForMails(const Value&)
{
    MailPanel::page = 0;
    make<MailController>()->initMail();
    return nullptr;
}

// News may open these before the server has told anything.
Ref<BasePanel> openFriends(const Value& none)
{
    return FriendController::friends().isNull() ? askForFriends(none) : make<FriendPanel>();
}

Ref<BasePanel> openMailBox(const Value& none)
{
    return DataModel::mails.isNull() ? askForMails(none) : make<MailPanel>();
}

void registerFriends()
{
    registerEntryPoint({.name = "initFriends", .open = askForFriends});
    registerEntryPoint({.name = "addFriendPanel", .open = openFriends});
    registerEntryPoint({.name = "addSearchPanel", .open = [](const Value&) { return make<SearchFriendPanel>(); }});
    registerEntryPoint({.name = "initMail", .open = askForMails});
    registerEntryPoint({.name = "addMailPanel", .open = openMailBox});
    // The value is the mail.
    registerEntryPoint(
        {.name = "addCheckMailPanel", .open = [](const Value& mail) { return make<CheckMailPanel>(mail); }});
    atSignOut([] {
        FriendController::clear();
        AutoMailPlugin::getInstance().dispose();
    });
    atNewDay(FriendController::beginDay);
}

using Open = std::function<Ref<BasePanel>(const Value&)>;

// A screen of guilds that shows a list. News come without one: the server is asked first.
template <class Panel>
Open withList(void (FamilyController::*ask)())
{
    return [ask](const Value& rows) -> Ref<BasePanel> {
        if (!rows.isNull())
            return make<Panel>(rows);
        (make<FamilyController>().get()->*ask)();
        return nullptr;
    };
}

// Who has no guild, or doesn't know yet that one has taken him, is led where "Family" leads.
void registerForMembers(const char* name, Open open)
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
    registerFriends();
    registerGuild();
    registerCountryWar();
}
