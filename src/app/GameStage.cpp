#include "app/GameStage.h"

#include "activities/ActivitiesRoom.h"
#include "app/StartUp.h"
#include "arena/ArenaRoom.h"
#include "battle/BattleRoom.h"
#include "battle/PlayerViewer.h"
#include "beasts/BeastsRoom.h"
#include "core/BaseController.h"
#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/SignOut.h"
#include "core/TextTransformUtils.h"
#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/display/MovieClip.h"
#include "engine/platform/NativeText.h"
#include "growth/GrowthRoom.h"
#include "heroes/HeroesRoom.h"
#include "hub/GameMain.h"
#include "hub/HubRoom.h"
#include "hub/MsgBoxPanel.h"
#include "hub/TouchShield.h"
#include "items/ItemsRoom.h"
#include "lineup/LineupRoom.h"
#include "social/SocialRoom.h"
#include "toolkit/ConnectionLoading.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/GameSound.h"

namespace {

constexpr double SpinnerDimming = 0.4;
constexpr double BoxHeight = 425; // of all boxes, from the top of the design area

constexpr int LeaveTheGame = 19111; // text

constexpr double SideBand = 100; // what may show beside the design area

// A layer's first child is its tint; everything else lies above it.
constexpr int FirstAboveTint = 1;

} // namespace

GameStage::GameStage() = default;
GameStage::~GameStage() = default;

void GameStage::build()
{
    setStage(this);
    BaseSprite::build();
    makeLayers();
    _assets = std::make_unique<GameAssetManager>(1 / design().scale);
    GameJuggler::addEaseFunc();
    registerRooms();
}

// Once in a process, which may build more than one stage.
void GameStage::registerRooms()
{
    static bool isDone = false;
    if (std::exchange(isDone, true))
        return;
    registerHubRoom();
    registerBattleRoom();
    registerHeroesRoom();
    registerGrowthRoom();
    registerLineupRoom();
    registerItemsRoom();
    registerBeastsRoom();
    registerArenaRoom();
    registerSocialRoom();
    registerActivitiesRoom();
}

void GameStage::disposing()
{
    NativeText::layer().setVisible(true);
    _startUp = nullptr;
    if (_gameMain)
        _gameMain->dispose();
    BaseSprite::disposing();
    _connectionLoadingLayers.clear();
    setStage(nullptr);
}

void GameStage::start()
{
    _startUp = make<StartUp>(*this);
    _startUp->begin();
}

void GameStage::getAccounts()
{
    _startUp->getAccounts();
}
void GameStage::accountsData(const Value& reply)
{
    _startUp->accountsData(reply);
}
void GameStage::createAccount()
{
    _startUp->createAccount();
}
void GameStage::preloadGame()
{
    _startUp->preloadGame();
}

// --- The main screen and battles

void GameStage::makeMain()
{
    guideStep = DataModel::userObject->guide_step;
    clearStageLayer();
    _gameMain = make<GameMain>();
}

void GameStage::addMain()
{
    clearStageLayer();
    if (!_gameMain)
        return;
    _stageLayer->addChild(_gameMain);
    gameSound().playBGM();
}

void GameStage::addPlayer(const Value& record, Action then)
{
    if (record["init"].empty())
        return BaseController::endAsRefused();
    if (std::exchange(isInBattle, true))
        return;
    _stageLayer->removeChild(_gameMain.get());
    _battleLoading = GameAssetManager::getMC("gameloading", 20);
    relocate(*_battleLoading, 0, 0, true, true);
    scheduler().add(_battleLoading.get());
    _stageLayer->addChild(_battleLoading);
    _stageLayer->addChild(make<PlayerViewer>(record, std::move(then)));
    gameSound().playFGM(record["sound"].text());
}

void GameStage::removeLoadingInViewer()
{
    if (_battleLoading)
        std::exchange(_battleLoading, nullptr)->dispose();
}

void GameStage::removePlayerViewer()
{
    isInBattle = false;
}

