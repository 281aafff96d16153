#include "battle/BattleCounters.h"

#include "battle/PlayerData.h"
#include "engine/display/Image.h"
#include "toolkit/GameText.h"

namespace {

// In design units from the right end of the bar.
constexpr Point BarPlace{-190, -30};
constexpr Point CardsPlace{-445, -42}, BoxesPlace{-333, -42}, MoneyPlace{-220, -42};
constexpr Point TurnPlace{10, -27};
constexpr double DigitPitch = 20;
constexpr Point TextSize{200, 30};

} // namespace

void BattleCounters::build()
{
    BaseSprite::build();
    putImage("fight_top", BarPlace.x, BarPlace.y);
    double x = TurnPlace.x;
    const auto addDigit = [&](const char* name) {
        const auto digit = putImage(name, x, TurnPlace.y);
        x += DigitPitch;
        return digit;
    };
    _digits = {addDigit("turn_0"), addDigit("turn_0")};
    for (const char* limit : {"turn_split", "turn_3", "turn_0"})
        addDigit(limit);
    _cards = addCounter(CardsPlace);
    _boxes = addCounter(BoxesPlace);
    _money = addCounter(MoneyPlace);
}

BattleCounters::Counter BattleCounters::addCounter(Point place)
{
    auto text = make<GameText>(TextSize.x, TextSize.y, "0", White);
    text->setHAlign("left");
    return {put(text, place.x, place.y)};
}

void BattleCounters::show(Counter& counter, int count)
{
    counter.count = count;
    counter.text->setText(std::to_string(count));
}

void BattleCounters::showTurn(int turn)
{
    _turn = turn;
    const int digits[] = {turn / 10 % 10, turn % 10};
    for (std::size_t i = 0; i < _digits.size(); ++i)
        _digits[i]->setTexture(GameAssetManager::getTexture("turn_" + std::to_string(digits[i])));
}

void BattleCounters::add(const Loot& loot, int share, int most)
{
    show(_cards, _cards.count + loot.hasSoul);
    show(_boxes, _boxes.count + loot.hasBox);
    show(_money, std::min(_money.count + share, most));
}
