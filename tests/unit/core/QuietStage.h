#pragma once

#include "core/Hub.h"
#include "core/Stage.h"
#include "engine/display/Container.h"

// A stage without screens that writes down in `notes` what it is asked to show. While it exists, it
// is the stage.
class QuietStage : public Stage {
public:
    QuietStage() { setStage(this); }
    ~QuietStage() override { setStage(nullptr); }

    std::string notes;
    Action next; // what comes after the last box, when the player agrees, or after the last battle
    Value battle; // the record of the last one

    Container& stageLayer() override { return *_layer; }
    Container& noticeLayer() override { return *_layer; }
    void addConnectionLoading() override { notes += "spinner; "; }
    void removeConnectionLoading() override { notes += "no spinner; "; }
    void loadingShow(int) override { }
    void removeLoadingShow() override { }
    void addMsgboxPanel(const std::string& text, Box type, Action success, Action, bool) override
    {
        next = std::move(success);
        notes += "box " + std::to_string(static_cast<int>(type)) + ' ' + text + "; ";
    }
    void removeMsgBoxPanel(DisplayObject&) override { }
    void addNewMsgBoxPanel(const std::string& text, FamilyBox, Action, Action) override
    {
        notes += "family box " + text + "; ";
    }
    void removeNewMsgBoxPanel() override { }
    void addMsgBoxWarnPanel(const std::string& text, Toast) override { notes += "toast " + text + "; "; }
    void removeMsgBoxWarnPanel(Toast) override { }
    void addPlayer(const Value& record, Action then) override
    {
        next = std::move(then);
        battle = record;
    }
    void removeLoadingInViewer() override { }
    void removePlayerViewer() override { }
    void addMain() override { }
    void getAccounts() override { }
    void accountsData(const Value&) override { }
    void createAccount() override { }
    void preloadGame() override { }
    void restartApp() override { ++session; }

private:
    Ref<Container> _layer = make<Container>();
};

// A main screen that is there, and no more; it writes down what it is told to refresh.
class QuietMainScreen : public MainScreen {
public:
    QuietMainScreen() { hub().setScreen(this); }
    ~QuietMainScreen() override { hub().setScreen(nullptr); }

    std::string notes;

    void open(std::string_view entryPoint, const Value&) override { notes += "open " + std::string(entryPoint) + "; "; }
    void dataChanged(std::string_view what) override { notes += "changed " + std::string(what) + "; "; }
    void refreshTopBar() override { notes += "top bar; "; }
    void addGameMask(int step) override { notes += "mask " + std::to_string(step) + "; "; }
};
