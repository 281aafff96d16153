#include "items/WornEquipment.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/EquipObject.h"
#include "engine/display/Image.h"
#include "items/JuexingEquipSmeltPanel.h"
#include "items/OwnedThing.h"
#include "toolkit/Frames.h"
#include "toolkit/QuadText.h"

namespace {

enum Text { FirstPlaceName = 17075, NotToBeStrengthened = 10112 };

constexpr int MostAwakenings = 10;

// From the panel's origin, in design units.
constexpr Point BoardPlace{0, -198};
constexpr Point HeadPlace{-232, -205};
constexpr Rectangle NameBox{-170, -240, 170, 36}, LevelBox{-170, -200, 170, 32};
constexpr double MarkTop = -262, MarkPitch = 42, LeftMarks = 118, RightMarks = 262;
constexpr double LabelWidth = 112, LabelHeight = 30, LabelGap = 16;
constexpr double ListTop = -92;

} // namespace

std::array<Value, 8> wornByPlace(const Value& ownedCardId)
{
    std::array<Value, 8> worn;
    for (const Value& piece : wornBy(ownedCardId))
        if (const int place = piece["type"].toInt(); place >= 0 && place < static_cast<int>(worn.size()))
            worn[place] = piece;
    return worn;
}

// --- The pieces of a hero

WornEquipPanel::WornEquipPanel(std::string hero)
    : HeroEquipPicker(
        std::move(hero), {.title = "title_equip", .titleGround = "title_d", .rowsOnPage = 0, .top = ListTop})
{
}

void WornEquipPanel::build()
{
    PickerPanel::build();
    putImage("equip_status_bg", BoardPlace.x, BoardPlace.y);
    const Value hero = DataModel::roleCardList[_curHeroId];
    if (hero.isNull())
        return;
    put(heroFrame(hero, HeroFrame::Large, OnTap::Nothing), HeadPlace.x, HeadPlace.y);
    const auto write = [this](const Rectangle& box, const std::string& text, double size) {
        put(make<QuadText>(text, size, White, box.width, box.height, "left"), box.x, box.y);
    };
    write(NameBox, hero["name"].text(), 28);
    write(LevelBox, levelText(), 24);
    showPlaces();
}

// They stand as on the hero's own screen: 1 to 4 on the right, the others on the left.
void WornEquipPanel::showPlaces()
{
    const auto worn = wornByPlace(_curHeroId);
    constexpr int leftColumn[] = {0, 7, 6, 5}, rightColumn[] = {1, 2, 3, 4};
    const auto mark = [&](int place, double x, double y) {
        putImage(worn[place].isNull() ? "com_null" : "com_dart", x, y);
        put(make<QuadText>(getText(FirstPlaceName + place), 22, White, LabelWidth, LabelHeight, "right"),
            x - LabelGap - LabelWidth, y - LabelHeight / 2);
    };
    for (int line = 0; line < 4; ++line) {
        mark(leftColumn[line], LeftMarks, MarkTop + line * MarkPitch);
        mark(rightColumn[line], RightMarks, MarkTop + line * MarkPitch);
    }
}

std::vector<Value> WornEquipPanel::records()
{
    std::vector<Value> pieces = wornBy(_curHeroId);
    std::ranges::stable_partition(pieces, [](const Value& piece) { return piece.as<EquipObject>()->isStrong(); });
    return pieces;
}

Ref<BaseView> EquipPanel::row(int slot, const Value& piece)
{
    return make<EquipView>(slot, piece);
}

std::string EquipPanel::levelText() const
{
    return "LV " + DataModel::roleCardList[_curHeroId]["level"].text();
}

namespace {

class EquipRefineView : public OwnedRow {
public:
    using OwnedRow::OwnedRow;

protected:
    void build() override
    {
        OwnedRow::build();
        addButton("refine_big_btn", [id = config["id"]] { hub().open("addEquipRefinePanel", id); });
    }
};

} // namespace

Ref<BaseView> EquipRefineListPanel::row(int slot, const Value& piece)
{
    return make<EquipRefineView>(slot, piece);
}

std::string EquipRefineListPanel::levelText() const
{
    return DataModel::roleCardList[_curHeroId]["level"].text();
}

void EquipView::build()
{
    OwnedRow::build();
    if (!config["role_card_id"].truthy() || config.as<EquipObject>()->isStrong())
        addButton("btn_strength_c", [this] { strength(); });
}

void EquipView::strength() const
{
    if (config.as<EquipObject>()->isStrong())
        hub().open("addEquipStrengthPanel", config["id"]);
    else
        stage().addMsgboxPanel(getText(NotToBeStrengthened), Box::Ok);
}

// --- The pieces of nobody

EquipAllPanel::EquipAllPanel(std::string hero)
    : HeroEquipPicker(
        std::move(hero), {.title = "title_all_equip", .rowHeight = 113, .rowsOnPage = 0, .shows = {"roleEquipList"}})
{
}

std::vector<Value> EquipAllPanel::records()
{
    return wornBy(0);
}

Ref<BaseView> EquipAllPanel::row(int slot, const Value& piece)
{
    return make<EquipView>(slot, piece);
}

// --- Awakening

JuexingEquipListPanel::JuexingEquipListPanel(std::string hero)
    : HeroEquipPicker(std::move(hero), {.title = "title_juexing", .rowHeight = 160, .rowsOnPage = 0})
{
}

std::vector<Value> JuexingEquipListPanel::records()
{
    std::vector<Value> pieces = wornBy(_curHeroId);
    std::erase_if(pieces, [](const Value& piece) {
        return piece["juexing_level"].toInt() >= MostAwakenings
            || !DataModel::equipList[piece["equip_id"]]["breakId"].isSet();
    });
    return pieces;
}

Ref<BaseView> JuexingEquipListPanel::row(int slot, const Value& piece)
{
    return make<EquipjuexingView>(slot, piece);
}
