#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"

class Backdrop;
class Countdown;
class GameButton;
class ScrollContainer;

// The arena: the player's place with the award that it earns, his fights left and how long he has to wait, and
// below them the ladder, from which he challenges others. From here he also claims his award, reads how his last
// fights went, and goes to the honour shop.
class ArenaPanel : public BasePanel {
public:
    ArenaPanel() : BasePanel(0, 425) { }

    void dataChanged(std::string_view what) override;
    void showTeam(const Value& row);

    // What a place (from 0) earns, by the setting "arena_awards".
    struct Award {
        int points = 0, coins = 0;
    };
    static Award awardOf(int rank);

protected:
    void build() override;

private:
    void show();
    void addLists();
    void addFields();
    void addButtons();
    void refresh();
    void refreshTimerAll();
    void updateDog();
    void updateReport(const Value& reports);
    void leaveReports();

    Ref<Backdrop> _ground;
    Ref<BaseChooser> _ladder, _reports;
    Ref<ScrollContainer> _ladderWindow, _reportWindow;
    Ref<Image> _titleImage;
    Ref<QuadText> _place, _points, _coins, _fightsLeft, _wait, _nextAward;
    Ref<BaseSprite> _noReports;
    Ref<GameButton> _honour, _claim, _skipWait, _lookFights;
    Ref<Countdown> _waitLeft, _awardLeft;
};

// A place of the ladder with its hero. A tap on him shows his team; whom the player may challenge has a button.
class ArenaView : public BaseView {
public:
    ArenaView(int dataIndex, const Value& row, ArenaPanel& screen) : BaseView(dataIndex, row), _screen(screen) { }

    // Who has a button: below place 16 those above him, but not the first ten; from there on the next five; and
    // among the first ten everybody else.
    static bool canChallenge(int ownRank, int rank);

protected:
    void build() override;

private:
    void fight();

    ArenaPanel& _screen;
};

// How a fight went; its button plays it once more.
class ArenaReportView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
