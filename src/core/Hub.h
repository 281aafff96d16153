#pragma once

#include "engine/data/Value.h"

#include <string>
#include <string_view>
#include <vector>

// What lower rooms may ask of the main screen.
class MainScreen {
public:
    virtual ~MainScreen() = default;

    // Opens a screen, a sheet or a dialog through its entry point ("addGrowPanel"), with the value
    // that the entry point takes.
    virtual void open(std::string_view entryPoint, const Value& value) = 0;
    // Tells the panel on show what is new, or the next one if that is leaving already. The panel decides what it does:
    //   "roleItemList" and the like: a reply has changed this part of the player's data
    //   "belongings": a reply that got lost had changed some of it; afterwards the panel is opened anew
    //   "day": another day has begun
    //   "sleep": the client goes to sleep, from which it may never wake, or ends; what a panel saves when the player
    //       leaves it is saved now
    //   "displayNotice", "guidePutOnHero": the main screen or the tutorial wants this to be shown
    virtual void dataChanged(std::string_view what) = 0;
    // Shows the player's current figures in the top bar.
    virtual void refreshTopBar() = 0;
    // Covers all but the next thing to touch in the tutorial.
    virtual void addGameMask(int step) = 0;
};

// The way to the main screen. It exists while a player is signed in; at other times calls do
// nothing.
class Hub {
public:
    bool exists() const { return _screen != nullptr; }
    void setScreen(MainScreen* screen) { _screen = screen; }

    void open(std::string_view entryPoint, const Value& value = {}) const;
    void dataChanged(std::string_view what);
    void refreshTopBar() const;
    void addGameMask(int step) const;
    // During the tutorial all is dark but one place. A screen where the player can't do what this step wants
    // passes over it.
    void passGuideStep(int step, int next) const;

    // --- Who changes a table of the player notes its name, as often as he likes. When all of a reply or
    // of a battle's result has been applied, each name is told once.
    void noteChange(std::string_view what);
    void tellChanges();

private:
    MainScreen* _screen = nullptr;
    std::vector<std::string> _changes;
};

Hub& hub();
