#include "battle/StagePanel.h"

#include "battle/SweepDialog.h"
#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameFrame.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TabStrip.h"

#include <algorithm>
#include <array>

namespace {

// From the middle of the panel, in design units.
constexpr double AreasTop = -308;
constexpr double ListTop = -224, ListWidth = 600, ListHeight = 546;

// From the middle of a row.
constexpr Point PicturePlace{-232, 0};
constexpr Point NumberPlace{-154, -24};
constexpr Point NamePlace{-126, -40};
constexpr Point DetailsPlace{-116, 26};
constexpr double MarkX = -72;
constexpr Point AttackPlace{236, 0};
constexpr Point SweepPlace{156, 0};
constexpr Point NewPlace{-256, -34};
constexpr Point FirstStarPlace{-256, 36};
constexpr double StarPitch = 24;
constexpr double PictureScale = 0.86;
constexpr int MostStars = 3;

// From the middle of the information block, which hangs below its row.
constexpr double InfoDepth = 335; // that the row takes then
constexpr double InfoHeight = 225;
constexpr double LineX = -255, FirstLineY = -92, LinePitch = 40, DropsTitleY = 44;
constexpr std::array<Point, 4> DropPlaces{Point{-50, 60}, {40, 60}, {130, 60}, {220, 60}};
constexpr double DropScale = 0.8;

constexpr double TurnTime = 1;
constexpr int Turns = 999;
constexpr int UsualSweepLevel = 20;
constexpr Colour LinkColour = 0xD6C75A;
constexpr Colour NoTries = 0x666666;

enum Texts { Drops = 10149, NextArea = 10191, Gain = 17060, Cost = 17061, TriesLeft = 17066 };

} // namespace

// --- The screen

void StagePanel::build()
{
    BasePanel::build();
    addTitleBar(_title, "title_a", _hasRedBand);
    const auto tab = [this](int slot, const Value& area) -> Ref<BaseView> {
        return make<PointAreaView>(chain, _tabDigits, slot, area);
    };
    _areas = put(make<TabStrip>(tab, [this](int index) { refreshScrollPannel(index); }), 0, AreasTop);
    putList([this](int slot, const Value& record) { return makeRow(slot, record); }, _rowHeight, ListTop, ListWidth,
        ListHeight);
    buildInfo();
    refresh(chain.newestArea());
}

void StagePanel::buildInfo()
{
    _infoBlock = make<BaseSprite>();
    _infoBlock->putImage(_infoPicture);
    const auto line = [this](double y, const std::string& text = "") {
        return _infoBlock->put(make<QuadText>(text, 28, White, 520, 36, "left"), LineX, y);
    };
    _firstLine = line(FirstLineY);
    _secondLine = line(FirstLineY + LinePitch);
    line(DropsTitleY, getText(Drops));
    _drops = _infoBlock->put(make<BaseSprite>());
}

void StagePanel::refreshScrollPannel(int index)
{
    refresh(chain.firstArea + index);
}

void StagePanel::refresh(int area)
{
    closeInfo();
    _curArean = area - chain.firstArea;
    refreshPveArea();
    const int shown = (*chain.areas)[area].isNull() ? area - 1 : area;
    _areas->show(shown - chain.firstArea);
    _list->flush();
    _list->setData(getPvePoint(shown));
    showRows();
}

// All areas up to the newest one, and a locked tab.
void StagePanel::refreshPveArea()
{
    std::vector<Value> tabs;
    for (int area = chain.firstArea; area <= chain.newestArea(); ++area)
        if (!(*chain.areas)[area].isNull())
            tabs.push_back(Value::object({{"id", area}}));
    tabs.push_back(Value::object({{"id", "close"}}));
    _areas->setTabs(std::move(tabs));
    _areas->blinkRight(_arrowBlinks && chain.newestArea() > chain.firstArea + _curArean);
}

std::vector<Value> StagePanel::getPvePoint(int area) const
{
    std::vector<Value> rows;
    bool isLaterOpen = false;
    chain.records->each([&](std::string_view id, const Value& record) {
        const int itsArea = chain.areaOf(id);
        if (itsArea == area)
            rows.push_back(record);
        isLaterOpen |= itsArea > area;
    });
    if (isLaterOpen)
        rows.push_back(Value::object({{"id", chain.nextAreaRow}}));
    std::ranges::sort(rows, std::greater(), [](const Value& row) { return row["id"].toInt(); });
    return rows;
}

void StagePanel::dataChanged(std::string_view what)
{
    if (what == chain.recordsName || (what == "day" && chain.hasDailyTries))
        refresh(chain.firstArea + _curArean);
}

void StagePanel::hideNotify()
{
    if (_sweepDialog)
        _sweepDialog->dispose();
    ListPanel::hideNotify();
}

void StagePanel::createSweepPanel(const Value& stage)
{
    _sweepDialog = makeSweepDialog(stage);
    put(_sweepDialog, -DesignStage::rawWidth / 2.0, -488);
}

// --- The information block

void StagePanel::toggleInfo(StageView& row)
{
    const bool wasOpen = _pointId == row.id && _infoBlock->parent() == &row;
    closeInfo();
    if (wasOpen) {
        _list->setTarget(&row);
        return;
    }
    refreshInfoBlock(row.id);
    _infoBlock->moveTo(0, 0);
    row.addChildAt(_infoBlock, 0);
    relocate(*_infoBlock, 0, (_rowHeight + InfoHeight) / 2 - 4);
    row.showMark(true);
    _list->setTarget(&row, 0, InfoDepth);
}

