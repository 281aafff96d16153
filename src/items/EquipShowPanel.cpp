#include "items/EquipShowPanel.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/records/CardObject.h"
#include "core/records/EquipObject.h"
#include "engine/Scheduler.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "hub/EntryPoints.h"
#include "items/EquipController.h"
#include "items/OwnedThing.h"
#include "items/WornEquipment.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"

namespace {

constexpr int PickStep = 16; // of the tutorial

// From the panel's origin, in design units.
constexpr double CardShift = 135; // to the middle, between the two columns of places
constexpr double PlaceX = 255, FirstPlace = -150, PlacePitch = 98;
constexpr double WorkshopY = 218, WorkshopPitch = 124, WorkshopScale = 0.62;

constexpr double HintRate = 15; // frames a second

// In the pictures of empty places.
constexpr const char* PlaceNames[] = {"head", "necklace", "ring", "equip", "boots", "pet", "clothes", "cloak"};

// They run clockwise from the upper left corner.
Point placeOf(int place)
{
    const bool isRight = place >= 1 && place <= 4;
    const int line = isRight ? place - 1 : (EquipShowPanel::Places - place) % EquipShowPanel::Places;
    return {isRight ? PlaceX : -PlaceX, FirstPlace + line * PlacePitch};
}

} // namespace

EquipShowPanel::EquipShowPanel(const std::string& hero) : BaseHeroPanel(0, 410), _curHeroId(hero) { }

void EquipShowPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "title_equip", .leave = [this] { hub().open("addNinjaPanel", _curHeroId); }});
    initHeroBlock();
    _places = put(make<BaseSprite>());
    addScrollHero([this](const ScrollChooseHeroView& row) {
        if (!isFusionCard(row.config))
            refresh(row.config["id"].text(), &row);
    });
    _scrollPanel->setItems(DataModel::roleCardList);
    if (!DataModel::isInReview())
        addWorkshops();
    refresh(_curHeroId);
    relocate(*_heroLayer, CardShift);
}

void EquipShowPanel::addWorkshops()
{
    const auto row = put(make<BaseSprite>(), 0, WorkshopY);
    row->setScale(WorkshopScale);
    double x = -2 * WorkshopPitch / WorkshopScale;
    const auto add = [&](const char* caption, Action action) {
        const auto button = row->setPngBtn(x, 0, caption, std::move(action));
        x += WorkshopPitch / WorkshopScale;
        return button;
    };
    const auto leadTo = [this](const char* screen) { return [this, screen] { hub().open(screen, _curHeroId); }; };
    add("btn_strength_a", leadTo("addEquipPanel"));
    _smelt = add("btn_smelt_a", leadTo("addEquipSmeltListPanel"));
    add("btn_refine_a", leadTo("addEquipRefineListPanel"));
    add("btn_jewel_a", leadTo("addJewelEquipListPanel"));
    row->PngBtn(x, 0, "juexing_big_btn", [this] { openAwakening(); });
}

void EquipShowPanel::openAwakening()
{
    if (isOpen("open_equipBreak", GateForm::MessageBox))
        hub().open("addJuexingEquipListPanel", _curHeroId);
}

void EquipShowPanel::dataChanged(std::string_view what)
{
    if (what == "roleEquipList" || what == "roleCardList")
        refresh(_curHeroId);
}

void EquipShowPanel::refresh(const std::string& heroId, const BaseView* row)
{
    const auto hero = DataModel::roleCardList[heroId].as<CardObject>();
    if (!hero)
        return;
    _curHeroId = heroId;
    ScrollPanel::curHeroId = heroId; // the strip marks him, also when another one was current
    setHeroCard(heroId);
    showValues(hero);
    showPlaces();
    showSmeltBadge();
    _scrollPanel->refreshChooser(row);
}

