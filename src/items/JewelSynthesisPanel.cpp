#include "items/JewelSynthesisPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/JewelObject.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "items/JewelController.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/PlayOnce.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

enum Text { MainMissing = 19300, FoodMissing = 19301, FullyGrown = 19302 };

constexpr int EatenPart = 4; // a jewel gives one part in so many of what its own level needs

// From the panels' origins, in design units.
constexpr double PickerGround = -26;
constexpr Point MainPlace{-210, -215};
constexpr Rectangle MainName{-305, -165, 190, 36};
constexpr double MainNameSize = 28;
constexpr double ValuePitch = 38, NowX = -105, NextX = 90, ValueWidth = 190, ValueSize = 24;
constexpr Point BarCorner{-200, -104};
constexpr Rectangle ExpBox{-150, -105, 300, 30};
constexpr double ExpSize = 22;
constexpr double LevelTop = -108, LevelWidth = 60, LevelHeight = 36, NowLevelX = -268, NextLevelX = 208;
constexpr double EatenTop = -62, EatenWidth = 320, EatenHeight = 125;
constexpr int EatenInLine = 2;
constexpr Point FillPlace{-130, 245}, MergePlace{130, 245};

// From the middle of an eaten jewel's place.
constexpr double EatenFrameY = -18;
constexpr Rectangle EatenName{-150, 24, 300, 34};
constexpr double EatenNameSize = 24;

constexpr double FeedingRate = 19, LevelUpRate = 28, LevelUpScale = 1.2; // of the clips

constexpr Colour Green = 0x00FF00;

Ref<JewelObject> owned(int jewel)
{
    return DataModel::roleJewelList[jewel].as<JewelObject>();
}

int neededExp(int level)
{
    return DataModel::parsedSetting("jewelExp")[level - 1].toInt();
}

int highestLevel()
{
    return static_cast<int>(DataModel::parsedSetting("jewelExp").size());
}

void tell(Text reason)
{
    stage().addMsgboxPanel(getText(reason), Box::Ok);
}

std::vector<Value> looseJewels(const std::vector<int>& placed)
{
    std::vector<Value> jewels = DataModel::roleJewelList.items();
    std::erase_if(jewels, [&](const Value& jewel) {
        return jewel["jewel_use"].truthy() || std::ranges::count(placed, jewel["id"].toInt()) > 0;
    });
    return jewels;
}

void putJewel(BaseSprite& place, const Ref<JewelObject>& jewel)
{
    if (jewel) {
        place.putImage("com_frame_bg");
        place.putImage(DataModel::jewelList[jewel->jewel_id]["className"].text());
    } else {
        putEmptyGround(place, "com_frame_bg");
    }
    place.putImage("com_frame_fg");
}

std::string nameOf(const JewelObject& jewel)
{
    return DataModel::jewelList[jewel.jewel_id]["name"].text();
}

void putLine(BaseSprite& layer, const Rectangle& box, const std::string& text, double size, Colour colour = White,
    const char* align = "center")
{
    layer.put(make<QuadText>(text, size, colour, box.width, box.height, align), box.x, box.y);
}

} // namespace

// --- The screen

void JewelSynthesisPanel::build()
{
    BasePanel::build();
    addHeader({.title = "title_setJewel", .leave = [this] { hub().open("addSetJewelPanel", _curEquipId); }});
    showWith({"dakuangbaoshi", "xiaokuangbaoshi"}, [this] {
        addPlaces();
        PngBtn(FillPlace.x, FillPlace.y, "jewel_autoput_btn", [this] { fillUp(); });
        PngBtn(MergePlace.x, MergePlace.y, "synthesis_sure_btn", [this] { merge(); });
        refreshDatas(MainSlot, owned(_mainJewelID) ? _mainJewelID : 0);
    });
}

Value JewelSynthesisPanel::shownNow(const Value&) const
{
    return Value::object({{"equip", _curEquipId}, {"jewel", _mainJewelID}});
}

