#include "items/ItemsRoom.h"

#include "hub/EntryPoints.h"
#include "items/BagPanel.h"
#include "items/BoxPanel.h"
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

}

void registerItemsRoom()
{
    registerBag();
    registerChests();
}
