#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"

class Countdown;

// The ranked mode: the three best players on their steps, below them the rivals whom the player may challenge.
// He sees his rank, his fights left and how long he has to wait, and from here he changes his three teams and
// their formations, or spends his points.
class PvpFormPanel : public BasePanel {
public:
    PvpFormPanel() : BasePanel(0, 425) { }

    void dataChanged(std::string_view what) override;
    bool staysOpen() const override { return true; } // with the match that the player may be in

    // Rows of the rank list whom he can challenge now, in their order.
    static std::vector<Value> opponents();
    static bool isPlayer(const Value& row);

    void showTeam(const Value& row);
    void challenge(const Value& row);

protected:
    void build() override;

private:
    void show();
    void addButtons();
    void refresh();
    void showWait();
    void askForRefresh();
    void fight(const Value& rival);
    void showFightResult(const Value& fight);

    Ref<BaseSprite> _ranks;
    Ref<Countdown> _countdown;
    Ref<QuadText> _wait, _points;
    Ref<GameButton> _noWait;
};

// A rival: his hero, his rank, and the button that challenges him. A tap on the hero shows his teams.
class OtherView : public BaseView {
public:
    OtherView(int dataIndex, const Value& rival, PvpFormPanel& screen) : BaseView(dataIndex, rival), _screen(screen) { }

protected:
    void build() override;

private:
    PvpFormPanel& _screen;
};

// How a fight of a match has ended. Its button leads to the next fight, and after the last one to how the match
// has ended. It lies over the mode's screen.
class PvpFightResultPanel : public BaseSprite {
public:
    PvpFightResultPanel(Value fight, Action next) : _fight(std::move(fight)), _next(std::move(next)) { }

    void showWayBack(); // for who cannot go on

protected:
    void build() override;

private:
    void tell(int text);

    const Value _fight; // the server's reply
    const Action _next;
    Ref<GameButton> _button;
    Ref<QuadText> _text;
    bool _hasWayBack = false;
};
