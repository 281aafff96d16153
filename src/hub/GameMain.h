#pragma once

#include "core/Hub.h"
#include "toolkit/BaseSprite.h"

#include <functional>
#include <string>

class BaseController;
class BasePanel;
class BottomPanel;
class GuildeMark;
class TitlePanel;
struct EntryPoint;

// The screen of a signed-in player. It holds the top bar, the bottom bar and between them one panel
// at a time; every other screen of the game is such a panel. While a battle plays it is off the
// stage, and comes back as it was.
class GameMain : public GameSprite, public MainScreen {
public:
    // The main screen that exists; null before the sign-in and after a sign-out.
    static GameMain* instance() { return _instance; }

    // --- Panels. The new one appears when the old one has finished hiding; of several that are asked
    // for meanwhile only the last one does. A second panel of the current class is dropped.
    void addPanel(Ref<BasePanel> panel);
    BasePanel* curPanel() const;
    BasePanel* nextPannel() const { return _next.get(); } // the current one, when none waits

    // --- Sheets lie above everything and dim it.
    void addSheet(Ref<DisplayObject> sheet);
    void addNoticePanel(const std::string& url, const std::string& type = "notice"); // a page of the web
    void removeShowLayerPanel();
    void removeNoticeLayerPanel(); // the naming of a new player
    void nameAccepted() { resumeGuide(); }

    void addTitlePanel();
    void removeTitlePanel(); // for screens that need all the room
    void changeMainBG(const std::string& picture) { changeBG(picture); }
    void refreshButtom(const std::string& button);
    BottomPanel* bottomPanel() const { return _bottomPanel.get(); }

    // --- The tutorial.
    void checkGuide(); // goes on where the player left it
    void removeGameMask(); // its step is done
    void hideGameMask(); // out of sight, until the next step or the main screen

    void gotoPvp(); // shows or hides the two arena buttons
    // One of them has been pressed, or news lead there. `ask` sends the mode's first request, whose reply
    // opens its screen. While that is on its way, and as long as the bar shows the mode, nobody asks again.
    void enterArenaMode(const std::string& mode, const std::function<Ref<BaseController>()>& ask);

    void open(std::string_view entryPoint, const Value& value) override;
    void dataChanged(std::string_view what) override;
    void refreshTopBar() override;
    void addGameMask(int step) override;

    Value answerObject; // the quiz question on show
    int fightRound = 0; // of the last battle

protected:
    void build() override;
    void disposing() override;

private:
    void setUp();
    void resumeGuide();
    void endGuide();
    bool isGuideElsewhere() const;
    void hideCurrent();
    void switchPanels();
    void openAnew();
    void closeArenaButtons();

    static inline GameMain* _instance = nullptr;

    Ref<GameLayer> _mainLayer, _noticeLayer, _showLayer;
    Ref<TitlePanel> _titlePanel;
    Ref<BottomPanel> _bottomPanel;
    Ref<BasePanel> _next;
    const EntryPoint* _entry = nullptr; // that opens _next anew; null when that shows what a reply has told
    Value _value; // with which it was opened
    bool _isSwitching = false;
    Ref<GuildeMark> _gameMask;
    Ref<DisplayObject> _arenaButtons;
    bool _isSetUp = false;
};
