#include "growth/SeekSigilPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/SigilObject.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "growth/SigilCell.h"
#include "growth/SigilController.h"
#include "toolkit/BaseQuadBatchChooser.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/PriceFrame.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/ScrollPanel.h"

#include <algorithm>

namespace {

enum Text { GemsShort = 10001, TooHighForGems = 13019 };

// From the panel's origin, in design units.
constexpr Point BoardPlace{130, -330};
constexpr double StepsHeight = -240, StepPitch = 126;
constexpr double GridTop = -185;
constexpr int GridLines = 3;
constexpr double ButtonsHeight = 240;
constexpr double SilverX = -200, GemX = 0, QuickX = 200;

constexpr int Steps = 5, TopStepForGems = 3;
constexpr double RingRate = 15; // frames a second
constexpr double SaleShown = 1, SaleRise = 1.2, SaleWay = 300; // seconds, and design units

class SeekSigilQuadView : public BaseQuadBatch {
public:
    using BaseQuadBatch::BaseQuadBatch;

protected:
    void build() override
    {
        BaseQuadBatch::build();
        putSigil(*this, config);
    }
};

int room()
{
    return DataModel::setting("maxSigilCount").toInt();
}

int silverPrice()
{
    return DataModel::parsedSetting("sigil_cost_sliver")[DataModel::sigilPos - 1].toInt();
}

int gemPrice()
{
    return DataModel::parsedSetting("sigilCost")[1].toInt();
}

void tell(int text)
{
    stage().addMsgBoxWarnPanel(getText(text), Toast::Fading);
}

void openBoard()
{
    hub().open("addPersonSigilPanel", ScrollPanel::curHeroId);
}

} // namespace

void SeekSigilPanel::build()
{
    BasePanel::build();
    addHeader({.title = "sigil_name_title", .help = "sigil", .helpX = -20, .leadsTo = "addNinjaPanel"});
    PngBtn(BoardPlace.x, BoardPlace.y, "sigil_person_but", openBoard);
    _steps = put(make<BaseSprite>(), 0, StepsHeight);
    _grid = make<CustomizeQuadBatchChooser>(rowsOf<SeekSigilQuadView>(), SigilWidth, SigilHeight, SigilsInLine);
    _grid->scrollShowNum = GridLines;
    put(make<ScrollContainer>(_grid, SigilsInLine * SigilWidth, GridLines * SigilHeight), 0, GridTop);
    addButtons();
    refresh();
}

void SeekSigilPanel::addButtons()
{
    const double inFrame = PriceFrame::ButtonHeight;
    _search = put(make<PriceFrame>(PriceFrame::Silver), SilverX, ButtonsHeight);
    _search->PngBtn(0, inFrame, "sigil_ord", [this] { seek(); });
    const auto gemSearch = put(make<PriceFrame>(PriceFrame::Gems), GemX, ButtonsHeight);
    gemSearch->setPngBtn(0, inFrame, "btn_sigil_nm_a", [this] { seekForGems(); });
    gemSearch->setPrice(gemPrice());
    setPngBtn(QuickX, ButtonsHeight + inFrame, "sigil_quick_a", [this] { seekQuickly(); });
}

void SeekSigilPanel::dataChanged(std::string_view what)
{
    if (what == "roleSigilList")
        refresh();
}

void SeekSigilPanel::refresh()
{
    const auto idle = SigilObject::getAllIdleSigil();
    std::vector<Value> cells(idle.begin(), idle.end());
    const int shown = std::min(static_cast<int>(cells.size()), room()); // searches for gems need no room
    cells.resize(room(), Value(1));
    std::sort(cells.begin(), cells.begin() + shown,
        [](const Value& left, const Value& right) { return left["id"].toInt() < right["id"].toInt(); });
    _grid->autoLastSetData(std::move(cells), std::max(shown, 1)); // 0 would count all cells
    _search->setPrice(silverPrice());
    showSteps();
}

void SeekSigilPanel::showSteps()
{
    _steps->disposeChildren();
    for (int step = 1; step <= Steps; ++step) {
        const double x = (step - (Steps + 1) / 2.0) * StepPitch;
        const bool isHere = step == DataModel::sigilPos;
        _steps->putImage((isHere ? "sigil_lv_on_" : "sigil_lv_") + std::to_string(step), x);
        if (step < Steps)
            _steps->putImage("sigil_arrow", x + StepPitch / 2);
        if (isHere)
            scheduler().add(_steps->put(GameAssetManager::getMC("equip_animate_", RingRate), x).get());
    }
}

SeekSigilPanel::Obstacle SeekSigilPanel::obstacle() const
{
    if (!covers(DataModel::userObject->gold(), silverPrice()))
        return SilverShort;
    return static_cast<int>(SigilObject::getAllIdleSigil().size()) >= room() ? NoRoom : None;
}

bool SeekSigilPanel::isHindered(Obstacle obstacle)
{
    if (obstacle == NoRoom)
        stage().addMsgboxPanel(getText(NoRoom), Box::GoTo, openBoard);
    else if (obstacle != None)
        tell(obstacle);
    return obstacle != None;
}

void SeekSigilPanel::seek()
{
    if (isHindered(obstacle()))
        return;
    const auto sigils = make<SigilController>();
    sigils->callback = whileAlive(this, [this](const Value& reply) { tellSale(reply); });
    sigils->seekSigil();
}

void SeekSigilPanel::seekForGems()
{
    if (DataModel::sigilPos > TopStepForGems) {
        tell(TooHighForGems);
    } else if (!covers(DataModel::userObject->gem(), gemPrice())) {
        tell(GemsShort);
    } else {
        const auto sigils = make<SigilController>();
        sigils->callback = whileAlive(this, [this](const Value& reply) { tellSale(reply); });
        sigils->gemPoint();
    }
}

void SeekSigilPanel::seekQuickly()
{
    if (!isHindered(DataModel::sigilPos >= Steps ? TopStep : obstacle()))
        seekOn();
}

void SeekSigilPanel::seekOn()
{
    const auto sigils = make<SigilController>();
    sigils->callback = whileAlive(this, [this](const Value& reply) { goOn(reply); });
    sigils->failed = whileAlive(this, [this] { endQuickSeek(); });
    sigils->seekSigil();
}

// The next search begins some time after the reply to the last one, so there is never more than one.
void SeekSigilPanel::goOn(const Value& reply)
{
    tellSale(reply);
    const int end = reply["stop"].toInt(); // 1: no room, 2: the top step
    const bool isOver = _isStopped || end != 0;
    const Obstacle reason = !isOver ? obstacle() : end == 1 ? NoRoom : end == 2 ? TopStep : None;
    if (isOver || reason != None) {
        endQuickSeek();
        isHindered(reason);
        return;
    }
    if (!_shield.isLaid())
        _shield.lay(*this, [this] { _isStopped = true; });
    scheduler().callLater(this, DataModel::setting("quickSeekTime").toNumber() / 1000, [this] { seekOn(); });
}

void SeekSigilPanel::endQuickSeek()
{
    _isStopped = false;
    _shield.lift();
}

void SeekSigilPanel::tellSale(const Value& reply)
{
    if (!SigilController::isSold(reply))
        return;
    const auto sold = putImage("sigil_trash");
    sold->setTouchable(false);
    GameJuggler::move(
        sold.get(), SaleRise, sold->x(), sold->y() - SaleWay * design().scale, 1,
        [sold = sold.get()] { sold->dispose(); }, "easeInOut", SaleShown);
}
