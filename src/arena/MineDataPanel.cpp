#include "arena/MineDataPanel.h"

#include "arena/MineController.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/MovieClip.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Countdown.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

namespace {

enum Text { HeldBy = 10155, ForHolding = 17096 };

constexpr const char* Computer = "npc"; // the name of who holds a spot that no player has taken

// How a field is laid out, and what its spots look like. Places count from the middle of a spot.
struct GradeLook {
    std::string name; // begins the names of its pictures
    int spotsInRow;
    double width, height, windowHeight;
    double timeSize, timeHeight;
    Point ownMark;
    Colour diggerTint;
    double diggerScale;
};

const GradeLook& lookOf(int grade)
{
    static const GradeLook looks[] = {
        {"copper", 4, 148, 138, 550, 24, 45, {-42, -32}, 0xE4AA92, 0.5},
        {"silver", 3, 200, 180, 550, 26, 60, {-62, -48}, 0xC4C2C2, 0.8},
        {"gold", 2, 290, 250, 520, 30, 86, {-98, -72}, 0xFFEC32, 1},
        {"diamond", 1, 290, 250, 550, 30, 86, {-98, -72}, White, 1.2},
    };
    return looks[grade >= MineMode::Copper && grade <= MineMode::Diamond ? grade - 1 : 0];
}

// From the panel's origin, in design units.
constexpr double GridTop = -270, GridWidth = 650;
constexpr double NoticeHeight = 291;
constexpr Point DiamondInfo{0, 115};
constexpr double DiggerRate = 15; // pictures a second
constexpr double DiggerRise = 32; // at full scale, so that the time can be read

// What is told of a spot, in the fields of a board: their middles as seen from its middle.
struct Fields {
    Point award, level, holder, family;
    double width, awardHeight;
};
constexpr Fields CardFields{{53, -129}, {53, -46}, {53, 0}, {53, 46}, 300, 80};
constexpr Fields DiamondFields{{50, -74}, {50, 5}, {50, 43}, {50, 81}, 386, 52};
constexpr Point HeldByPlace{50, -29};
constexpr Point FightPlace{-85, 140}, ClosePlace{85, 140};
constexpr double LineHeight = 30, LineSize = 22, AwardSize = 20;
constexpr Colour Yellow = 0xFFFF00;

void putLine(BaseSprite& board, Point middle, const std::string& text, const Fields& fields)
{
    board.put(make<QuadText>(text, LineSize, White, fields.width, LineHeight), middle.x - fields.width / 2,
        middle.y - LineHeight / 2);
}

void tellSpot(
    BaseSprite& board, const Fields& fields, const std::string& award, const std::string& holder, const Value& spot)
{
    board.put(make<QuadText>(award, AwardSize, White, fields.width, fields.awardHeight),
        fields.award.x - fields.width / 2, fields.award.y - fields.awardHeight / 2);
    putLine(board, fields.level, spot["level"].text(), fields);
    putLine(board, fields.holder, holder, fields);
    putLine(board, fields.family, spot["fname"].text(), fields);
}

std::string serverTag(const std::string& holder)
{
    return holder.substr(std::min(holder.size(), holder.find('_') + 1));
}

}

// --- The field

void MineDataPanel::show()
{
    MineScreen::show();
    addExit(mode.hub);
    putImage("mine_frame_bg", Middle.x, Middle.y);
    addGrid();
    if (grade() == MineMode::Diamond)
        _diamondInfo = put(make<BaseSprite>(), DiamondInfo.x, DiamondInfo.y);
    else
        putImage("mine_notice", 0, NoticeHeight);
    updateData();
}

void MineDataPanel::addGrid()
{
    const GradeLook& look = lookOf(grade());
    _grid = make<CustomizeChooser>(
        [this](int slot, const Value& spot) { return spotView(slot, spot); }, look.width, look.height, look.spotsInRow);
    const auto window = put(make<ScrollContainer>(_grid, GridWidth, look.windowHeight), 0, GridTop);
    window->path = ScrollContainer::SCROLL_Y;
    window->isAllowMove = grade() != MineMode::Diamond;
}

void MineDataPanel::dataChanged(std::string_view what)
{
    MineScreen::dataChanged(what);
    if (what == "mineField")
        updateData();
}

void MineDataPanel::updateData()
{
    updateText();
    if (_card)
        _card->dispose();
    _grid->setData(mode.told.spots);
    if (_diamondInfo)
        showDiamondInfo();
}

std::string MineDataPanel::awardText() const
{
    Value award = Value::object();
    field()["award"].each([&](std::string_view thing, const Value& told) {
        if (const Value amount = amountOf(thing, told); !amount.isNull())
            award.set(thing, amount);
    });
    return BagUtil::awardText(award, ":") + getText(ForHolding);
}