void JewelSynthesisPanel::addPlaces()
{
    _main = put(make<BaseSprite>(), MainPlace.x, MainPlace.y);
    _main->onTouch([this](const Touch& touch) {
        if (touch.began())
            gotoSelectJewel(MainSlot);
    });
    _bar = put(make<GameProgressBar>("refine_bar", "refine_frame"), BarCorner.x, BarCorner.y);
    _values = put(make<BaseSprite>());
    _exp = put(make<QuadText>("", ExpSize, White, ExpBox.width, ExpBox.height), ExpBox.x, ExpBox.y);
    _eaten = make<CustomizeChooser>(
        [this](int slot, const Value& jewel) {
            return make<JewelSynthesisView>(slot, jewel, [this, slot] { gotoSelectJewel(slot); });
        },
        EatenWidth, EatenHeight, EatenInLine);
    put(_eaten, 0, EatenTop);
}

void JewelSynthesisPanel::refreshDatas(int slot, int jewel)
{
    if (slot == MainSlot) {
        _mainJewelID = jewel;
        _eatJewelIDsArray.fill(0);
        showMainJewel();
    } else {
        _eatJewelIDsArray[slot] = jewel;
    }
    showEatenJewels();
}

void JewelSynthesisPanel::showMainJewel()
{
    const auto jewel = owned(_mainJewelID);
    _main->disposeChildren();
    _values->disposeChildren();
    putJewel(*_main, jewel);
    if (!jewel)
        return;
    const int level = jewel->jewel_level;
    const bool isGrowing = level > 0 && level < highestLevel();
    putLine(*_values, MainName, nameOf(*jewel), MainNameSize);
    putLine(*_values, {NowLevelX, LevelTop, LevelWidth, LevelHeight}, std::to_string(level), ValueSize);
    if (isGrowing)
        putLine(*_values, {NextLevelX, LevelTop, LevelWidth, LevelHeight}, std::to_string(level + 1), ValueSize, Green);

    const auto now = attributeLines(*jewel), next = attributeLines(*jewel, 1);
    double y = MainPlace.y - ValuePitch * static_cast<double>(now.size()) / 2;
    for (std::size_t i = 0; i < now.size(); ++i, y += ValuePitch) {
        putLine(*_values, {NowX, y, ValueWidth, ValuePitch}, now[i], ValueSize, White, "left");
        if (isGrowing)
            putLine(*_values, {NextX, y, ValueWidth, ValuePitch}, next[i], ValueSize, Green, "left");
    }
}

void JewelSynthesisPanel::showEatenJewels()
{
    std::vector<Value> places;
    for (const int id : _eatJewelIDsArray)
        places.push_back(Value::object({{"info", id}}));
    _eaten->setData(std::move(places));
    showExperience();
}

void JewelSynthesisPanel::showExperience()
{
    const auto jewel = owned(_mainJewelID);
    const int level = jewel ? jewel->jewel_level : 0;
    if (level <= 0 || level >= highestLevel()) {
        _exp->setText(level > 0 ? "max/max" : "");
        _bar->change(level > 0 ? 1 : 0);
        return;
    }
    int gain = 0;
    for (const int id : _eatJewelIDsArray)
        if (const auto eaten = owned(id))
            gain += neededExp(eaten->jewel_level) / EatenPart;
    const std::string now = std::to_string(jewel->jewel_exp), needed = '/' + std::to_string(neededExp(level));
    _exp->setText(now + (gain > 0 ? "+(" + std::to_string(gain) + ")" : "") + needed);
    _bar->change(static_cast<double>(jewel->jewel_exp) / neededExp(level));
}

void JewelSynthesisPanel::gotoSelectJewel(int slot)
{
    if (_picker && !_picker->disposed())
        return; // two fingers
    if (slot != MainSlot && _mainJewelID == 0) {
        tell(MainMissing);
        return;
    }
    std::vector<int> placed(_eatJewelIDsArray.begin(), _eatJewelIDsArray.end());
    placed.push_back(_mainJewelID);
    _picker
        = make<JewelSynthesisListPanel>(placed[slot], placed, [this, slot](int jewel) { refreshDatas(slot, jewel); });
    _picker->moveTo(_picker->x() - x(), _picker->y() - y()); // where it would lie as a screen of its own
    addChild(_picker);
}