void StagePanel::closeInfo()
{
    if (auto* row = dynamic_cast<StageView*>(_infoBlock->parent()))
        row->showMark(false);
    _infoBlock->removeFromParent();
    _pointId = -1;
}

void StagePanel::openInfoOf(int stage)
{
    for (const auto& row : _list->viewList)
        if (auto* view = dynamic_cast<StageView*>(row.get()); view && view->id == stage) {
            toggleInfo(*view);
            return;
        }
}

void StagePanel::refreshInfoBlock(int id)
{
    _pointId = id;
    const Value stage = chain.stage(id);
    _firstLine->setText(firstInfoLine(stage));
    _secondLine->setText(secondInfoLine(stage));

    _drops->disposeChildren();
    std::size_t place = 0;
    for (const char* column : {"getProp", "getEquip", "getCard"})
        for (const Value& drop : stage[column].items())
            if (place < DropPlaces.size()) {
                const Point at = DropPlaces[place++];
                _drops->put(frameOf(drop["id"]), at.x, at.y)->setScale(DropScale);
            }
}

std::string StagePanel::gainAndCost(const Value& stage)
{
    return getText(Gain) + stage["exp"].text() + std::string(12, ' ') + getText(Cost) + stage["cost"].text();
}

std::string StagePanel::triesLine(const Value& stage) const
{
    return getText(TriesLeft) + "   " + std::to_string(triesLeft(stage, chain.record(stage["id"]), extraHeroTries()));
}

// --- Rows

StageView::StageView(StagePanel& panel, int slot, const Value& record)
    : BaseView(slot, record), id(record["id"].toInt()), _panel(panel), _stage(panel.chain.stage(record["id"]))
{
}

void StageView::build()
{
    BaseView::build();
    _tile = put(make<BaseSprite>());
    if (id == _panel.chain.nextAreaRow)
        buildLink(ground(), getText(NextArea), [this] { _panel.showNextArea(); });
    else if (!_stage.isNull())
        buildStage();
}

void StageView::buildStage()
{
    const auto plate = _tile->putImage(ground());
    if (tries() < 1)
        plate->setTint(NoTries);
    if (const std::string picture = _stage["className"].text(); !picture.empty())
        _tile->setFrame(picture, PicturePlace.x, PicturePlace.y, "3", false)->setScale(PictureScale);
    _tile->putImage("point_num", NumberPlace.x, NumberPlace.y);
    _tile->putImage("point_info_bg", DetailsPlace.x, DetailsPlace.y);
    showMark(false);
    addShadowedText(260, 34, NamePlace.x, NamePlace.y, _stage["showName"].text());
    addShadowedText(46, 34, NumberPlace.x - 23, NumberPlace.y - 17, _stage["stageOrder"].text(), 26, White, "center");
    onTap(*_tile, [this] { _panel.toggleInfo(*this); });

    const auto blade = putImage("point_atk", AttackPlace.x, AttackPlace.y);
    onTap(*blade, [this] {
        if (tries() > 0 && canFight(_stage))
            fight();
    });
}

void StageView::buildLink(const std::string& plate, const std::string& text, Action action)
{
    _tile->putImage(plate);
    addShadowedText(500, 40, -250, -20, text, 30, LinkColour, "center");
    onTap(*_tile, std::move(action));
}

void StageView::showMark(bool isInfoOpen)
{
    if (_mark)
        _mark->dispose();
    _mark = _tile->putImage(isInfoOpen ? "point_info_up" : "point_info_down", MarkX, DetailsPlace.y);
}

int StageView::tries() const
{
    return _panel.chain.hasDailyTries ? triesLeft(_stage, config, extraHeroTries()) : 1;
}

void StageView::addProgress(bool canSweep)
{
    constexpr int passed = 2;
    if (config["state"].toInt() != passed) {
        addNewestMarks();
        return;
    }
    addStars();
    if (canSweep)
        addSweep();
}

void StageView::addNewestMarks()
{
    _tile->putImage("point_new", NewPlace.x, NewPlace.y);
    const auto ring = putImage("pve_around", AttackPlace.x, AttackPlace.y);
    ring->setScale(2);
    ring->setTouchable(false);
    GameJuggler::round(ring.get(), Turns, 360, TurnTime, {}, GameJuggler::AVERAGE);
}

void StageView::addStars()
{
    const int earned = config["stars"].toInt();
    for (int i = 0; i < MostStars; ++i)
        _tile->putImage(i < earned ? "point_star" : "point_star_b", FirstStarPlace.x + i * StarPitch, FirstStarPlace.y);
}

void StageView::addSweep()
{
    const Value needed = DataModel::setting("open_sweep_level");
    const int level = needed.isNull() ? UsualSweepLevel : needed.toInt();
    if (config["stars"].toInt() < MostStars || DataModel::userObject->level < level)
        return;
    const auto broom = putImage("point_sweep", SweepPlace.x, SweepPlace.y);
    onTap(*broom, [this] {
        if (hasRoomForLoot())
            _panel.createSweepPanel(_stage);
    });
}

void PointAreaView::build()
{
    constexpr double digitPitch = 24, digitsX = 38;

    BaseView::build();
    if (config["id"].same("close")) {
        putImage("point_close");
        return;
    }
    if (const std::string title = (*_chain.areas)[config["id"]]["spTitle"].text(); !title.empty()) {
        putImage(title);
        return;
    }
    putImage("point_di");
    const std::string number = std::to_string(config["id"].toInt() - _chain.firstArea + 1);
    double x = digitsX - (static_cast<double>(number.size()) - 1) * digitPitch / 2;
    for (const char digit : number) {
        putImage(_digits + digit, x);
        x += digitPitch;
    }
}