bool MineDataPanel::isProtected(const Value& field, int secondsLeft)
{
    return field["collect"].toInt() - field["protect"].toInt() < secondsLeft;
}

// --- One spot of it

Ref<BaseView> MineDataPanel::spotView(int slot, const Value& spot)
{
    return make<MineView>(slot, spot, *this);
}

std::string MineDataPanel::holder(const Value& spot) const
{
    return spot["name"].text();
}

void MineDataPanel::showDiamondInfo()
{
    _diamondInfo->disposeChildren();
    _diamondInfo->putImage("gold_info");
    if (mode.told.spots.empty())
        return;
    const Value spot = mode.told.spots.items().back();
    putLine(*_diamondInfo, HeldByPlace, getText(HeldBy), DiamondFields);
    tellSpot(*_diamondInfo, DiamondFields, awardText(), spot["name"].text(), spot);
}

void MineDataPanel::addUserMineInfo(const Value& spot)
{
    if (_card)
        _card->dispose();
    _card = put(make<BaseSprite>(), Middle.x, Middle.y);
    _card->putImage("mine_info");
    tellSpot(*_card, CardFields, awardText(), holder(spot), spot);
    _card->PngBtn(FightPlace.x, FightPlace.y, "btn_mine_fight",
        [&mode = mode, spot] { make<BaseMineController>(mode)->mineFight(spot); });
    _card->PngBtn(ClosePlace.x, ClosePlace.y, "btn_mine_close", [this] { _card->dispose(); });
}

bool MineView::isComputers() const
{
    return config["name"].same(Computer);
}

bool MineView::isOwn() const
{
    return config["role_id"].toInt() == DataModel::userObject->role_id;
}

std::string MineView::picture() const
{
    return lookOf(screen.grade()).name + "_view";
}

void MineView::build()
{
    BaseView::build();
    const GradeLook& look = lookOf(screen.grade());
    onTap(*putImage(picture()), [this] { screen.addUserMineInfo(config); });
    if (isComputers()) {
        const auto digger
            = put(GameAssetManager::getMC("mineAnimation_", DiggerRate), 0, -DiggerRise * look.diggerScale);
        digger->setTint(look.diggerTint);
        digger->setScale(look.diggerScale);
        digger->setTouchable(false);
        scheduler().add(digger.get());
    }
    if (isOwn())
        putImage("occupy_view", look.ownMark.x, look.ownMark.y)->setTouchable(false);

    _time = put(make<QuadText>("", look.timeSize, White, look.width, LineHeight), -look.width / 2,
        look.timeHeight - LineHeight / 2);
    _left = make<Countdown>(this);
    _left->show = [this](int left) { showTime(left); };
    _left->startOrEnd(config["ends"].toNumber());
    showTime(_left->left());
}

void MineView::showTime(int left)
{
    _time->setColor(MineDataPanel::isProtected(screen.field(), left) ? Yellow : White);
    _time->setText(TimeFormat::getTimerString(left));
}

// --- Between servers

Ref<BaseView> AcrossMineDataPanel::spotView(int slot, const Value& spot)
{
    return make<AcrossMineView>(slot, spot, *this);
}

std::string AcrossMineDataPanel::holder(const Value& spot) const
{
    const std::string name = spot["name"].text();
    return name == Computer ? name : "[" + serverTag(spot["role_info"].text()) + "]" + name;
}

Value AcrossMineDataPanel::amountOf(std::string_view thing, const Value& award) const
{
    return Value(thing).same(MineMode::OreSlips) ? oreSlips(award, stage().connectPath) : award;
}

Value AcrossMineDataPanel::oreSlips(const Value& award, const std::string& server)
{
    Value slips;
    DataModel::serversList.each([&](std::string_view, const Value& row) {
        if (row["path"].text() == server)
            slips = DataModel::acrossmineAwardList[award][row["rare"].text()];
    });
    return slips;
}

bool AcrossMineView::isNeighbour(const std::string& holder, int ownServer)
{
    return serverTag(holder) == "s" + std::to_string(ownServer);
}

bool AcrossMineView::isNeighbours() const
{
    return isNeighbour(config["role_info"].text(), DataModel::userObject->serverNumber());
}

// Players of different servers may have the same id.
bool AcrossMineView::isOwn() const
{
    return MineView::isOwn() && isNeighbours();
}

std::string AcrossMineView::picture() const
{
    const bool isForeign = !isComputers() && screen.grade() != MineMode::Diamond && !isNeighbours();
    return MineView::picture() + (isForeign ? "2" : "");
}