void EquipShowPanel::showPlaces()
{
    _places->disposeChildren();
    const auto worn = wornByPlace(_curHeroId);
    for (int place = 0; place < Places; ++place)
        _places->put(make<NinjaEquipView>(place, worn[place],
                         [this, place] {
                             hub().open("addEquipUsePanel", Value::object({{"type", place}, {"hero", _curHeroId}}));
                         }),
            placeOf(place).x, placeOf(place).y);
}

void EquipShowPanel::showSmeltBadge()
{
    if (!_smelt)
        return;
    const auto worn = wornByPlace(_curHeroId);
    const bool isReady = std::ranges::any_of(worn, [](const Value& owned) {
        const auto piece = owned.as<EquipObject>();
        return piece && DataModel::equipList[piece->equip_id]["combine"].isSet() && piece->checkCanSmelt();
    });
    _smelt->clearAnimation();
    _smelt->roundVisbale(isReady);
    if (isReady)
        _smelt->animation();
}

void NinjaEquipView::build()
{
    BaseSprite::build();
    onTap(*this, [this] { _tapped(); });
    if (!_piece.isNull()) {
        put(ownedFrame(_piece, OnTap::Nothing));
        return;
    }
    putImage("equip_" + std::string(PlaceNames[_place]) + "_bg");
    putImage("com_frame_fg");
    const auto owned = DataModel::roleEquipList.items();
    const bool hasOneToWear = std::ranges::any_of(
        owned, [this](const Value& piece) { return piece["use_flg"].toInt() == 0 && piece["type"].toInt() == _place; });
    if (!hasOneToWear)
        return;
    const auto hint = GameAssetManager::getMC("equip_animate_", HintRate);
    scheduler().add(hint.get());
    put(hint);
}

// --- The pieces for a place

EquipUsePanel::EquipUsePanel(int place, std::string hero)
    : PickerPanel({.title = "title_equip",
        .titleGround = "title_d",
        .rowHeight = 113,
        .rowsOnPage = 0,
        .shows = {"roleEquipList"},
        .guideStep = PickStep}),
      _type(place), _curHero(std::move(hero))
{
}

std::vector<Value> EquipUsePanel::records()
{
    std::vector<Value> pieces = DataModel::roleEquipList.items();
    std::erase_if(pieces, [this](const Value& piece) {
        const Value wearer = piece["role_card_id"];
        return piece["type"].toInt() != _type || (wearer.truthy() && !wearer.same(_curHero));
    });
    sortRows(pieces, {{"role_card_id", SortBy::NumberDown}, {"order", SortBy::TextDown}, {"level", SortBy::TextDown}});
    return pieces;
}

namespace {

class EquipTypeView : public OwnedRow {
public:
    EquipTypeView(int slot, const Value& piece, Action tapped) : OwnedRow(slot, piece), _tapped(std::move(tapped)) { }

protected:
    void build() override
    {
        OwnedRow::build();
        addButton(config["role_card_id"].truthy() ? "btn_putdown_c" : "btn_takeup_c", _tapped);
    }

private:
    const Action _tapped;
};

} // namespace

Ref<BaseView> EquipUsePanel::row(int slot, const Value& piece)
{
    return make<EquipTypeView>(slot, piece, [this, piece] {
        if (piece["role_card_id"].truthy())
            putDown(piece);
        else
            takeUp(piece);
    });
}

void EquipUsePanel::takeUp(const Value& piece)
{
    const Value before = wornByPlace(_curHero)[_type];
    make<EquipController>()->takeup(Value::object(
        {{"card_id", _curHero}, {"mount_id", piece["id"]}, {"unmount_id", before.isNull() ? Value(0) : before["id"]}}));
    if (stage().guideStep == PickStep)
        hub().addGameMask(PickStep + 1);
}

void EquipUsePanel::putDown(const Value& piece)
{
    make<EquipController>()->putdown(Value::object({{"unmount_id", piece["id"]}}));
}

void EquipUsePanel::leave()
{
    hub().open("addEquipShowPanel", _curHero);
}
