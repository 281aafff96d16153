#include "core/DataModel.h"
#include "drive/Widgets.h"
#include "toolkit/GameFrame.h"
#include "toolkit/RareHandler.h"

namespace {

// A piece of equipment that the player owns, awakened and with two jewels.
int ownEquipment(int kind)
{
    constexpr int id = 7;
    DataModel::roleEquipList.set(id,
        Value::object(
            {{"id", id}, {"equip_id", kind}, {"juexing_level", 8}, {"jewel_id", Value::list({800101, 0, 800101})}}));
    return id;
}

// Framed icons: items of rising rarity, an own piece of equipment, a jewel, and heroes.
const WidgetScene frames("frames", [](GameLayer& layer) {
    const char* items[] = {"item_2041001", "item_2043001", "item_2072000", "item_2046001"};
    for (int i = 0; i < 4; ++i)
        layer.setFrame(items[i], 90 + 150 * i, 80, i == 0 ? "" : std::to_string(i + 2));
    layer.setFrame("equip_50301", 90, 230, "3")->addEquipID(ownEquipment(50301));
    layer.setFrame("jewel_800101", 240, 230, "2", true, "", false, true);
    layer.setFrame("frame_hero_40009", 390, 230, RareHandler::getCardItemRareBig(40009, 1));
    layer.setFrame("item_2043002", 540, 230, "5", true, "", true);
    layer.setFremeB("scroll_hero_40009", 90, 400, RareHandler::getCardItemRareSmall(40009, 1));
    layer.setFremeB("scroll_hero_40001", 240, 400, RareHandler::getCardItemRareSmall(40001))->heroImageBig();
    layer.setFremeS("frame_hero_40030", 390, 400, RareHandler::getCardItemRareBig(40030, 0, 1));
});

} // namespace
