#include "hub/GameMain.h"

#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/InitController.h"
#include "core/SocketConnection.h"
#include "core/Stage.h"
#include "core/TeamScore.h"
#include "hub/BottomPanel.h"
#include "hub/CreateUserPanel.h"
#include "hub/EntryPoints.h"
#include "hub/GooglePlay.h"
#include "hub/GuildeMark.h"
#include "hub/NoticePanel.h"
#include "hub/TitlePanel.h"
#include "toolkit/BasePanel.h"
#include "toolkit/GameSound.h"

#include <algorithm>
#include <typeinfo>

namespace {

constexpr double TitleHeight = 58, BottomHeight = 847; // design units from the top
constexpr Point ArenaButtonsPlace{52, 3}; // from the bottom bar

// Child 0 of a layer is its tint. The main layer holds the bottom bar below the current panel.
constexpr int BarPlace = 1, PanelPlace = 2;

// Opening these moves the tutorial on.
struct GuideTrigger {
    std::string_view entryPoint;
    int step, next;
};
// clang-format off
constexpr GuideTrigger guideTriggers[] = {
    {"addMainPanel", 7, 8},            {"addMainPanel", 9, 10},        {"addMainPanel", 12, 13},
    {"addMainPanel", 23, 24},          {"addMainPanel", 28, 29},       {"addMainPanel", 33, 34},
    {"addPointPanel", 1, 2},           {"addPointPanel", 10, 11},      {"addPointPanel", 21, 22},
    {"addShopMainPanel", 3, 4},        {"addExtractPanel", 4, 5},      {"addExtractPanel", 6, 7},
    {"addTeamPanel", 8, 9},            {"addNinjaPanel", 13, 14},      {"addEquipShowPanel", 14, 15},
    {"addEquipShowPanel", 17, 18},     {"addEquipUsePanel", 15, 16},   {"addEquipPanel", 18, 19},
    {"addEquipStrengthPanel", 19, 20}, {"addHeroLeveUpPanel", 24, 25}, {"addSkillCombinePanel", 25, 26},
    {"addEvolutionPannel", 29, 30},    {"addHeroChoosePanel", 30, 31}, {"addAchievementPanelOk", 34, 35},
};
// clang-format on

constexpr int FirstDrawStep = 5;
constexpr int StrengthenSteps[] = {18, 19}, StrengthenedStep = 21;

// Where a player finds himself who left the tutorial at a step: on the screen that it needs, or
// further on, when what it asked for cannot be seen any more.
struct GuideResume {
    int step;
    std::string_view entryPoint;
    int skip = 0;
};
// clang-format off
constexpr GuideResume guideResumes[] = {
    {2, "addPointPanel"},       {11, "addPointPanel"},       {22, "addPointPanel"},      {4, "addShopMainPanel"},
    {5, "addExtractPanel"},     {9, "addTeamPanel"},         {14, "addNinjaPanel"},      {15, "addEquipShowPanel"},
    {18, "addEquipShowPanel"},  {19, "addEquipPanel"},       {25, "addHeroLeveUpPanel"}, {30, "addEvolutionPannel"},
    {31, "addHeroChoosePanel"}, {35, "addAchievementPanel"}, {6, "", 1},                 {17, "", 1},
    {20, "", 1},                {28, "", 1},                 {32, "", 1},                {16, "", 2},
    {27, "", 2},                {26, "", 3},
};
// clang-format on

} // namespace

void GameMain::build()
{
    GameSprite::build();
    _instance = this;
    hub().setScreen(this);
    on(DisplayEvent::AddedToStage, [this] {
        if (!std::exchange(_isSetUp, true))
            setUp();
    });
}

void GameMain::disposing()
{
    hub().setScreen(nullptr);
    _instance = nullptr;
    GameSprite::disposing();
}

