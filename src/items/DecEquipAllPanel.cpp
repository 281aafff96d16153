#include "items/DecEquipAllPanel.h"

#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "items/DecompositionPanel.h"
#include "items/OwnedThing.h"

#include <algorithm>

namespace {

constexpr int LeastLevel = 10;
constexpr int LevelTooLow = 19133; // text

}

DecEquipAllPanel::DecEquipAllPanel(int slot)
    : PickerPanel({.title = "title_all_equip", .rowHeight = 113, .rowsOnPage = 0}),
      _slot(std::clamp(slot, 0, DecompositionPanel::Slots - 1))
{
}

std::vector<Value> DecEquipAllPanel::records()
{
    std::vector<Value> pieces = wornBy(0);
    sortRows(pieces, {{"rare", SortBy::Number}, {"stage", SortBy::Number}, {"level", SortBy::Number}});
    return pieces;
}

Ref<BaseView> DecEquipAllPanel::row(int slot, const Value& piece)
{
    return make<DecEquipView>(
        slot, piece, [this, piece] { putIn(piece); }, [this, piece] { takeOut(piece); });
}

void DecEquipAllPanel::putIn(const Value& piece)
{
    if (piece["level"].toInt() < LeastLevel) {
        stage().addMsgboxPanel(getText(LevelTooLow), Box::Ok);
        return;
    }
    DecompositionPanel::equips[_slot] = piece["id"].toInt();
    leave();
}

void DecEquipAllPanel::takeOut(const Value& piece)
{
    DecompositionPanel::takeOut(piece["id"]);
    refresh();
}

void DecEquipAllPanel::leave()
{
    hub().open("addDecompositionPanel", "keep");
}

void DecEquipView::build()
{
    OwnedRow::build();
    if (DecompositionPanel::isChosen(config["id"]))
        addButton("btn_quxiao_c", _takeOut);
    else
        addButton("btn_fenjie_c", _putIn);
}