// The static data, the pictures and the sounds stay for the next player.
void GameStage::restartApp()
{
    _noticeLayer->disposeChildren(FirstAboveTint);
    removeChild(_noticeLayer.get());
    gameConfig() = {};
    if (_gameMain)
        std::exchange(_gameMain, nullptr)->dispose();
    clearStageLayer();
    ++session;
    isInBattle = false;
    if (DataModel::gameUserObject)
        DataModel::gameUserObject->stopMPRecover();
    DataModel::reset();
    emptyForNextPlayer();
    guideStep = 1;
    gameSound().allSoundStop();
    _startUp->showLoginPanel();
}

// The root lies so that its own coordinates are screen pixels.
void GameStage::makeLayers()
{
    const int centreX = half(design().screenWidth), centreY = half(design().screenHeight);
    setPivot(centreX, centreY);
    moveTo(centreX, centreY);

    const auto makeLayer = [&] {
        auto layer = make<GameLayer>(design().correctWidth, design().correctHeight, Black, 0);
        layer->moveTo(centreX, centreY);
        return layer;
    };
    _stageLayer = makeLayer();
    _noticeLayer = makeLayer();
    _showLayer = makeLayer();
    _msgboxLayer = makeLayer();
    addChild(_stageLayer);
    addChild(_noticeLayer);
    addChild(_showLayer);
    _showLayer->setVisible(false);
    clipMargins();
}

void GameStage::clipMargins()
{
    const double scale = design().scale;
    const double left = design().deltaWidth() - SideBand * scale;
    setClip(Rectangle{
        left, 0, design().correctWidth + 2 * SideBand * scale, design().correctHeight + 2 * design().deltaHeight()});
}

void GameStage::addLetterbox()
{
    const double left = design().deltaWidth(), top = design().deltaHeight();
    const auto add = [this](const char* picture, double x, double y, bool flipped = false) {
        auto edge = GameAssetManager::getIMG(picture, flipped, false);
        edge->moveTo(x, y);
        addChildAt(edge, indexOf(_showLayer.get()) + 1);
        return edge;
    };
    const auto upper = add("addLine_top", 0, top);
    upper->setPivotY(upper->height());
    add("addLine_bottom", 0, top + design().correctHeight);
    const auto side = add("addLine_both", left, 0);
    side->setPivotX(side->width());
    const auto other = add("addLine_both", 0, 0, true);
    other->setX(design().correctWidth + left + other->width());
}

void GameStage::clearStageLayer()
{
    for (DisplayObject* kept :
        {static_cast<DisplayObject*>(_msgWarnBox.get()), static_cast<DisplayObject*>(_gameMain.get())})
        _stageLayer->removeChild(kept);
    _stageLayer->disposeChildren(FirstAboveTint);
}

// --- Spinners

void GameStage::addConnectionLoading()
{
    auto layer = make<GameLayer>(design().correctWidth, design().correctHeight, Black, SpinnerDimming);
    auto sign = make<ConnectionLoading>();
    relocate(*sign, 0, 0, true, true);
    layer->addChild(sign);
    _stageLayer->addChild(layer);
    _connectionLoadingLayers.push_back(layer);
}

void GameStage::removeConnectionLoading()
{
    if (_connectionLoadingLayers.empty())
        return;
    const auto layer = _connectionLoadingLayers.front();
    _connectionLoadingLayers.pop_front();
    layer->removeFromParent();
    layer->dispose();
}

void GameStage::loadingShow(int timeOut)
{
    removeLoadingShow();
    _loadingShow = make<ConnectionLoading>();
    relocate(*_loadingShow, 0, 0, true, true);
    _showLayer->addChild(_loadingShow);
    _showLayer->setVisible(true);
    if (timeOut > 0)
        _loadingTimer = runLater(this, timeOut, [this] { removeLoadingShow(); });
}

void GameStage::removeLoadingShow()
{
    stopTimer(std::exchange(_loadingTimer, 0));
    _showLayer->disposeChildren(FirstAboveTint);
    _loadingShow = nullptr;
    _showLayer->setVisible(false);
}