// Runs when the screen first appears. After a battle it does not run again.
void GameMain::setUp()
{
    if (DataModel::isInReview()) {
        gameSound().allSoundStop();
        gameSound().isPlaySound = false;
    }
    stage().removeLoadingShow();

    const auto makeLayer = [](Colour colour, double alpha) {
        return make<GameLayer>(design().correctWidth, design().correctHeight, colour, alpha);
    };
    _backLayer = addLayer(makeLayer(White, 0));
    _infoLayer = addLayer(makeLayer(White, 0));
    _mainLayer = addLayer(makeLayer(White, 0));
    _noticeLayer = makeLayer(Black, 1);
    _showLayer = makeLayer(Black, 0.2);

    initBG("mainBG");
    socketConnection(); // opens the chat, once in a run
    buildTeams();
    _titlePanel = make<TitlePanel>(0, TitleHeight);
    _bottomPanel = make<BottomPanel>(0, BottomHeight);
    addTitlePanel();
    _mainLayer->addChildAt(_bottomPanel, BarPlace);
    open("addMainPanel", {});
    googlePlay().reportUnconsumed();

    if (gameConfig().isNeedCreateName) {
        _noticeLayer->addChild(make<CreateUserPanel>());
        addChild(_noticeLayer);
        return;
    }
    resumeGuide();
    if (stage().isInGuide)
        return;
    if (DataModel::gameUserObject->ContinuCount > 0)
        open("addContinuousLoginPanel", {});
    else
        dataChanged("displayNotice");
}

// The smaller game of the stores' reviewers lacks some of the screens to which the tutorial leads.
void GameMain::resumeGuide()
{
    stage().isInGuide = DataModel::userObject->isInGuide() && !DataModel::isInReview();
    if (stage().isInGuide)
        checkGuide();
}

void GameMain::removeNoticeLayerPanel()
{
    _noticeLayer->disposeChildren(1);
    removeChild(_noticeLayer.get());
}

// --- The switch of panels

BasePanel* GameMain::curPanel() const
{
    return _mainLayer ? dynamic_cast<BasePanel*>(_mainLayer->childAt(PanelPlace)) : nullptr;
}

void GameMain::addPanel(Ref<BasePanel> panel)
{
    DataModel::roleCardList.each([](std::string_view, const Value& card) { Value(card).set("isChoose", false); });
    if (_next && typeid(*_next) == typeid(*panel) && !_next->givesWayToItsLike())
        return;
    _next = panel;
    if (!curPanel())
        _mainLayer->addChildAt(panel, PanelPlace);
    else if (!_isSwitching)
        hideCurrent();
}

// The old panel may take its time, or be done within the call. A second tap on it would change what the
// next one shows already.
void GameMain::hideCurrent()
{
    _isSwitching = true;
    const Ref<BasePanel> old(curPanel());
    old->once(DisplayEvent::Complete, [this] { switchPanels(); });
    old->setTouchable(false);
    old->hideNotify();
}

void GameMain::switchPanels()
{
    _isSwitching = false;
    if (const Ref<BasePanel> old = curPanel()) {
        old->removeFromParent();
        old->dispose();
    }
    const Ref<BasePanel> next = _next;
    _mainLayer->addChildAt(next, PanelPlace);
    next->showNotify();
}

// --- Sheets, bars and background

void GameMain::addSheet(Ref<DisplayObject> sheet)
{
    _showLayer->disposeChildren(1);
    _showLayer->addChild(std::move(sheet));
    addChild(_showLayer);
}

void GameMain::addNoticePanel(const std::string& url, const std::string& type)
{
    addSheet(make<NoticePanel>(url, whileAlive(this, [this] { removeShowLayerPanel(); }), type));
}

void GameMain::removeShowLayerPanel()
{
    removeChild(_showLayer.get());
    _showLayer->disposeChildren(1);
}

void GameMain::addTitlePanel()
{
    _infoLayer->addChild(_titlePanel);
}

// Who strays from the tutorial into a screen without the top bar may find its exit there, where the mask is dark.
void GameMain::removeTitlePanel()
{
    _infoLayer->removeChild(_titlePanel.get());
    if (isGuideElsewhere())
        hideGameMask();
}

void GameMain::refreshButtom(const std::string& button)
{
    stage().curButton = button;
    _bottomPanel->refresh();
}

void GameMain::refreshTopBar()
{
    if (_titlePanel)
        _titlePanel->refresh();
}

// Never a panel that is leaving: the reply to what it asks for then would open it again.
void GameMain::dataChanged(std::string_view what)
{
    const Ref<BasePanel> panel = _next;
    if (!panel)
        return;
    panel->hearNews(what);
    if (what == "belongings" && _next == panel)
        openAnew();
}

// What the panel on show offers may be used up or paid for. No panel has to reckon with that: it is opened as if the
// player came once more.
void GameMain::openAnew()
{
    if (!_entry || _next->staysOpen())
        return;
    _value = _next->shownNow(_value);
    const auto panel = _entry->open(_value);
    if (!panel)
        return;
    _next = nullptr; // it need not give way to its like
    addPanel(panel);
}

