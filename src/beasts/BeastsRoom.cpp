#include "beasts/BeastsRoom.h"

#include "beasts/BeastInheritPanel.h"
#include "beasts/BeastPanel.h"
#include "beasts/BeastPointPanel.h"
#include "beasts/BeastSealNinjaPanel.h"
#include "beasts/SummonInfoPanel.h"
#include "beasts/ZhaoShowPanel.h"
#include "beasts/ZhaojinjiePanel.h"
#include "beasts/ZhaoshengjiPanel.h"
#include "beasts/ZhaoshengxingPanel.h"
#include "beasts/zhaoChoosePanel.h"
#include "core/DataModel.h"
#include "core/NewDay.h"
#include "core/SignOut.h"
#include "core/Stage.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"

namespace {

// The summon screens show the one that a caller names, or the strongest. False, with the reason in a box, for
// players without any.
bool chooseSummon(const Value& named)
{
    Value summon = DataModel::rolesummonlist[named];
    if (summon.isNull())
        summon = DataModel::getRoleBattleSummon();
    if (!summon.isNull())
        summonScrollPanel::curID = summon["id"].text();
    else if (isOpen("open_summon", GateForm::MessageBox))
        stage().addMsgboxPanel("Let's collect the Summon Beast  first!", Box::Ok);
    return !summon.isNull();
}

template <class Panel>
void registerSummonScreen(const char* name)
{
    registerEntryPoint({.name = name,
        .open = [](const Value& summon) -> Ref<BasePanel> { return chooseSummon(summon) ? make<Panel>() : nullptr; }});
}

void registerSummons()
{
    registerSummonScreen<ZhaoShowPanel>("addZhaohuanshou");
    registerSummonScreen<ZhaoshengjiPanel>("addZhaoshengjiPanel");
    registerSummonScreen<ZhaoshengxingPanel>("addZhaoshengxingPanel");
    registerEntryPoint({.name = "addZhaoshengjiePanel", .open = [](const Value& summon) -> Ref<BasePanel> {
                            return chooseSummon(summon) ? make<ZhaojinjiePanel>(summonScrollPanel::curID) : nullptr;
                        }});
    registerAction("addSummonnfo", [](const Value& who) {
        if (const Value summon = DataModel::rolesummonlist[who["hid"]]; !summon.isNull())
            GameMain::instance()->addSheet(make<SummonInfoPanel>(summon));
    });
    registerEntryPoint({.name = "addZhaoChoosePanel", .open = [](const Value& hero) {
                            zhaoChoosePanel::curHeroId = ScrollPanel::curHeroId = heroOr(hero);
                            return make<zhaoChoosePanel>();
                        }});
    registerEntryPoint({.name = "addSummonChoosePanel", .open = [](const Value&) {
                            SummonChoosePanel::curHeroId = zhaoChoosePanel::curHeroId;
                            return make<SummonChoosePanel>();
                        }});
    atSignOut([] {
        summonScrollPanel::curID.clear();
        zhaoChoosePanel::curHeroId.clear();
        SummonChoosePanel::curHeroId.clear();
        SummonChoosePanel::num = 0;
    });
}

void registerBeasts()
{
    const auto ask = [] { make<BeastController>()->getBeastInfo(); };
    registerAction("getBeastInfo", [ask](const Value&) { ask(); });
    registerEntryPoint({.name = "addBeastPanel",
        .open = askFirst(
            ask, [](const Value&) { return make<BeastPanel>(); }, [] { return BeastPanel::isInformed; })});
    atSignOut([] { BeastPanel::isInformed = false; });
    atNewDay([] { BeastPanel::growCount = 0; });
    registerEntryPoint({.name = "addBeastPointPanel", .open = [](const Value&) { return make<BeastPointPanel>(); }});
}

void registerSealing()
{
    registerEntryPoint({.name = "beastSeal", .open = [](const Value&) { return make<BeastSealNinjaPanel>(); }});
    registerEntryPoint({.name = "beastNinja", .open = [](const Value&) { return make<BeastNinjaPanel>(); }});
    registerEntryPoint({.name = "beastChooser", .open = [](const Value&) { return make<BeastChooserPanel>(); }});
    atSignOut([] {
        BeastSealNinjaPanel::ninjaContainer.clear();
        BeastSealNinjaPanel::beastSeal = 0;
    });
}

void registerInheritance()
{
    // Who comes back from the picker ("chooser") finds what he has picked so far.
    registerEntryPoint({.name = "beastInheritPanel", .open = [](const Value& from) {
                            if (!from.same("chooser")) {
                                BeastInheritPanel::upBeast.clear();
                                BeastInheritPanel::downBeast.clear();
                            }
                            return make<BeastInheritPanel>();
                        }});
    registerEntryPoint(
        {.name = "beastInheritChooser", .open = [](const Value&) { return make<BeastInheritChooserPanel>(); }});
    atSignOut([] { BeastInheritPanel::inheritObject = BeastInheritPanel::acceptObject = {}; });
}

} // namespace

void registerBeastsRoom()
{
    registerBeasts();
    registerSealing();
    registerInheritance();
    registerSummons();
}
