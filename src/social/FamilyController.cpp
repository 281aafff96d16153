#include "social/FamilyController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

enum Text {
    Founded = 19013,
    Applied = 19014,
    NotApplied = 19015,
    Dissolved = 19016,
    ThankYou = 19017,
    Bought = 19108,
};

void keepFamily(const Value& data)
{
    if (data["family"].isSet())
        DataModel::familyObject = make<FamilyObject>(data["family"]);
}

// Who was made a manager, or is one no longer. The reply lists only the members.
void keepManager(const Value& member, bool isManager)
{
    if (!DataModel::familyObject)
        return;
    Value managers = Value::list();
    for (const Value& manager : DataModel::familyObject->manager.items())
        if (!manager.same(member))
            managers.push(manager);
    if (isManager)
        managers.push(member);
    DataModel::familyObject->manager = managers;
}

void leaveFamily()
{
    DataModel::familyObject = nullptr;
    hub().open("addMainPanel");
}

void tell(Text text)
{
    stage().addNewMsgBoxPanel(getText(text), FamilyBox::Yes);
}

}

void FamilyController::initFamily()
{
    call("family/init", [](const Value& data) {
        keepFamily(data);
        hub().open(data["family"].isSet() ? "addFamilyPanel" : "addFamilyMainPanel");
    });
}

// Where the reply got lost, the guild may be there, and paid for.
void FamilyController::createFamily(const std::string& name)
{
    on(GameEvent::ConnectionError, [] { make<FamilyController>()->initFamily(); });
    call(
        "family/createFamily",
        [](const Value& data) {
            if (data["family"].isSet())
                stage().addNewMsgBoxPanel(getText(Founded), FamilyBox::Yes, [data] {
                    keepFamily(data);
                    hub().open("addFamilyPanel");
                });
        },
        Value::object({{"fname", name}}));
}

void FamilyController::openList(const std::string& command, std::string_view key, std::string_view entryPoint)
{
    call(command, [key, entryPoint](const Value& data) {
        if (data[key].truthy())
            hub().open(entryPoint, data[key]);
    });
}

void FamilyController::getFamilyList()
{
    openList("family/familyList", "familylist", "addFamilyListPanel");
}

void FamilyController::getRankFamily()
{
    openList("family/familyList", "familylist", "addFamilyRankListPanel");
}

void FamilyController::getFamilyMenbers()
{
    openList("family/getMenbers", "menbers", "addFamilyMenbersPanel");
}

void FamilyController::getApplyList()
{
    openList("family/getapply", "apply", "addFamilyApplyListPanel");
}

void FamilyController::sendApply(const Value& guild)
{
    call(
        "family/apply", [](const Value& data) { tell(data["apply_res"].isSet() ? Applied : NotApplied); },
        Value::object({{"fid", guild}}));
}

void FamilyController::submitNotice(const std::string& notice)
{
    call("family/submitNotice", keepFamily, Value::object({{"text", notice}}));
}

// Where the reply got lost, the guild may be gone all the same, and so may he, below.
void FamilyController::dissolvefamily()
{
    on(GameEvent::ConnectionError, [] { make<FamilyController>()->initFamily(); });
    call("family/dissolve", [](const Value& data) {
        if (!data["res"].isSet())
            return;
        stage().addMsgboxPanel(getText(Dissolved), Box::Ok);
        leaveFamily();
    });
}

void FamilyController::quitFamily()
{
    on(GameEvent::ConnectionError, [] { make<FamilyController>()->initFamily(); });
    call("family/quit", [](const Value& data) {
        if (data["res"].isSet())
            leaveFamily();
    });
}

// Where the reply got lost, the list tells how it ended, also below.
void FamilyController::setManager(const Value& member, bool isToBe)
{
    on(GameEvent::ConnectionError, [] { make<FamilyController>()->getFamilyMenbers(); });
    call(
        "family/setManager",
        [member, isToBe](const Value& data) {
            if (data["menbers"].isSet())
                keepManager(member, isToBe);
        },
        Value::object({{"id", member}, {"action", isToBe ? "up" : "down"}}));
}

void FamilyController::kickFamily(const Value& member)
{
    on(GameEvent::ConnectionError, [] { make<FamilyController>()->getFamilyMenbers(); });
    call("family/kick", {}, Value::object({{"id", member}}));
}

void FamilyController::submitApplyRes(const Value& applicant, bool isAccepted)
{
    on(GameEvent::ConnectionError, [] { make<FamilyController>()->getApplyList(); });
    call("family/applyRes", keepFamily, Value::object({{"id", applicant}, {"action", isAccepted}}));
}

void FamilyController::Devote(Gift gift, int tier)
{
    call(
        "family/devote",
        [](const Value& data) {
            BagUtil::put(data["bag_change"], RewardForm::First, BagUtil::putGoodsRecord);
            keepFamily(data);
            if (data["family"].isSet())
                tell(ThankYou);
        },
        Value::object({{"index", tier}, {"type", gift == Gift::Gems ? "gem" : "ore"}}));
}

void FamilyController::initFamilyShopInfo()
{
    call("family/initFamilyShop", {});
}

void FamilyController::buyItemUseDevote(const Value& offer)
{
    call(
        "family/buyItem",
        [](const Value& data) {
            keepFamily(data);
            BagUtil::put(data["bag_change"], RewardForm::List, BagUtil::putGoodsRecord);
            if (data["buyInfo"].isSet())
                stage().addMsgboxPanel(getText(Bought), Box::Ok);
        },
        Value::object({{"id", offer}, {"shop_num", 1}}));
}
