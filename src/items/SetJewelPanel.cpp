#include "items/SetJewelPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/EquipObject.h"
#include "core/records/JewelObject.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "items/JewelController.h"
#include "items/OwnedThing.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int Sockets = 3;

// From the panel's origin, in design units.
constexpr Point PiecePlace{0, -235};
constexpr double BoardPitch = 200, BoardY = 25;
constexpr Point MergePlace{0, 268};

// From the middle of a socket's board.
constexpr double FrameY = -125;
constexpr double LineTop = -62, LinePitch = 42, LineWidth = 180, NameSize = 24, ValueSize = 22;

} // namespace

void SetJewelPanel::build()
{
    BasePanel::build();
    const auto piece = DataModel::roleEquipList[_curEquipId].as<EquipObject>();
    addHeader({.title = "title_setJewel",
        .leave = [wearer = piece ? piece->role_card_id : 0] { hub().open("addJewelEquipListPanel", wearer); }});
    if (!piece)
        return;
    put(ownedFrame(piece), PiecePlace.x, PiecePlace.y);
    for (int socket = 0; socket < Sockets; ++socket)
        addSocket(socket, DataModel::roleJewelList[piece->jewel_id[socket]].as<JewelObject>());
    PngBtn(MergePlace.x, MergePlace.y, "synthesis_btn", [this] { hub().open("addJewelSynthesisPanel", _curEquipId); });
}

void SetJewelPanel::addSocket(int socket, const Ref<JewelObject>& jewel)
{
    const auto board = put(make<BaseSprite>(), (socket - (Sockets - 1) / 2.0) * BoardPitch, BoardY);
    board->putImage("setJewel_sprint");
    onTap(*board, [this, socket] {
        hub().open("addJewelListPanel", Value::object({{"type", socket}, {"equipid", _curEquipId}}));
    });
    if (jewel) {
        board->putImage("scroll_frame_bg", 0, FrameY);
        board->putImage(DataModel::jewelList[jewel->jewel_id]["className"].text(), 0, FrameY);
    } else {
        putEmptyGround(*board, "scroll_frame_bg", 0, FrameY);
    }
    board->putImage("scroll_frame_fg", 0, FrameY);
    if (!jewel)
        return;
    double y = LineTop;
    const auto line = [&](const std::string& text, double size) {
        board->put(make<QuadText>(text, size, White, LineWidth, LinePitch), -LineWidth / 2, y);
        y += LinePitch;
    };
    line(ownedName(jewel), NameSize);
    line("Lv:" + std::to_string(jewel->jewel_level), ValueSize);
    for (const std::string& value : attributeLines(*jewel))
        line(value, ValueSize);
}

// --- The pieces of a hero

JewelEquipListPanel::JewelEquipListPanel(std::string hero)
    : HeroEquipPicker(
        std::move(hero), {.title = "title_setJewel", .titleGround = "title_d", .rowsOnPage = 0, .width = 580})
{
}

Ref<BaseView> JewelEquipListPanel::row(int slot, const Value& piece)
{
    return make<EquipJewelView>(slot, piece);
}

void EquipJewelView::build()
{
    OwnedRow::build();
    addButton("gem_big_btn", [id = config["id"]] { hub().open("addSetJewelPanel", id); });
}

// --- The jewels for a socket

JewelListPanel::JewelListPanel(int socket, int equip)
    : PickerPanel({.title = "title_jewel_slect", .titleGround = "title_d", .width = 580, .height = 540}), _type(socket),
      _equip_id(equip)
{
}

std::vector<Value> JewelListPanel::records()
{
    const Value piece = DataModel::roleEquipList[_equip_id];
    if (piece.isNull())
        return {};
    if (const Value set = piece["jewel_id"][_type]; set.isSet())
        return {DataModel::roleJewelList[set]};
    std::vector<Value> jewels = DataModel::roleJewelList.items();
    std::erase_if(jewels,
        [&](const Value& jewel) { return jewel["jewel_type"].toInt() != _type || jewel["jewel_use"].truthy(); });
    sortRows(jewels, {{"jewel_level", SortBy::TextDown}, {"jewel_exp", SortBy::TextDown}});
    return jewels;
}

Ref<BaseView> JewelListPanel::row(int slot, const Value& jewel)
{
    return make<JewelView>(slot, jewel, _equip_id);
}

void JewelListPanel::leave()
{
    hub().open("addSetJewelPanel", _equip_id);
}

void JewelView::build()
{
    OwnedRow::build();
    addButton(config["jewel_use"].truthy() ? "takeoff_btn" : "gem_big_btn", [this] { toggle(); });
}

void JewelView::toggle()
{
    const Value fields = Value::object({{"id", _equip_id}, {"jewl_id", config["id"]}});
    const auto jewels = make<JewelController>();
    jewels->callback = whileAlive(this, [this](const Value&) { hub().open("addSetJewelPanel", _equip_id); });
    if (config["jewel_use"].truthy())
        jewels->jewel_unmount(fields);
    else
        jewels->jewel_mount(fields);
}
