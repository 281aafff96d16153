#include "lineup/TeamBoard.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TeamScore.h"
#include "core/Teams.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "lineup/BondList.h"
#include "lineup/TeamController.h"
#include "toolkit/GameCard.h"
#include "toolkit/QuadText.h"

#include <cmath>

namespace {

// In design units.
constexpr double CardScale = 0.63;
constexpr double HalfWidth = 62.5, HalfHeight = 90; // of a place, where it catches a hero
constexpr double PullUp = 10; // from here on a touch moves a hero
constexpr Rectangle LevelBox{-40, -16, 80, 32}; // in a closed place
constexpr double LevelSize = 28;

// Beside the places, from the middle of the board.
constexpr double FactsX = 140, FactWidth = 140, FactHeight = 30, FactSize = 32;
constexpr double PowerY = -150, BondsY = -50, BondsHeight = 160, NumberY = 141;

constexpr int LastOne = 10074; // text

}

bool isLimitedBeside(const Value& hero, const std::set<int>& heroes)
{
    for (const Value& group : DataModel::parsedSetting("groupCardLimit").items())
        if (contains(group, hero["card_id"]))
            for (const Value& member : group.items())
                if (heroes.contains(member.toInt()))
                    return true;
    return false;
}

void TeamBoard::addBoard()
{
    putImage("team_bg", 0, middle());
    addPlaces();
    onTouch([this](const Touch& touch) { follow(touch); });
}

void TeamBoard::addPlaces()
{
    for (int i = 0; i < static_cast<int>(_places.size()); ++i) {
        const auto [x, y] = _places[i];
        putImage(isOpen(i) ? "tem_open" : "tem_lock", x, y);
        if (!isOpen(i))
            put(make<QuadText>(
                    DataModel::parsedSetting("initTeam")[i].text(), LevelSize, White, LevelBox.width, LevelBox.height),
                x + LevelBox.x, y + LevelBox.y);
    }
}

void TeamBoard::showTeam(const Value& team)
{
    letGo();
    _team = team;
    _isChanged = false;
    for (const auto& card : _cards)
        if (card)
            card->dispose();
    _cards = {};
    if (_strip)
        _strip->dispose();
    _strip = make<ScrollPanel>(rowsOf<TeamHeroView>(), 0, _stripHeight);
    addChild(_strip);
    for (int place = 0; place < std::ssize(_places); ++place)
        if (!_team[place].isNull())
            addCard(place);
    refreshScroll();
}

// The strip stays on its page.
void TeamBoard::refreshScroll()
{
    std::set<int> members;
    _team.each([&](std::string_view, const Value& card) { members.insert(card["id"].toInt()); });
    makeCurrent();
    Value others = Value::object();
    DataModel::roleCardList.each([&](std::string_view id, const Value& card) {
        if (!members.contains(card["id"].toInt()))
            others.set(id, card);
    });
    _strip->setItems(others);
    showFacts();
}

void TeamBoard::showFacts()
{
    if (_facts)
        _facts->dispose();
    makeCurrent();
    _facts = put(make<BaseSprite>(), FactsX, middle());
    const auto write = [&](const std::string& text, double y) {
        _facts->put(make<QuadText>(text, FactSize, White, FactWidth, FactHeight, "left"), 0, y);
    };
    write(scoreText(getTeamFightScroce() + formationBonus()), PowerY);
    write(std::to_string(number()) + "/" + std::to_string(Teams::Count), NumberY);
    _facts->put(make<BondList>(_team, BondsHeight), FactWidth / 2, BondsY);
}

// Without a word, since the player is still on the board: leaving it saves once more, and tells him of a refusal.
void TeamBoard::dataChanged(std::string_view what)
{
    if (what != "sleep" || !_isChanged)
        return;
    const auto saving = make<TeamController>();
    saving->tellsPlayer = false;
    sendTeam(*saving);
}

double TeamBoard::middle() const
{
    return (_places.front().y + _places.back().y) / 2;
}

void TeamBoard::addCard(int place)
{
    const auto card = GameCard::of(_team[place]);
    card->pos = place;
    card->setScale(CardScale);
    card->onTouch([this, shown = card.get()](const Touch& touch) {
        if (touch.began())
            pickUp(shown->pos, touch);
    });
    _cards[place] = put(card, _places[place].x, _places[place].y);
}

bool TeamBoard::isOpen(int place) const
{
    return place < DataModel::userObject->teamCount();
}

int TeamBoard::placeUnder(Point point) const
{
    for (int i = 0; i < static_cast<int>(_places.size()); ++i)
        if (std::abs(point.x / design().scale - _places[i].x) <= HalfWidth
            && std::abs(point.y / design().scale - _places[i].y) <= HalfHeight)
            return i;
    return -1;
}

