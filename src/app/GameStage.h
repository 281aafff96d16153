#pragma once

#include "core/Stage.h"
#include "toolkit/BaseSprite.h"

#include <deque>
#include <memory>

class ConnectionLoading;
class GameAssetManager;
class GameMain;
class MsgBoxPanel;
class MsgBoxWarnPanel;
class MovieClip;
class StartUp;

// The root of everything drawn, and the stage that all rooms know. Bottom to top it holds the stage
// layer (sign-in, the main screen or a battle, spinners), the notice layer, the layer of the entry
// spinner, the frame around the design area, and the layer of message boxes, which is there only
// while it is needed.
class GameStage : public BaseSprite, public Stage {
public:
    GameStage();
    ~GameStage() override;

    void start(); // begins the way to the main screen; call it on the stage

    Container& stageLayer() override { return *_stageLayer; }
    Container& noticeLayer() override { return *_noticeLayer; }

    void addConnectionLoading() override;
    void removeConnectionLoading() override;
    void loadingShow(int timeOut) override;
    void removeLoadingShow() override;

    // Boxes and toasts can be shown from here on; the start-up has loaded their pictures.
    void makeBoxes();
    void addMsgboxPanel(const std::string& text, Box type, Action success, Action fail, bool isAuto) override;
    void removeMsgBoxPanel(DisplayObject& box) override;
    void addNewMsgBoxPanel(const std::string& text, FamilyBox type, Action success, Action fail) override;
    void removeNewMsgBoxPanel() override;
    void addMsgBoxWarnPanel(const std::string& text, Toast type) override;
    void removeMsgBoxWarnPanel(Toast type) override;
    // The back key has been pressed.
    void askToLeave(Action leave);

    // Builds the main screen for the player who has just signed in; addMain() shows it.
    void makeMain();
    void addPlayer(const Value& record, Action then) override;
    void removeLoadingInViewer() override;
    void removePlayerViewer() override;
    void addMain() override;

    void getAccounts() override;
    void accountsData(const Value& reply) override;
    void createAccount() override;
    void preloadGame() override;
    void restartApp() override;

    // Four pictures that cover the margins around the design area.
    void addLetterbox();
    // Removes what lies above the layer's own rectangle. The main screen and the shared toast stay
    // alive.
    void clearStageLayer();

protected:
    void build() override;
    void disposing() override;

private:
    static void registerRooms();
    void makeLayers();
    void clipMargins();
    void showBoxLayer();
    void hideBoxLayerIfEmpty();
    void makeWayForBoxes();

    Ref<GameLayer> _stageLayer, _noticeLayer, _showLayer, _msgboxLayer;
    std::deque<Ref<GameLayer>> _connectionLoadingLayers; // oldest first
    Ref<ConnectionLoading> _loadingShow;
    unsigned _loadingTimer = 0;
    Ref<MsgBoxPanel> _msgbox, _leaveBox;
    Ref<MsgBoxWarnPanel> _msgWarnBox;
    Ref<GameMain> _gameMain;
    Ref<MovieClip> _battleLoading;
    std::unique_ptr<GameAssetManager> _assets;
    Ref<StartUp> _startUp;
};
