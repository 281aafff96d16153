#pragma once

#include "core/BaseController.h"

#include <string>

// What the player does with his guild. A reply with the guild's record replaces `DataModel::familyObject`;
// those with a list open its screen.
class FamilyController : public BaseController {
public:
    void initFamily(); // opens the guild's home, or the screen for those who have none
    void createFamily(const std::string& name);
    void getFamilyList(); // to join one of them
    void getRankFamily(); // the same list, for members
    void sendApply(const Value& guild);
    void submitNotice(const std::string& notice);
    void dissolvefamily();
    void quitFamily();

    void getFamilyMenbers();
    // The reply of these two has the new list under "menbers".
    void setManager(const Value& member, bool isToBe);
    void kickFamily(const Value& member);

    void getApplyList();
    void submitApplyRes(const Value& applicant, bool isAccepted); // the reply's "apply" is the new list

    enum class Gift { Gems, Ore };
    void Devote(Gift gift, int tier); // tiers begin at 0

    void initFamilyShopInfo();
    void buyItemUseDevote(const Value& offer); // one of them

private:
    void openList(const std::string& command, std::string_view key, std::string_view entryPoint);
};
