#include "toolkit/GameCard.h"

#include "core/CardForms.h"
#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "engine/display/Image.h"
#include "toolkit/RareHandler.h"

namespace {

// In design units from the middle of the card.
constexpr Point ArtPlace{0, -5};
constexpr Point FramePlace{-5, -5};
constexpr Point MeterPlace{-63, -105};
constexpr Point SidePlace{-55, -94};
constexpr Point BadgePlace{70, 100};
constexpr Point MarkPlace{-55, -93};
constexpr Point MarkAroundBadgePlace{62, 93};

// Ids of cards that stand for something else than a hero.
constexpr int EmptyCard = -1;
constexpr int LastPictureCard = 10; // from 0 on: the art is all there is
constexpr int FirstBeastCard = 44009, LastBeastCard = 44017;

} // namespace

GameCard::GameCard(std::string id, std::string curheroID, int evo_level, int showSkin, int break_level)
    : _id(std::move(id)), _curheroID(std::move(curheroID)), _evo_level(evo_level), _skin(showSkin),
      _break_level(break_level)
{
}

Ref<GameCard> GameCard::of(const Value& card)
{
    return make<GameCard>(card["card_id"].text(), card["id"].text(), card["evo_level"].toInt(), card["curSkin"].toInt(),
        card["break_level"].toInt());
}

void GameCard::build()
{
    BaseSprite::build();
    init();
}

void GameCard::init()
{
    const Value owned = DataModel::roleCardList[_curheroID];
    if (!owned.isNull() && owned["card_id"].same(_id))
        _break_level = owned["break_level"].toInt();
    addHeroImage();

    const int card = Value(_id).toInt();
    if (card >= 0 && card <= LastPictureCard)
        return;
    _chip = putImage("hero_chip");
    _mpBack = putImage("mp_bg2", MeterPlace.x, MeterPlace.y);
    _chip->setVisible(false);
    _mpBack->setVisible(false);
    const std::string rarity = RareHandler::getCardFrameRare(_id, _evo_level, _break_level);
    _cardFrame = putImage("cardFrame_" + rarity, FramePlace.x, FramePlace.y);
    if (card == EmptyCard)
        return;
    putImage("status_" + formRow(_id, _evo_level)["heroType"].text(), BadgePlace.x, BadgePlace.y);
    _cardSide = putImage("cardSide_" + rarity, SidePlace.x, SidePlace.y);
    _cardSide->setVisible(false);
    addEvolutionMark();
}

void GameCard::addHeroImage()
{
    const int card = Value(_id).toInt();
    const bool isBeast = card >= FirstBeastCard && card <= LastBeastCard;
    const std::string key = card == EmptyCard ? _id
        : isBeast                             ? DataModel::cardList[_id]["className"].text()
                                              : CardObject::cardShowSkin(_id, _evo_level, _skin, _break_level);
    _heroImgId = "card_top_" + key;
    _heroImage = putImage(_heroImgId, ArtPlace.x, ArtPlace.y);
}

void GameCard::addEvolutionMark()
{
    const int mark = RareHandler::getCardGrowMark(_id, _evo_level).mark;
    if (mark == 0)
        return;
    putImage("cardSide_evo" + std::to_string(mark), MarkPlace.x, MarkPlace.y);
    putImage("cardEvo_kova_" + std::to_string(mark), MarkAroundBadgePlace.x, MarkAroundBadgePlace.y);
}

std::string GameCard::singleSkillId() const
{
    return (_evo_level > 0 ? formRow(_id, _evo_level) : DataModel::cardList[_id])["initskill"].text();
}

std::string GameCard::highLight() const
{
    return CardObject::cardShowSkin(_id, _evo_level, _skin);
}

void GameCard::setHeroChip(bool isChip)
{
    if (_chip)
        _chip->setVisible(isChip);
}