void GameMain::gotoPvp()
{
    if (_arenaButtons) {
        closeArenaButtons();
    } else {
        // Not above the panel: they would lie on the buttons of its dialogs.
        _arenaButtons = _bottomPanel->put(make<PvpActiveSprite>(), ArenaButtonsPlace.x, ArenaButtonsPlace.y);
    }
    refreshButtom("pvp");
}

void GameMain::closeArenaButtons()
{
    if (_arenaButtons)
        std::exchange(_arenaButtons, nullptr)->dispose();
}

void GameMain::enterArenaMode(const std::string& mode, const std::function<Ref<BaseController>()>& ask)
{
    closeArenaButtons();
    if (stage().curButton == mode)
        return;
    const std::string before = std::exchange(stage().curButton, mode);
    ask()->failed = [before] { stage().curButton = before; };
}

// --- Entry points

void GameMain::open(std::string_view name, const Value& value)
{
    const EntryPoint* entry = findEntryPoint(name);
    if (!entry) {
        misspeltEntryPoint = name;
        return;
    }
    if (!entry->gate.empty() && !isOpen(entry->gate, entry->gateForm))
        return;
    if (const auto panel = entry->open(value)) {
        addPanel(panel);
        // What a reply tells may be old later. `true` tells nothing: it keeps the entry point from asking once more.
        const bool showsReply = BaseController::isAnswering && !value.isNull() && value.kind() != Value::Kind::Truth;
        if (_next == panel) {
            _entry = showsReply ? nullptr : entry;
            _value = value;
        }
    }
    if (!entry->bar.empty() && (!entry->lightsInReviewOnly || DataModel::isInReview()))
        refreshButtom(entry->bar);
    for (const auto& [entryPoint, step, next] : guideTriggers)
        if (entryPoint == name && step == stage().guideStep) {
            addGameMask(next);
            break;
        }
    if (name == "addPointPanel" && stage().isInGuide && stage().guideStep == UserObject::LastGuideStep)
        endGuide();
    if (name == "addMainPanel" && isGuideElsewhere())
        checkGuide();
}

// --- The tutorial

// A player may leave a screen before he has done there what he was asked to, after a defeat for one. From the
// main screen no way leads back: the bar below it is dark.
bool GameMain::isGuideElsewhere() const
{
    return _gameMask && std::ranges::any_of(guideResumes, [](const GuideResume& resume) {
        return resume.step == stage().guideStep && !resume.entryPoint.empty();
    });
}

// The player has seen everything once. The server may thank him for it.
void GameMain::endGuide()
{
    removeGameMask();
    stage().isInGuide = false;
    make<InitController>()->testServerAward();
}

void GameMain::addGameMask(int step)
{
    if (!stage().isInGuide)
        return;
    if (_gameMask)
        removeGameMask();
    if (stage().guideStep != step || DataModel::guideList[step].isNull())
        return;
    _gameMask = make<GuildeMark>();
    addChild(_gameMask);
    make<GuideController>()->start(Value::object({{"step", step}}));
}

void GameMain::removeGameMask()
{
    if (!_gameMask)
        return;
    std::exchange(_gameMask, nullptr)->dispose();
    if (const int next = DataModel::guideList[stage().guideStep]["next"].toInt(); next != 0)
        stage().guideStep = next;
}

void GameMain::hideGameMask()
{
    if (_gameMask)
        _gameMask->removeFromParent();
}

void GameMain::checkGuide()
{
    if (_gameMask)
        std::exchange(_gameMask, nullptr)->dispose(); // its step is not done, but shown anew
    // Who can't pay the first draw any more has drawn, though the reply got lost.
    const int price = DataModel::parsedSetting("lotteryCost")[1].toInt();
    if (stage().guideStep == FirstDrawStep && !covers(DataModel::userObject->gem(), price))
        ++stage().guideStep;
    // Who has sold all that he could wear has nothing to strengthen.
    if (DataModel::roleEquipList.empty() && std::ranges::count(StrengthenSteps, stage().guideStep) > 0)
        stage().guideStep = StrengthenedStep;
    for (const auto& [step, entryPoint, skip] : guideResumes)
        if (step == stage().guideStep) {
            if (!entryPoint.empty())
                open(entryPoint, {});
            stage().guideStep += skip;
            break;
        }
    addGameMask(stage().guideStep);
}
