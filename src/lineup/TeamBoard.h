#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/ScrollPanel.h"

#include <array>
#include <set>

class GameCard;
class TeamController;

// Six places and the strip of heroes who stand in none of them. The player drags a hero out of the strip to a
// place, from one place to another, or away from the places: then he leaves the team. Beside the places stand
// the power of the team, its bonds and its number. A subclass says whose team it is, whom it refuses, and when
// it is saved.
class TeamBoard : public BasePanel {
public:
    // For a row of the strip, whose hero is being pulled out. The board moves him from then on; false when it
    // doesn't.
    bool pullOut(const Value& hero, const Touch& touch);

    void dataChanged(std::string_view what) override;

protected:
    using Places = std::array<Point, 6>; // middles of the places, upper row first

    TeamBoard(double y, const Places& places, double stripHeight)
        : BasePanel(0, y), _places(places), _stripHeight(stripHeight)
    {
    }

    void addBoard(); // its ground and its places
    void showTeam(const Value& team); // place -> card; the board changes this very table

    // Whoever stands there gives way. The other places refuse him when the team is full.
    void putOn(const Value& hero, int place);

    // --- Steps that a subclass replaces.
    virtual int number() const = 0; // of the team, 1 to 3
    // What the player reads when the hero can't join; "" when he can. The first question comes while the
    // team is complete, the second one when whoever stood in his place has left.
    virtual std::string refusal(const Value& hero) = 0;
    virtual std::string refusalOnceThereIsRoom(const Value& hero) = 0;
    virtual bool canChange() const { return true; }
    virtual void makeCurrent() = 0; // lets all formulas speak of this team
    virtual void sendTeam(TeamController& saving) const = 0; // to the server
    virtual double formationBonus() const = 0;
    virtual void cardDropped() { } // a card of a team of several was let go, wherever

    const Value& team() const { return _team; }
    bool _isChanged = false; // since a subclass has saved it
    void showFacts(); // power, bonds and number

private:
    struct Drag {
        Ref<GameCard> card;
        Value hero;
        int from = -1; // place; -1: out of the strip
        int finger = 0;
    };

    void addPlaces();
    void addCard(int place);
    void pickUp(int place, const Touch& touch);
    void follow(const Touch& touch);
    void drop();
    void letGo();
    void dropCardOf(int place, int target);
    void takeOff(int place);
    void swapPlaces(int from, int to);
    void join(const Value& hero, int place);
    void refreshScroll();
    void putBack(int place);
    int placeUnder(Point point) const;
    bool isOpen(int place) const;
    double middle() const; // of the board

    const Places& _places;
    const double _stripHeight;
    Value _team = Value::object();
    std::array<Ref<GameCard>, 6> _cards;
    Ref<ScrollPanel> _strip;
    Ref<BaseSprite> _facts;
    Drag _drag;
};

// A hero of the strip. He follows a finger that pulls him up.
class TeamHeroView : public ScrollHeroView {
public:
    using ScrollHeroView::ScrollHeroView;

protected:
    void build() override;

private:
    void pulled(const Touch& touch);
};

// Whether the player may not have this hero beside one of these, all given by `card_id`.
bool isLimitedBeside(const Value& hero, const std::set<int>& heroes);
