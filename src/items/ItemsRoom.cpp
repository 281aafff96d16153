#include "items/ItemsRoom.h"

#include "core/SignOut.h"
#include "hub/EntryPoints.h"
#include "items/BagPanel.h"
#include "items/BoxPanel.h"
#include "items/CombinePanel.h"
#include "items/DecEquipAllPanel.h"
#include "items/DecShopPanel.h"
#include "items/DecompositionPanel.h"
#include "items/SellPanel.h"

namespace {

// The value is the place of a tab.
void registerBag()
{
    registerEntryPoint({.name = "addBagPanel", .bar = "bag", .open = [](const Value& category) {
                            return make<BagPanel>(category.toInt());
                        }});
    registerEntryPoint(
        {.name = "addSellPanel", .open = [](const Value& category) { return make<SellPanel>(category.toInt()); }});
}

void registerChests()
{
    registerEntryPoint({.name = "addBoxPanel", .open = [](const Value&) { return make<BoxPanel>(); }});
}

void registerDecomposition()
{
    // With "keep" the pieces that the player has chosen stay in their slots.
    registerEntryPoint({.name = "addDecompositionPanel", .open = [](const Value& slots) {
                            if (!slots.same("keep"))
                                DecompositionPanel::equips.fill(0);
                            return make<DecompositionPanel>();
                        }});
    registerEntryPoint({.name = "addDecEquipAllPanel",
        .open = [](const Value& slot) { return make<DecEquipAllPanel>(slot.toInt()); }});
    registerEntryPoint(
        {.name = "addDecShopPanel", .open = [](const Value& offers) { return make<DecShopPanel>(offers); }});
    atSignOut([] { DecompositionPanel::equips.fill(0); });
}

void registerWorkshop()
{
    registerEntryPoint({.name = "addCombinePanel", .open = [](const Value&) { return make<CombinePanel>(); }});
    atSignOut([] { CombinePanel::combineId.clear(); });
}

}

void registerItemsRoom()
{
    registerBag();
    registerChests();
    registerDecomposition();
    registerWorkshop();
}
