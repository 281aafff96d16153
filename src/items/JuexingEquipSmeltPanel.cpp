#include "items/JuexingEquipSmeltPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "items/EquipController.h"
#include "items/OwnedThing.h"

namespace {

// The row of `equipBreakList`.
Value wayOf(const EquipObject& piece)
{
    return DataModel::equipBreakList[DataModel::equipList[piece.equip_id]["breakId"]];
}

}

JuexingEquipSmeltPanel::JuexingEquipSmeltPanel(int piece)
    : PieceChangePanel({.title = "title_juexing", .button = "juexing_big_btn", .isWholeButton = true}, piece)
{
}

// The list leads to no piece that is fully awake, but who has lost the reply to its last awakening still looks at it.
TransformPanel::Side JuexingEquipSmeltPanel::after()
{
    const Value costs = wayOf(*piece())["juexingcost"];
    return costs[piece()->juexing_level + 1].isNull() ? Side() : sideAt(1);
}

// What the next awakening adds is shown for the present level.
TransformPanel::Side JuexingEquipSmeltPanel::sideAt(int awakenings) const
{
    const auto worn = piece();
    if (!worn)
        return {};
    const int awakened = worn->juexing_level + awakenings;
    const Value gains = wayOf(*worn)["prop"];
    auto values = worn->given();
    values.awakening = gains[awakened];
    const std::string name = DataModel::equipList[worn->equip_id]["name"].text() + " A+  " + std::to_string(awakened);
    return side(ownedFrame(worn, OnTap::Nothing), name, awakenings == 0 ? worn->level : levelAfter(),
        gains[worn->juexing_level], values);
}

std::vector<Material> JuexingEquipSmeltPanel::materials()
{
    return materialsFrom(wayOf(*piece())["juexingcost"][piece()->juexing_level + 1]);
}

bool JuexingEquipSmeltPanel::isFreeCopy(const EquipObject& copy) const
{
    return PieceChangePanel::isFreeCopy(copy) && copy.juexing_level == 0 && copy.level <= DataModel::userObject->level;
}

Ref<BaseController> JuexingEquipSmeltPanel::send()
{
    const auto controller = make<EquipController>();
    controller->JuexingEquip(Value::object({{"equip_id", piece()->id}}));
    return controller;
}

void JuexingEquipSmeltPanel::leave()
{
    hub().open("addJuexingEquipListPanel", wearer());
}

// --- A row of the list that leads here

void EquipjuexingView::build()
{
    OwnedRow::build();
    addButton("btn_juexing_c", [id = config["id"]] { hub().open("addJuexingEquipSmeltPanel", id); });
}

std::vector<std::string> EquipjuexingView::values() const
{
    const auto piece = config.as<EquipObject>();
    return attributeLines(*piece, wayOf(*piece)["prop"][piece->juexing_level]);
}
