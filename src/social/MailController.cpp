#include "social/MailController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

constexpr int Received = 10021; // text

void takeAwards(const Value& award)
{
    BagUtil::put(award["bag_change"], RewardForm::List, BagUtil::putItemRecord);
    BagUtil::put(award["jewel_change"], RewardForm::Wrapped, BagUtil::putJewelRecord);
    BagUtil::put(award["equip_change"], RewardForm::List, BagUtil::putEquipRecord);
    BagUtil::put(award["summon_change"], RewardForm::List, BagUtil::putSummonRecord);
    BagUtil::put(award["summonskill_change"], RewardForm::List, BagUtil::putSummonSkillRecord);
    BagUtil::put(award["card_change"], RewardForm::List, BagUtil::putCardUpdate);
}

std::string namesOf(const Value& awards)
{
    return getText(Received) + '\n' + BagUtil::withoutLastSeparator(BagUtil::awardText(awards, " x", "，"));
}

void takeBox(const Value& reply)
{
    if (reply["mails"].isList()) {
        DataModel::mails = reply["mails"];
        hub().dataChanged("mails"); // at once: told later, the list that opens now would stop sliding in
        hub().open("addMailPanel");
    }
    DataModel::gameUserObject->isMail = reply["isMail"].isSet();
}

void take(const Value& reply, const BaseController::Action& confirmed = {})
{
    takeAwards(reply["award"]);
    const Value awards = reply["award_detail"];
    if (!reply["award"].isNull() && (awards.isList() || awards.isObject())) {
        const bool isAuto = confirmed != nullptr;
        stage().addMsgboxPanel(namesOf(awards), Box::Ok, confirmed, {}, isAuto);
    }
    takeBox(reply);
}

} // namespace

// An empty object of awards is one, too: the mail has to be accepted.
bool MailController::hasAwards(const Value& mail)
{
    return !mail["award"].isList() || !mail["award"].empty();
}

void MailController::initMail()
{
    call("init/initMail", [](const Value& reply) { take(reply); });
}

void MailController::getMail(const Value& key)
{
    order("init/getMail", key);
}

void MailController::delMail(const Value& key)
{
    order("init/delMail", key);
}

void MailController::getAutoMail(const Value& key, Action confirmed)
{
    order("init/getMail", key, std::move(confirmed));
}

void MailController::order(const std::string& command, const Value& key, Action confirmed)
{
    // The mail may be gone, and only the reply got lost.
    once(GameEvent::ConnectionError, [] { make<MailController>()->initMail(); });
    call(
        command, [confirmed = std::move(confirmed)](const Value& reply) { take(reply, confirmed); },
        Value::object({{"key", key}}));
}
