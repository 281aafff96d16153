#include "heroes/ExtractTenResultPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/Scheduler.h"
#include "engine/display/MovieClip.h"
#include "heroes/ExtractController.h"
#include "hub/Backdrop.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameCard.h"

#include <algorithm>
#include <random>

namespace {

struct Clip {
    const char* name;
    double framesPerSecond, scale;
    Point place; // in design units from the panel's origin, like all places
};
constexpr Clip OldPainter{"extract_prs", 3, 0.9, {0, 210}};
constexpr Clip Rune{"extract_rune", 21, 1.8, {0, 360}};
constexpr Clip Smoke{"extract_smog", 12, 1, {0, 170}};
constexpr Clip Puff{"extract_card", 18, 1, {}};

constexpr int MostCards = 10, CardsInRow = 5;
constexpr Point FirstCard{-200, -300};
constexpr double CardPitch = 100, RowPitch = 150, CardScale = 0.5;

// Seconds after the smoke.
constexpr double CardTime = 0.3, ButtonsTime = 3.9;

constexpr Point BackPlace{-100, 0}, AgainPlace{100, 0};

// Plays once from now on.
Ref<MovieClip> play(BaseSprite& parent, const Clip& clip)
{
    const auto shown = parent.put(GameAssetManager::getMC(clip.name, clip.framesPerSecond), clip.place.x, clip.place.y);
    shown->setScale(clip.scale);
    shown->setLoop(false);
    scheduler().add(shown.get());
    return shown;
}

Ref<GameCard> cardOf(const Value& hero)
{
    const auto card = make<GameCard>(hero["card_id"].text(), "", hero["evo_level"].toInt());
    card->setHeroChip(hero["isDis"].isSet());
    card->setScale(CardScale);
    return card;
}

std::vector<Value> shuffled(std::vector<Value> cards)
{
    static std::mt19937 random{std::random_device{}()};
    std::ranges::shuffle(cards, random);
    return cards;
}

} // namespace

void ExtractTenResultPanel::take(const Value& draws)
{
    _getCardList = draws["list"];
    formType = draws["form"].text();
}

void ExtractTenResultPanel::build()
{
    BasePanel::build();
    _ground = make<Backdrop>(*this,
        Backdrop::Style{
            .sets = {"extractAination"}, .picture = "extract_mainBG", .hides = Backdrop::BothBars, .shown = [this] {
                _hasGround = true;
                present();
            }});
}

// The cards are made first, so that their pictures are there when the smoke has gone.
void ExtractTenResultPanel::present()
{
    if (!_hasGround)
        return;
    if (_scene)
        _scene->dispose();
    _scene = put(make<BaseSprite>());
    _clips = _scene->put(make<BaseSprite>());
    Cards cards;
    for (const Value& result : shuffled(_getCardList.items()))
        if (cards.size() < MostCards)
            cards.push_back(cardOf(result["card"]));
    play(*_clips, OldPainter)->once(DisplayEvent::Complete, [this, cards] { playSmoke(cards); });
}

void ExtractTenResultPanel::playSmoke(const Cards& cards)
{
    _clips->addChildAt(play(*_clips, Rune), 0); // beneath the painter
    const auto smoke = play(*_scene, Smoke);
    smoke->once(DisplayEvent::Complete, [this, cards, smoke = smoke.get()] {
        smoke->dispose();
        showCards(cards);
    });
}

void ExtractTenResultPanel::showCards(const Cards& cards)
{
    double time = 0;
    for (int i = 0; i < static_cast<int>(cards.size()); ++i)
        scheduler().callLater(_scene.get(), time += CardTime, [this, i, card = cards[i]] { showCard(i, card); });
    scheduler().callLater(_scene.get(), ButtonsTime, [this] { showButtons(); });
}

void ExtractTenResultPanel::showCard(int index, const Ref<GameCard>& card)
{
    const Point place{FirstCard.x + index % CardsInRow * CardPitch, FirstCard.y + index / CardsInRow * RowPitch};
    _scene->put(card, place.x, place.y);
    const auto puff = play(*_scene, Puff);
    BaseSprite::relocate(*puff, place.x, place.y);
    puff->once(DisplayEvent::Complete, [puff = puff.get()] { puff->dispose(); });
}

void ExtractTenResultPanel::showButtons()
{
    _scene->setPngBtn(BackPlace.x, BackPlace.y, "btn_sure_a", [] { hub().open("addMainPanel"); });
    _scene->setPngBtn(AgainPlace.x, AgainPlace.y, "btn_ext_againTen_a", [this] { drawAgain(); });
}

// The results stay until the next ones come.
void ExtractTenResultPanel::drawAgain()
{
    const auto currency = formType == "point" ? ExtractController::Points : ExtractController::Gems;
    if (DataModel::userObject->isBeyondCardLimit() || !ExtractController::canPay(currency, 10))
        return;
    const auto draws = make<ExtractController>();
    currency == ExtractController::Points ? draws->startTenPoint() : draws->startTen();
    _clips->removeFromParent();
}
