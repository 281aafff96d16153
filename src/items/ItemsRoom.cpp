#include "items/ItemsRoom.h"

#include "core/SignOut.h"
#include "hub/EntryPoints.h"
#include "items/BagPanel.h"
#include "items/BoxPanel.h"
#include "items/CombinePanel.h"
#include "items/DecEquipAllPanel.h"
#include "items/DecShopPanel.h"
#include "items/DecompositionPanel.h"
#include "items/EquipSmeltPanel.h"
#include "items/JewelSynthesisPanel.h"
#include "items/JuexingEquipSmeltPanel.h"
#include "items/SellPanel.h"
#include "items/SetJewelPanel.h"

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

// The value of the lists is a hero, that of the other screens a piece of equipment; both are owned ids.
void registerSmithy()
{
    registerEntryPoint({.name = "addJuexingEquipSmeltPanel",
        .open = [](const Value& equip) { return make<JuexingEquipSmeltPanel>(equip.toInt()); }});
    registerEntryPoint({.name = "addEquipSmeltListPanel",
        .open = [](const Value& hero) { return make<EquipSmeltListPanel>(heroOr(hero)); }});
    registerEntryPoint({.name = "addEquipSmeltPanel",
        .open = [](const Value& equip) { return make<EquipSmeltPanel>(equip.toInt()); }});
}

void registerJewels()
{
    registerEntryPoint({.name = "addJewelEquipListPanel",
        .open = [](const Value& hero) { return make<JewelEquipListPanel>(heroOr(hero)); }});
    registerEntryPoint(
        {.name = "addSetJewelPanel", .open = [](const Value& equip) { return make<SetJewelPanel>(equip.toInt()); }});
    // `type`: the place of the socket, `equipid`: the piece.
    registerEntryPoint({.name = "addJewelListPanel", .open = [](const Value& socket) {
                            return make<JewelListPanel>(socket["type"].toInt(), socket["equipid"].toInt());
                        }});
    // The value is the piece to whose sockets the exit leads.
    registerEntryPoint({.name = "addJewelSynthesisPanel",
        .open = [](const Value& equip) { return make<JewelSynthesisPanel>(equip.toInt()); }});
}

}

void registerItemsRoom()
{
    registerBag();
    registerChests();
    registerDecomposition();
    registerWorkshop();
    registerSmithy();
    registerJewels();
}
