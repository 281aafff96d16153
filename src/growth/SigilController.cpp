#include "growth/SigilController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/CardObject.h"
#include "core/records/SigilObject.h"

namespace {

constexpr const char* Changed = "roleSigilList";

// What the hero's sigils add counts from now on.
void countAgain(const Value& hero)
{
    if (const auto card = DataModel::roleCardList[hero].as<CardObject>())
        card->upValueBySigil();
}

void storeFind(const Value& reply)
{
    if (!SigilController::isSold(reply))
        SigilObject::updateSigil(reply["sigil"]);
    if (reply["spos"].isSet())
        DataModel::sigilPos = reply["spos"].toInt();
    hub().noteChange(Changed);
}

void storeRemoval(const Value& reply)
{
    const Value worn = reply["role_card_sigil"];
    if (const auto sigil = DataModel::roleSigilList[reply["unmount_sigil"]["id"]].as<SigilObject>())
        sigil->resetSigilPos();
    if (const auto hero = DataModel::roleCardList[worn["id"]].as<CardObject>()) {
        if (const Value left = worn["sigils"]; !left.isNull())
            for (unsigned place = 0; place < hero->sigilInfo.size(); ++place)
                hero->sigilInfo[place] = left[place].toInt();
        hero->upValueBySigil();
    }
    hub().noteChange(Changed);
}

} // namespace

bool SigilController::isSold(const Value& reply)
{
    return reply["sell"].toNumber() != 0;
}

void SigilController::seek(const std::string& command, int type)
{
    call(command, storeFind, Value::object({{"type", type}}));
}

void SigilController::seekSigil()
{
    seek("sigil/getSigil", 1);
}

void SigilController::gemPoint()
{
    seek("sigil/toGemPoint", 2);
}

void SigilController::swallowSigil(int id, const Value& eaten)
{
    call(
        "sigil/eat",
        [eaten = eaten.copy()](const Value& reply) {
            const Value grown = reply["change_sigil"];
            if (grown.empty())
                return endAsRefused();
            SigilObject::updateSigil(grown);
            BagUtil::removeRecords(DataModel::roleSigilList, eaten);
            countAgain(grown["role_card_id"]);
            hub().noteChange(Changed);
        },
        Value::object({{"id", id}, {"eat_ids", eaten.copy()}}));
}

void SigilController::mountSigil(int sigil, const std::string& hero, int place)
{
    call(
        "sigil/mount",
        [hero, place](const Value& reply) {
            const Value mounted = reply["mount_sigil"];
            if (mounted.empty())
                return;
            if (const auto card = DataModel::roleCardList[hero].as<CardObject>())
                card->equipSigil(mounted["id"].toInt(), place);
            SigilObject::updateSigil(mounted);
            countAgain(hero);
            hub().noteChange(Changed);
        },
        Value::object({{"mount_id", sigil}, {"card_id", hero}, {"index", place}}));
}

void SigilController::removeCardSigil(int sigil)
{
    call("sigil/unmount", storeRemoval, Value::object({{"unmount_id", sigil}}));
}
