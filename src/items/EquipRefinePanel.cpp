#include "items/EquipRefinePanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/EquipObject.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "items/EquipController.h"
#include "items/OwnedThing.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"

namespace {

enum Text { RefineLevel = 19303, FullyRefined = 19304, Explanation = 19305 };

constexpr int Stone = 2079999;
constexpr int MostLines = 3;

// From the panel's origin, in design units.
constexpr double PieceY = -235, PieceGroundScale = 1.1, FrameX = -232;
constexpr Rectangle NameBox{-165, -275, 270, 36}, PieceLevel{-165, -232, 200, 32}, RefinedBox{70, -235, 210, 32};
constexpr double BoardY = -70, LevelLine = -148, NowX = -266, NextX = 40;
constexpr double FirstValue = -110, ValuePitch = 34, ValueWidth = 228, LineHeight = 32, ValueSize = 22;
constexpr double ExplanationY = 36, BarPlateY = 122;
constexpr Point BarCorner{-200, 88};
constexpr double StockY = 124;
constexpr Point OnceButton{-130, 240}, AutoButton{130, 240};

constexpr double HalfStep = 0.2; // seconds that the bar stands full, then empty
constexpr Colour Green = 0x00ff00;

std::string stoneName()
{
    return DataModel::itemList[Stone]["name"].text();
}

} // namespace

void EquipRefinePanel::build()
{
    BasePanel::build();
    addHeader({.title = "title_refine", .frame = "", .leave = [this] { leave(); }});
    _refineExp = DataModel::parsedSetting("refineExp");
    _maxLv = static_cast<int>(_refineExp.size());
    const auto piece = DataModel::roleEquipList[_curEquipId].as<EquipObject>();
    if (!piece)
        return;
    _shownLevel = piece->refine_level;
    showWith({"refine"}, [this] {
        addChildAt(putImage("equipRefine_bg"), 0);
        putImage("refine_testbg", 0, BoardY);
        putImage("refine_barbg", 0, BarPlateY);
        PngBtn(OnceButton.x, OnceButton.y, "refineOne_btn", [this] { refine(1); });
        PngBtn(AutoButton.x, AutoButton.y, "refineAuto_btn", [this] { refine(2); });
        addTexts();
        refresh();
    });
}

void EquipRefinePanel::addTexts()
{
    const Value piece = DataModel::roleEquipList[_curEquipId];
    putImage("point_bg", 0, PieceY)->setScaleY(PieceGroundScale);
    put(ownedFrame(piece), FrameX, PieceY);
    const auto write = [this](const Rectangle& box, const std::string& text, double size, const char* align = "left",
                           Colour colour = White) {
        return put(make<QuadText>(text, size, colour, box.width, box.height, align), box.x, box.y);
    };
    write(NameBox, DataModel::equipList[piece["equip_id"]]["name"].text(), 26);
    write(PieceLevel, "LV:" + piece["level"].text(), 24);
    _level = write(RefinedBox, "", 24);
    _nextLevel = write({NextX, LevelLine, ValueWidth, LineHeight}, "", ValueSize, "left", Green);
    write({-290, ExplanationY, 580, 32}, getText(Explanation), 22, "center");
    _bar = put(make<GameProgressBar>("refine_bar", "refine_frame"), BarCorner.x, BarCorner.y);
    _barText = write({-150, BarCorner.y - 1, 300, 30}, "", 22, "center");
    write({-285, StockY, 280, LineHeight}, "1 " + stoneName(), 22, "center");
    _stock = write({5, StockY, 280, LineHeight}, "", 22, "center");
    _values = put(make<BaseSprite>());
}

void EquipRefinePanel::refresh()
{
    const auto piece = DataModel::roleEquipList[_curEquipId].as<EquipObject>();
    if (!piece)
        return;
    showLevels(*piece);
    showValues(*piece);
    Value held = 0;
    DataModel::equipList[piece->equip_id]["refineItem"].each(
        [&](std::string_view stone, const Value&) { held = DataModel::roleItemList[stone]["num"].toInt(); });
    _stock->setText(stoneName() + ": " + held.text());
    if (!_isFilling)
        fillBar();
}

void EquipRefinePanel::showLevels(const EquipObject& piece)
{
    const bool isFull = piece.refine_level >= _maxLv;
    const auto level = [](int number) { return getText(RefineLevel) + " " + std::to_string(number); };
    _level->setText(level(piece.refine_level));
    _nextLevel->setText(isFull ? "" : level(piece.refine_level + 1));
    _barText->setText(
        isFull ? "Max/Max" : std::to_string(piece.refine_count) + "/" + _refineExp[piece.refine_level].text());
}

void EquipRefinePanel::showValues(const EquipObject& piece)
{
    _values->disposeChildren();
    const auto write = [this](double x, double y, const std::string& text, Colour colour) {
        _values->put(make<QuadText>(text, ValueSize, colour, ValueWidth, LineHeight, "left"), x, y);
    };
    write(NowX, LevelLine, _level->text(), White);
    int line = 0;
    DataModel::equipList[piece.equip_id]["prop"].each([&](std::string_view attribute, const Value&) {
        if (line == MostLines)
            return;
        const double y = FirstValue + line++ * ValuePitch;
        const std::string name = RareHandler::getAtuName(attribute) + "+";
        write(NowX, y, name + std::to_string(piece.getAttribute(attribute)), White);
        if (piece.refine_level < _maxLv)
            write(NextX, y, name + std::to_string(piece.getAttribute(attribute, 0, 1)), Green);
    });
}

// Full, then empty, for each level that the piece has won since; then it shows the points of the present one.
void EquipRefinePanel::fillBar()
{
    const Value piece = DataModel::roleEquipList[_curEquipId];
    const int level = piece["refine_level"].toInt();
    _isFilling = _shownLevel < level;
    if (!_isFilling) {
        _bar->change(level < _maxLv ? piece["refine_count"].toNumber() / _refineExp[level].toNumber() : 1);
        return;
    }
    _bar->change(1);
    scheduler().callLater(this, HalfStep, [this] {
        if (++_shownLevel < _maxLv)
            _bar->change(0);
        scheduler().callLater(this, HalfStep, [this] { fillBar(); });
    });
}

void EquipRefinePanel::refine(int type)
{
    if (DataModel::roleEquipList[_curEquipId]["refine_level"].toInt() >= _maxLv) {
        stage().addMsgboxPanel(getText(FullyRefined), Box::Ok);
        return;
    }
    const auto controller = make<EquipController>();
    controller->callback = whileAlive(this, [this](const Value&) { refresh(); });
    controller->refine(Value::object({{"id", _curEquipId}, {"type", type}}));
}

void EquipRefinePanel::leave()
{
    const Value wearer = DataModel::roleEquipList[_curEquipId]["role_card_id"];
    hub().open("addEquipRefineListPanel", wearer.truthy() ? wearer.text() : Value());
}
