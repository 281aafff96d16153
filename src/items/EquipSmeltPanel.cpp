#include "items/EquipSmeltPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "items/EquipController.h"
#include "items/OwnedRow.h"
#include "items/OwnedThing.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

enum Text { ItemsMissing = 10196, Ready = 10197, LevelsAreLost = 17074 };
constexpr Colour Green = 0x00FF00, Red = 0xFF0000;

// From the panel's origin, in design units.
constexpr Rectangle NoteBox{-45, -246, 258, 34}; // between the title and the exit
constexpr double NoteSize = 30;

// From the middle of a row.
constexpr double FrameX = -232;
constexpr double TextX = -170, TextWidth = 290, NameTop = -45, LevelTop = -16, ValuesTop = 12, LineHeight = 32;
constexpr double TextSize = 26;
constexpr Rectangle ReadyBox{124, -20, 148, 40};
constexpr double ReadySize = 36;

} // namespace

// --- The screen

EquipSmeltPanel::EquipSmeltPanel(int piece)
    : PieceChangePanel({.title = "title_smelt", .button = "btn_smelt_a"}, piece),
      _place(DataModel::roleEquipList[piece]["type"].toInt())
{
}

// The better piece has an id of its own. Who has lost the reply finds it where the old one was.
Value EquipSmeltPanel::shownNow(const Value& opened) const
{
    if (!DataModel::roleEquipList[opened].isNull())
        return opened;
    const std::vector<Value> worn = wornBy(wearer());
    const auto better = std::ranges::find(worn, _place, [](const Value& other) { return other["type"].toInt(); });
    return better == worn.end() ? opened : (*better)["id"];
}

void EquipSmeltPanel::build()
{
    PieceChangePanel::build();
    put(make<QuadText>(getText(LevelsAreLost), NoteSize, White, NoteBox.width, NoteBox.height), NoteBox.x, NoteBox.y);
}

Value EquipSmeltPanel::row() const
{
    return DataModel::equipList[piece()->equip_id];
}

TransformPanel::Side EquipSmeltPanel::before()
{
    const auto worn = piece();
    if (!worn)
        return {};
    return side(
        frameOf(worn->equip_id, OnTap::Nothing), row()["name"].text(), worn->level, row()["prop"], worn->given());
}

// The new piece is neither refined nor awakened.
TransformPanel::Side EquipSmeltPanel::after()
{
    const Value better = DataModel::equipList[row()["combine"]];
    if (better.isNull())
        return {};
    const auto smelted = make<EquipObject>();
    smelted->equip_id = better["id"].toInt();
    smelted->level = levelAfter();
    return side(frameOf(smelted->equip_id, OnTap::Nothing), better["name"].text(), smelted->level, row()["prop"],
        smelted->given());
}

std::vector<Material> EquipSmeltPanel::materials()
{
    return materialsFrom(row()["needItem"]);
}

Ref<BaseController> EquipSmeltPanel::send()
{
    const auto controller = make<EquipController>();
    controller->combineEquip(Value::object({{"id", piece()->id}}));
    return controller;
}

void EquipSmeltPanel::leave()
{
    hub().open("addEquipSmeltListPanel", wearer());
}

// --- What can be smelted

EquipSmeltListPanel::EquipSmeltListPanel(std::string hero)
    : HeroEquipPicker(std::move(hero), {.title = "title_smelt choose", .rowsOnPage = 0, .width = 580})
{
}

std::vector<Value> EquipSmeltListPanel::records()
{
    std::vector<Value> worn = wornBy(_curHeroId);
    std::erase_if(worn, [](const Value& piece) { return !DataModel::equipList[piece["equip_id"]]["combine"].isSet(); });
    std::ranges::stable_partition(worn, [](const Value& piece) { return piece.as<EquipObject>()->checkCanSmelt(); });
    return worn;
}

Ref<BaseView> EquipSmeltListPanel::row(int slot, const Value& piece)
{
    return make<EquipSmeltView>(slot, piece);
}

void EquipSmeltView::build()
{
    BaseView::build();
    const auto piece = config.as<EquipObject>();
    putImage("point_bg");
    put(ownedFrame(piece, OnTap::Nothing), FrameX);
    addShadowedText(TextWidth, LineHeight, TextX, NameTop, ownedName(piece), TextSize);
    addShadowedText(TextWidth, LineHeight, TextX, LevelTop, "Lv: " + std::to_string(piece->level), TextSize);
    std::string values;
    for (const std::string& value : attributeLines(*piece))
        values += value + "  ";
    addShadowedText(TextWidth, LineHeight, TextX, ValuesTop, values, TextSize);
    const bool isReady = piece->checkCanSmelt();
    addShadowedText(ReadyBox, getText(isReady ? Ready : ItemsMissing), ReadySize, isReady ? Green : Red, "center");
    onTap(*this, [id = piece->id] { hub().open("addEquipSmeltPanel", id); });
}
