#pragma once

#include "engine/data/Value.h"

#include <functional>
#include <string>

class Container;
class DisplayObject;

// Buttons and behaviour of a message box.
enum class Box {
    YesNo, // yes runs the first function, no the second
    Ok,
    NoButton,
    FullBag, // leads to the shop, the hero level-up and the bag; close runs the first function
    OkInBattle,
    OkOrRecharge,
    GoTo,
    GoToOrClose, // close runs the second function
};

enum class FamilyBox { YesNo, Yes };

enum class Toast {
    Held, // stays until it is removed
    Fading, // goes by itself
};

// What every room may ask of the stage on which all screens stand, and what the rooms leave there
// for each other. `GameStage` is its body.
class Stage {
public:
    using Action = std::function<void()>;

    virtual ~Stage() = default;

    // --- Left by one room for another.
    int guideStep = 1; // the current step of the tutorial; 1 again after a sign-out
    bool isInGuide = false; // the tutorial is running
    bool isInBattle = false; // the record of a fight is played back
    // A new player's first battle, which is part of the story and gives nothing.
    bool isInFirstBattle() const { return isInGuide && guideStep == 1; }
    std::string curButton; // the pressed button of the bottom bar
    std::string connectPath; // path of the chosen game server; empty before one is chosen
    int verify = 0; // echoed from the last reply that carried one
    Value TV_list; // broadcast lines {index: text} of the last reply that had some
    int TV_index = -1; // the highest broadcast index received
    int worldBossTimer = 86400; // seconds until the world boss
    bool canUseMsgBox = false; // boxes and toasts can be shown; never cleared
    bool hasBox = false; // one is open, and keeps touches from all else
    bool ifNeedAutoLogin = true; // an account marked for automatic sign-in may be used

    // Raised by each sign-out. What a request of an earlier session brings is not applied any more.
    unsigned session = 0;

    virtual Container& stageLayer() = 0;
    virtual Container& noticeLayer() = 0;

    // --- Spinners: one layer for each waiting request or load; the oldest goes first.
    virtual void addConnectionLoading() = 0;
    virtual void removeConnectionLoading() = 0;
    // The spinner while the player enters the game; goes by itself after some milliseconds, or never.
    virtual void loadingShow(int timeOut = 0) = 0;
    virtual void removeLoadingShow() = 0;

    // --- Boxes and toasts. A second box replaces the text, buttons and functions of the first.
    virtual void addMsgboxPanel(
        const std::string& text, Box type = Box::YesNo, Action success = {}, Action fail = {}, bool isAuto = false)
        = 0;
    // What a screen says by itself when it opens or changes. An open box stays: it may tell that the reply to an order
    // got lost, after which the screen is opened anew.
    void addBoxUnlessOpen(const std::string& text, Box type, Action success = {});
    virtual void removeMsgBoxPanel(DisplayObject& box) = 0;
    virtual void addNewMsgBoxPanel(
        const std::string& text, FamilyBox type = FamilyBox::YesNo, Action success = {}, Action fail = {})
        = 0;
    virtual void removeNewMsgBoxPanel() = 0;
    virtual void addMsgBoxWarnPanel(const std::string& text, Toast type = Toast::Held) = 0;
    virtual void removeMsgBoxWarnPanel(Toast type = Toast::Held) = 0;

    // --- Battles. A record is ignored while a battle plays; `then` runs when the result shows. One without heroes
    // ends its request as refused.
    virtual void addPlayer(const Value& record, Action then = {}) = 0;
    // A fight of the past. What it gave then is old by now, so it only shows who won.
    void watchAgain(const Value& record);
    virtual void removeLoadingInViewer() = 0;
    virtual void removePlayerViewer() = 0;
    virtual void addMain() = 0; // puts the main screen back as it was

    // --- The way in and out.
    virtual void getAccounts() = 0; // asks for the account list, three times at most
    virtual void accountsData(const Value& reply) = 0;
    virtual void createAccount() = 0;
    virtual void preloadGame() = 0; // the player enters the chosen server
    virtual void restartApp() = 0; // signs the player out
};

// The stage is there from the first moment of the client to its last.
Stage& stage();
void setStage(Stage* stage);
