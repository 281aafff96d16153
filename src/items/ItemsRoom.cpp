#include "items/ItemsRoom.h"

#include "core/SignOut.h"
#include "hub/EntryPoints.h"
#include "hub/GameMain.h"
#include "items/BagPanel.h"
#include "items/BoxPanel.h"
#include "items/CombinePanel.h"
#include "items/DecEquipAllPanel.h"
#include "items/DecShopPanel.h"
#include "items/DecompositionController.h"
#include "items/DecompositionPanel.h"
#include "items/EquipRefinePanel.h"
#include "items/EquipShowPanel.h"
#include "items/EquipSmeltPanel.h"
#include "items/EquipStrengthPanel.h"
#include "items/ItemInfoPanel.h"
#include "items/JewelSynthesisPanel.h"
#include "items/JuexingEquipSmeltPanel.h"
#include "items/SellPanel.h"
#include "items/SetJewelPanel.h"
#include "items/WornEquipment.h"

namespace {

constexpr int UsualItem = 2040001; // when nobody says which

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
    registerEntryPoint({.name = "addDecShopPanel",
        .open = askFirst([] { make<DecompositionController>()->enterShop(); },
            [](const Value& offers) { return make<DecShopPanel>(offers); })});
    atSignOut([] { DecompositionPanel::equips.fill(0); });
}

void registerWorkshop()
{
    registerEntryPoint({.name = "addCombinePanel", .open = [](const Value&) { return make<CombinePanel>(); }});
    atSignOut([] { CombinePanel::combineId.clear(); });
}

// A screen whose value is a hero, or a piece of equipment; both are owned ids.
template <class Panel>
void registerForHero(const char* name)
{
    registerEntryPoint({.name = name, .open = [](const Value& hero) { return make<Panel>(plainHeroOr(hero)); }});
}

template <class Panel>
void registerForPiece(const char* name)
{
    registerEntryPoint({.name = name, .open = [](const Value& equip) { return make<Panel>(equip.toInt()); }});
}

void registerEquipment()
{
    registerForHero<EquipShowPanel>("addEquipShowPanel");
    registerForHero<EquipPanel>("addEquipPanel");
    registerForHero<EquipAllPanel>("addEquipAllPanel");
    registerForHero<EquipRefineListPanel>("addEquipRefineListPanel");
    // The value is the piece, or an object with its `id` and `usesGems`.
    registerEntryPoint({.name = "addEquipStrengthPanel", .open = [](const Value& value) {
                            const Value piece = value.isObject() ? value["id"] : value;
                            return make<EquipStrengthPanel>(piece.toInt(), value["usesGems"].isSet());
                        }});
    registerForPiece<EquipRefinePanel>("addEquipRefinePanel");
    // `type`: the place, `hero`: who wears it.
    registerEntryPoint({.name = "addEquipUsePanel", .open = [](const Value& place) {
                            return make<EquipUsePanel>(place["type"].toInt(), plainHeroOr(place["hero"]));
                        }});
    // `itemid`, and the player's own `equip_id` or `jewel_id`. It lies over the screen.
    registerEntryPoint({.name = "addItemInfo", .open = [](const Value& thing) -> Ref<BasePanel> {
                            const Value id = thing["itemid"].truthy() ? thing["itemid"] : Value(UsualItem);
                            GameMain::instance()->addSheet(
                                make<ItemInfoPanel>(id, thing["equip_id"], thing["jewel_id"]));
                            return {};
                        }});
}

void registerSmithy()
{
    registerForHero<JuexingEquipListPanel>("addJuexingEquipListPanel");
    registerForPiece<JuexingEquipSmeltPanel>("addJuexingEquipSmeltPanel");
    registerForHero<EquipSmeltListPanel>("addEquipSmeltListPanel");
    registerForPiece<EquipSmeltPanel>("addEquipSmeltPanel");
}

void registerJewels()
{
    registerForHero<JewelEquipListPanel>("addJewelEquipListPanel");
    registerForPiece<SetJewelPanel>("addSetJewelPanel");
    // `type`: the place of the socket, `equipid`: the piece.
    registerEntryPoint({.name = "addJewelListPanel", .open = [](const Value& socket) {
                            return make<JewelListPanel>(socket["type"].toInt(), socket["equipid"].toInt());
                        }});
    // The value is the piece to whose sockets the exit leads, or an object with that `equip` and the `jewel` that
    // grows.
    registerEntryPoint({.name = "addJewelSynthesisPanel", .open = [](const Value& value) {
                            const Value equip = value.isObject() ? value["equip"] : value;
                            return make<JewelSynthesisPanel>(equip.toInt(), value["jewel"].toInt());
                        }});
}

}

void registerItemsRoom()
{
    registerBag();
    registerChests();
    registerDecomposition();
    registerWorkshop();
    registerEquipment();
    registerSmithy();
    registerJewels();
}
