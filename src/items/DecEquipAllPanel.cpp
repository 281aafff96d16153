#include "items/DecEquipAllPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/EquipObject.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "items/DecompositionPanel.h"
#include "items/OwnedThing.h"
#include "toolkit/RareHandler.h"

#include <algorithm>

namespace {

// From the middle of a row, in design units.
constexpr double FrameX = -232, ButtonX = 218;
constexpr double TextX = -170, NameTop = -42, DetailTop = 0, LineHeight = 32, LineWidth = 325, TextSize = 26;
constexpr double AttributeWidth = 215, AttributeSize = 22;
constexpr double AttributeX = -60, AttributeTop = -8, AttributePitch = 22; // two of them below the name

constexpr int LeastLevel = 10;
constexpr int LevelTooLow = 19133; // text

}

DecEquipAllPanel::DecEquipAllPanel(int slot)
    : PickerPanel({.title = "title_all_equip", .rowHeight = 113, .rowsOnPage = 0, .height = 550}),
      _slot(std::clamp(slot, 0, DecompositionPanel::Slots - 1))
{
}

std::vector<Value> DecEquipAllPanel::records()
{
    std::vector<Value> pieces = DataModel::roleEquipList.items();
    std::erase_if(pieces, [](const Value& piece) { return piece["role_card_id"].toInt() != 0; });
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
    BaseView::build();
    putImage("point_bg");
    put(ownedFrame(config), FrameX);
    addShadowedText(LineWidth, LineHeight, TextX, NameTop, ownedName(config), TextSize);
    addShadowedText(LineWidth, LineHeight, TextX, DetailTop, "Lv : " + config["level"].text(), TextSize);
    const EquipObject::Given given = config.as<EquipObject>()->given();
    double y = AttributeTop;
    DataModel::equipList[config["equip_id"]]["prop"].each([&](std::string_view attribute, const Value&) {
        addShadowedText(AttributeWidth, LineHeight, AttributeX, y,
            RareHandler::getAtuName(attribute) + "+" + std::to_string(given[attribute]), AttributeSize);
        y += AttributePitch;
    });
    const bool isChosen = DecompositionPanel::isChosen(config["id"]);
    onTap(*putImage(isChosen ? "btn_quxiao_c" : "btn_fenjie_c", ButtonX), isChosen ? _takeOut : _putIn);
}