// --- Dragging. One finger at a time; the board itself hears where it goes, since a drop rebuilds the strip and
// with it the row on which the touch began.

bool TeamBoard::pullOut(const Value& hero, const Touch& touch)
{
    if (_drag.card || !canChange())
        return false;
    const auto card = GameCard::of(hero);
    card->setScale(CardScale);
    _drag = {put(card), hero, -1, touch.finger};
    return true;
}

void TeamBoard::pickUp(int place, const Touch& touch)
{
    if (_drag.card || !canChange())
        return;
    addChild(_cards[place]); // to the front
    _drag = {_cards[place], _team[place], place, touch.finger};
}

void TeamBoard::follow(const Touch& touch)
{
    if (!_drag.card || touch.finger != _drag.finger)
        return;
    const double way = std::hypot(touch.position.x - touch.start.x, touch.position.y - touch.start.y);
    if (touch.cancelled() || (touch.ended() && way <= PullUp * design().scale)) { // its rim lies beside its place
        letGo();
        return;
    }
    const Point point = toLocal(touch.position);
    _drag.card->moveTo(point.x, point.y);
    if (touch.ended())
        drop();
}

// Everything goes back to where it was.
void TeamBoard::letGo()
{
    const Drag drag = std::exchange(_drag, {});
    if (!drag.card)
        return;
    drag.from < 0 ? drag.card->dispose() : putBack(drag.from);
    _strip->canMove();
}

void TeamBoard::drop()
{
    const Drag drag = std::exchange(_drag, {});
    const int target = placeUnder({drag.card->x(), drag.card->y()});
    _strip->canMove();
    if (drag.from >= 0) {
        dropCardOf(drag.from, target);
        return;
    }
    drag.card->dispose();
    if (target >= 0 && isOpen(target))
        putOn(drag.hero, target);
}

void TeamBoard::dropCardOf(int place, int target)
{
    const bool isLast = _team.size() == 1;
    if (target >= 0 && isOpen(target))
        swapPlaces(place, target);
    else if (target >= 0 || isLast)
        putBack(place);
    else
        takeOff(place);
    if (!isLast)
        cardDropped();
    else if (target < 0)
        stage().addMsgboxPanel(getText(LastOne), Box::Ok);
}

void TeamBoard::putBack(int place)
{
    _cards[place]->moveTo(_places[place].x * design().scale, _places[place].y * design().scale);
}

// --- Changing the team

void TeamBoard::swapPlaces(int from, int to)
{
    if (from != to) {
        const Value moved = _team[from], other = _team[to];
        _team.set(to, moved);
        other.isNull() ? _team.remove(std::to_string(from)) : _team.set(from, other);
        std::swap(_cards[from], _cards[to]);
        _isChanged = true;
        makeCurrent();
    }
    for (const int place : {from, to})
        if (_cards[place]) {
            _cards[place]->pos = place;
            putBack(place);
        }
}

void TeamBoard::takeOff(int place)
{
    _team.remove(std::to_string(place));
    std::exchange(_cards[place], nullptr)->dispose();
    _isChanged = true;
    refreshScroll();
}

void TeamBoard::join(const Value& hero, int place)
{
    _team.set(place, hero);
    addCard(place);
    _isChanged = true;
    refreshScroll();
}

// Whoever gave way stays away, even when the new one is refused. Only an empty team takes him back.
void TeamBoard::putOn(const Value& hero, int place)
{
    const auto refuse = [](const std::string& why) {
        if (!why.empty())
            stage().addMsgBoxWarnPanel(why, Toast::Fading);
        return !why.empty();
    };
    if (refuse(refusal(hero)))
        return;
    const Value former = _team[place];
    if (!former.isNull())
        takeOff(place);
    else if (isOpen(place) && DataModel::userObject->isBeyondTeamLimit(_team)) // only the tutorial uses a closed place
        return;
    if (!refuse(refusalOnceThereIsRoom(hero)))
        join(hero, place);
    else if (_team.empty() && !former.isNull())
        join(former, place);
}

// --- The strip

void TeamHeroView::build()
{
    ScrollHeroView::build();
    _hero->onTouch([this](const Touch& touch) { pulled(touch); });
}

void TeamHeroView::pulled(const Touch& touch)
{
    if (!touch.moved() || touch.start.y - touch.position.y <= PullUp * design().scale)
        return;
    if (auto* board = enclosing<TeamBoard>(*this); board && board->pullOut(config, touch))
        letListMove(false);
}