// --- Boxes and toasts

void GameStage::makeBoxes()
{
    _msgbox = make<MsgBoxPanel>(0, BoxHeight);
    _leaveBox = make<MsgBoxPanel>(0, BoxHeight);
    _msgWarnBox = make<MsgBoxWarnPanel>(0, BoxHeight);
}

void GameStage::showBoxLayer()
{
    addChild(_msgboxLayer);
    makeWayForBoxes();
}

void GameStage::hideBoxLayerIfEmpty()
{
    if (_msgboxLayer->childCount() <= FirstAboveTint)
        removeChild(_msgboxLayer.get());
    makeWayForBoxes();
}

// Text fields and web pages of the device lie above everything drawn. They would cover the buttons of a
// box, while the box keeps touches from their own screen. What is typed meanwhile is not meant for them either.
// A toast has nothing to press.
void GameStage::makeWayForBoxes()
{
    hasBox = false;
    for (int i = FirstAboveTint; i < _msgboxLayer->childCount(); ++i)
        hasBox |= _msgboxLayer->childAt(i) != _msgWarnBox.get();
    NativeText::layer().setVisible(!hasBox);
    if (NativeText* field = NativeText::focused(); field && hasBox)
        field->dropFocus();
}

void GameStage::addMsgboxPanel(const std::string& text, Box type, Action success, Action fail, bool isAuto)
{
    if (!canUseMsgBox)
        return;
    _msgboxLayer->addChild(_msgbox);
    _msgbox->init(text, type, std::move(success), std::move(fail), isAuto);
    showBoxLayer();
}

void GameStage::removeMsgBoxPanel(DisplayObject& box)
{
    _msgboxLayer->removeChild(&box);
    hideBoxLayerIfEmpty();
}

// In a box of its own, so that the one beneath it stays, with all that it is to do. Beneath a shield nobody could
// answer: there the back key counts as a tap.
void GameStage::askToLeave(Action leave)
{
    if (!canUseMsgBox || TouchShield::tapTheTopmost())
        return;
    _msgboxLayer->addChild(_leaveBox);
    _leaveBox->init(getText(LeaveTheGame), Box::YesNo, std::move(leave), {});
    showBoxLayer();
}

void GameStage::addNewMsgBoxPanel(const std::string& text, FamilyBox type, Action success, Action fail)
{
    auto box = make<NewMsgBoxPanel>(0, BoxHeight);
    box->init(text, type, std::move(success), std::move(fail));
    _msgboxLayer->addChild(box);
    if (!_msgboxLayer->parent())
        showBoxLayer();
    makeWayForBoxes();
}

// One press closes all boxes; the shared ones are kept for their next use.
void GameStage::removeNewMsgBoxPanel()
{
    for (DisplayObject* kept : std::initializer_list<DisplayObject*>{_msgbox.get(), _leaveBox.get(), _msgWarnBox.get()})
        _msgboxLayer->removeChild(kept);
    _msgboxLayer->disposeChildren(FirstAboveTint);
    hideBoxLayerIfEmpty();
}

void GameStage::addMsgBoxWarnPanel(const std::string& text, Toast type)
{
    if (!canUseMsgBox)
        return;
    if (type == Toast::Held) {
        _stageLayer->addChild(_msgWarnBox);
        hideBoxLayerIfEmpty(); // it may have been there
        _msgWarnBox->init(text);
        return;
    }
    _msgboxLayer->addChildAt(_msgWarnBox, FirstAboveTint);
    showBoxLayer();
    _msgWarnBox->init(text, [this] { removeMsgBoxWarnPanel(Toast::Fading); });
}

void GameStage::removeMsgBoxWarnPanel(Toast type)
{
    if (!canUseMsgBox)
        return;
    const Action gone = [this] {
        _msgWarnBox->removeFromParent();
        hideBoxLayerIfEmpty();
    };
    type == Toast::Held ? _msgWarnBox->remove(gone) : _msgWarnBox->remove_alpha(gone);
}
