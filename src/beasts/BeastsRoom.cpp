#include "beasts/BeastsRoom.h"

#include "beasts/BeastPanel.h"
#include "beasts/ZhaoShowPanel.h"
#include "core/DataModel.h"
#include "core/SignOut.h"
#include "core/Stage.h"
#include "hub/EntryPoints.h"

namespace {

// Whoever names no summon sees the strongest one. Null, with the reason in a box, for players without any.
Ref<BasePanel> showSummons(const Value& summon)
{
    std::string& shown = summonScrollPanel::curID;
    if (summon.isNull() || DataModel::rolesummonlist[shown].isNull()) {
        const Value strongest = DataModel::getRoleBattleSummon();
        if (strongest.isNull()) {
            if (isOpen("open_summon", GateForm::MessageBox))
                stage().addMsgboxPanel("Let's collect the Summon Beast  first!", Box::Ok);
            return nullptr;
        }
        shown = strongest["id"].text();
    }
    return make<ZhaoShowPanel>();
}

void registerSummons()
{
    registerEntryPoint({.name = "addZhaohuanshou", .open = showSummons});
    atSignOut([] { summonScrollPanel::curID.clear(); });
}

void registerBeasts()
{
    registerEntryPoint({.name = "getBeastInfo", .open = [](const Value&) {
                            make<BeastController>()->getBeastInfo();
                            return nullptr;
                        }});
    // News may lead here before anybody has asked about today's meals.
    registerEntryPoint({.name = "addBeastPanel", .open = [](const Value&) -> Ref<BasePanel> {
                            if (BeastPanel::isInformed)
                                return make<BeastPanel>();
                            make<BeastController>()->getBeastInfo();
                            return nullptr;
                        }});
    atSignOut([] { BeastPanel::isInformed = false; });
}

} // namespace

void registerBeastsRoom()
{
    registerBeasts();
    registerSummons();
}