// With the weakest ones, so that no good jewel is eaten unseen.
void JewelSynthesisPanel::fillUp()
{
    if (_mainJewelID == 0) {
        tell(MainMissing);
        return;
    }
    std::vector<Value> jewels = looseJewels({_mainJewelID});
    sortRows(jewels, {{"jewel_level", SortBy::Number}, {"jewel_exp", SortBy::Number}});
    for (std::size_t slot = 0; slot < _eatJewelIDsArray.size(); ++slot)
        _eatJewelIDsArray[slot] = slot < jewels.size() ? jewels[slot]["id"].toInt() : 0;
    showEatenJewels();
}

void JewelSynthesisPanel::merge()
{
    const auto jewel = owned(_mainJewelID);
    if (!jewel) {
        tell(MainMissing);
        return;
    }
    if (std::ranges::all_of(_eatJewelIDsArray, [](int id) { return id == 0; })) {
        tell(FoodMissing);
        return;
    }
    const int level = jewel->jewel_level;
    if (level <= 0 || level >= highestLevel()) {
        tell(FullyGrown);
        return;
    }
    Value eaten = Value::list();
    for (const int id : _eatJewelIDsArray)
        eaten.push(id);
    const auto jewels = make<JewelController>();
    jewels->callback = whileAlive(this, [this, level](const Value&) {
        playEffect(owned(_mainJewelID)->jewel_level > level);
        refreshDatas(MainSlot, _mainJewelID);
    });
    jewels->jewel_eat(Value::object({{"id", _mainJewelID}, {"eat_ids", eaten}}));
}

// The eaten jewels flash and are gone. Then a ring of light tells of a new level.
void JewelSynthesisPanel::playEffect(bool hasLevelledUp)
{
    bool isLast = hasLevelledUp;
    for (int slot = MainSlot - 1; slot >= 0; --slot) {
        if (_eatJewelIDsArray[slot] == 0)
            continue;
        const double x = (slot % EatenInLine - (EatenInLine - 1) / 2.0) * EatenWidth;
        const double y = EatenTop + (slot / EatenInLine + 0.5) * EatenHeight + EatenFrameY;
        const auto flash = put(make<BaseSprite>(), x, y);
        const auto then = [this, flash = flash.get(), isLast] {
            flash->dispose();
            if (isLast)
                playOnce(
                    *_main, "dakuangbaoshi", LevelUpRate, {}, [] {}, LevelUpScale);
        };
        playOnce(*flash, "xiaokuangbaoshi", FeedingRate, {}, then);
        isLast = false;
    }
}

void JewelSynthesisView::build()
{
    BaseView::build();
    const auto jewel = owned(config["info"].toInt());
    const auto frame = put(make<BaseSprite>(), 0, EatenFrameY);
    putJewel(*frame, jewel);
    frame->onTouch([this](const Touch& touch) {
        if (touch.began())
            _tapped();
    });
    if (jewel)
        addShadowedText(EatenName, nameOf(*jewel), EatenNameSize, White, "center");
}

// --- The choice of a jewel

JewelSynthesisListPanel::JewelSynthesisListPanel(int current, std::vector<int> placed, Pick pick)
    : PickerPanel({.title = "title_jewel_slect", .titleGround = "title_d", .width = 580, .height = 540}),
      _current(current), _placed(std::move(placed)), _pick(std::move(pick))
{
}

void JewelSynthesisListPanel::build()
{
    PickerPanel::build();
    addChildAt(putImage("jewel_select_bg", 0, PickerGround), 0); // below the title
}

std::vector<Value> JewelSynthesisListPanel::records()
{
    if (_current != 0)
        return {DataModel::roleJewelList[_current]};
    std::vector<Value> jewels = looseJewels(_placed);
    sortRows(
        jewels, {{"jewel_type", SortBy::Number}, {"jewel_level", SortBy::TextDown}, {"jewel_exp", SortBy::TextDown}});
    return jewels;
}

Ref<BaseView> JewelSynthesisListPanel::row(int slot, const Value& jewel)
{
    const bool isPlaced = _current != 0;
    return make<JewelSynthesisListView>(slot, jewel, isPlaced, [this, isPlaced, jewel] {
        _pick(isPlaced ? 0 : jewel["id"].toInt());
        leave();
    });
}

void JewelSynthesisListView::build()
{
    OwnedRow::build();
    addButton(_isPlaced ? "takeoff_btn" : "select_btn", _tapped);
}
