#include "toolkit/MainCardScroll.h"

#include "core/Hub.h"
#include "core/Teams.h"
#include "toolkit/GameCard.h"
#include "toolkit/GameSound.h"

#include <algorithm>
#include <cmath>

namespace {

// Design units.
constexpr double CardWidth = 122;
constexpr double WindowWidth = 600, WindowHeight = 350;
constexpr double Headroom = 15; // the card in the middle stands out above the window
constexpr Point CardPlace{100, 275};
constexpr double RestShift = 4.5;
constexpr double Vanishing = 500; // a card this far from the middle would have no size

constexpr int Copies = 3; // at each end, so that nobody sees the seam of the ring
constexpr int Places = 6;

// Pixels a step.
constexpr double FastestTurn = 100;
constexpr double Friction = 1;
constexpr double Crawl = 3; // it slows down to this, and then waits for a card
constexpr double NearACard = 0.03; // of a card's width
constexpr double DragStep = 2; // a longer one is no tap

} // namespace

void CardView::build()
{
    BaseView::build();
    const Value& card = config;
    if (card["card_id"].toInt() < 0) {
        put(make<GameCard>("-1"), CardPlace.x, CardPlace.y);
        return;
    }
    auto picture = put(make<GameCard>(card["card_id"].text(), card["id"].text(), card["evo_level"].toInt(),
                           card["curSkin"].toInt(), card["break_level"].toInt()),
        CardPlace.x, CardPlace.y);
    onTap(*picture, [id = card["id"]] { hub().open("addNinjaPanel", id); });
}

void MainCardChooser::build()
{
    BaseChooser::build();
    once(DisplayEvent::AddedToStage, [this] { setCards(); });
}

void MainCardChooser::setItem(int slot, const Value& config)
{
    BaseChooser::setItem(slot, config);
    ::rePivot(*viewList.back());
}

void MainCardChooser::setCards()
{
    const double scale = design().scale;
    std::vector<CardView*> cards;
    for (const auto& view : viewList) {
        auto* card = static_cast<CardView*>(view.get());
        card->depthValue = std::abs(card->x() + 3 + x());
        cards.push_back(card);
    }
    std::ranges::stable_sort(cards, std::greater(), &CardView::depthValue);
    for (CardView* card : cards) {
        card->setScale(1 - card->depthValue / (Vanishing * scale));
        card->setY(card->depthValue / 4);
        addChild(Ref<DisplayObject>(card));
    }
}

std::vector<Value> MainCardScroll::cardsOf(int team)
{
    std::vector<Value> ring = Teams::countTeams[team].items();
    while (ring.size() < Places)
        ring.push_back(Value::object({{"card_id", -1}}));
    std::vector<Value> all(ring.end() - Copies, ring.end());
    all.insert(all.end(), ring.begin(), ring.end());
    all.insert(all.end(), ring.begin(), ring.begin() + Copies);
    return all;
}

MainCardScroll::MainCardScroll(int curTeam)
    : ScrollTargetContainer(make<MainCardChooser>(rowsOf<CardView>(), CardWidth, 0), WindowWidth, WindowHeight),
      _shownTeam(curTeam)
{
}

void MainCardScroll::build()
{
    ScrollTargetContainer::build();
    const auto cards = cardsOf(_shownTeam);
    _length = static_cast<int>(cards.size()) - 2 * Copies;
    scrollItem->setData(cards);
    setClip(Rectangle{clip()->x, -Headroom * design().scale, clip()->width, clip()->height});
    endCorrectX = RestShift * design().scale;
    touchFun = [this] { static_cast<MainCardChooser*>(scrollItem.get())->setCards(); };
    scrollItem->moveTo(-Copies * itemWidth + endCorrectX, 0);
}

// The finger gives it speed; it moves with the next steps.
void MainCardScroll::moveOnX(const Touch& touch)
{
    const double way = touch.position.x - curX;
    curX = touch.position.x;
    if (std::abs(way) >= DragStep)
        scrollItem->itemTouchable = false;
    speedX = std::clamp(speedOf(way * design().scale, speedX, touch), -FastestTurn, FastestTurn);
}

void MainCardScroll::onUpdate()
{
    ScrollTargetContainer::onUpdate();
    if (speedX == 0)
        return;
    speedX -= std::copysign(Friction, speedX);
    if (speedX != 0 && std::abs(speedX) < Crawl) {
        speedX = std::copysign(Crawl, speedX);
        const double cards = scrollItem->x() / itemWidth;
        if (std::abs(cards - std::trunc(cards)) < NearACard)
            speedX = 0;
    }

    // The seam lies between two cards, so the one in the middle, which a finger may hold, stays the same.
    double x = scrollItem->x() + speedX * design().scale;
    const double ring = itemWidth * _length, seam = -itemWidth * (Copies - 0.5);
    if (x < seam - ring)
        x += ring;
    else if (x > seam)
        x -= ring;
    scrollItem->setX(x);
    told();

    _turned += speedX;
    if (std::abs(_turned) >= itemWidth) {
        _turned -= std::copysign(itemWidth, _turned);
        gameSound().playFlip();
    }
}
