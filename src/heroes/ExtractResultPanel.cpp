#include "heroes/ExtractResultPanel.h"

#include "core/CardForms.h"
#include "core/DataModel.h"
#include "core/GuestHero.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "heroes/ChouKaEffect.h"
#include "heroes/ExtractController.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameCard.h"
#include "toolkit/GameText.h"

namespace {

// In design units from the panel's origin.
constexpr Point GroundPlace{0, -27};
constexpr Point CardPlace{0, -58}, CaptionPlace{-200, 122};
constexpr Point BackPlace{-110, 242}, AgainPlace{110, 242};
constexpr Point ScreenCorner{-320, -488};
constexpr double BeyondScreen = 30;

constexpr double SmallCard = 0.5, GrownCard = 1.2;
constexpr double GrowTime = 0.7, CaptionTime = 1;

enum Text { Received = 10018, NewChip = 17071, NewHero = 17072 };
constexpr const char* CountWord = "个";

constexpr int FirstDrawStep = 5; // of the tutorial

} // namespace

void ExtractResultPanel::take(const Value& draw)
{
    cardId = draw["cardId"].text();
    _type = draw["type"];
    _itemId = draw["itemId"].text();
    _evoLevel = draw["evoLeve"].toInt();
    _count = draw["count"].toInt();
}

void ExtractResultPanel::build()
{
    BasePanel::build();
    addHeader({.title = "title_extract", .leadsTo = "addExtractPanel"});
    showWith({"extractCard"}, [this] {
        const auto ground = putImage("com_bg", GroundPlace.x, GroundPlace.y);
        addChildAt(ground, 0);
    });
    updateCard();
}

// The dark lies above the bars, too: nothing can be touched until the card is there.
void ExtractResultPanel::updateCard()
{
    for (Ref<BaseSprite>* part : {&_result, &_door})
        if (*part)
            std::exchange(*part, nullptr)->dispose();
    if (cardId.empty() && _itemId.empty())
        return;
    _door = put(make<BaseSprite>(), ScreenCorner.x, ScreenCorner.y);
    const auto dark = make<Quad>(design().correctWidth, design().correctHeight + BeyondScreen * design().scale, Black);
    _door->put(dark, 0, -BeyondScreen / 2);
    _door->addChild(make<ChouKaContainer>([this] { showCard(); }, _type["type"].toInt()));
}

void ExtractResultPanel::showCard()
{
    std::exchange(_door, nullptr)->dispose();
    if (stage().guideStep == FirstDrawStep)
        hub().addGameMask(FirstDrawStep + 1);

    const bool isChip = cardId.empty();
    const Value hero = isChip ? heroOfChip(_itemId)["id"] : Value(cardId);
    _result = put(make<BaseSprite>());
    const auto card = _result->put(make<GameCard>(hero.text(), "", _evoLevel), CardPlace.x, CardPlace.y);
    card->setHeroChip(isChip);
    card->setScale(SmallCard);
    card->setAlpha(0);
    scheduler().tween(card.get(), GrowTime, "easeIn").scaleTo(GrownCard, GrownCard).fadeTo(1);

    const std::string words = getText(isChip ? NewChip : NewHero) + formRow(hero, _evoLevel)["name"].text();
    const auto caption = _result->put(make<GameText>(400, 60, words, White, true, 30), CaptionPlace.x, CaptionPlace.y);
    caption->setAlpha(0);
    scheduler().tween(caption.get(), CaptionTime, "easeIn").fadeTo(1).onComplete([this, isChip] {
        if (!isChip && !_itemId.empty())
            tellChip();
    });

    _result->setPngBtn(BackPlace.x, BackPlace.y, "btn_sure_a", [] { hub().open("addExtractPanel"); });
    _result->setPngBtn(
        AgainPlace.x, AgainPlace.y, "btn_ext_againOne_a", [] { make<ExtractController>()->startOne(_type); });
}

// Pieces of a hero that came beside the card. The player may have drawn again meanwhile, and the reply got lost.
void ExtractResultPanel::tellChip() const
{
    const std::string name = DataModel::itemList[_itemId]["name"].text();
    stage().addBoxUnlessOpen(getText(Received) + name + "x" + std::to_string(_count) + CountWord, Box::Ok);
}
