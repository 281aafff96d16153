#include "beasts/summonCard.h"

#include "core/DataModel.h"
#include "core/records/SummonObject.h"
#include "engine/display/Image.h"
#include "toolkit/RareHandler.h"

namespace {

// From the middle of the card, in design units.
constexpr Point ArtPlace{0, -5}, FramePlace{-5, -5}, BadgePlace{66, 96};

constexpr int FirstBeast = 44009, LastBeast = 44017; // these have one form only

} // namespace

Ref<summonCard> summonCard::of(const Value& summon)
{
    return make<summonCard>(summon["summon_id"].text(), summon["summon_evo_level"].toInt());
}

void summonCard::build()
{
    BaseSprite::build();
    const int row = Value(_id).toInt();
    const bool isBeast = row >= FirstBeast && row <= LastBeast;
    putImage("card_top_"
            + (isBeast ? DataModel::summonlist[_id]["className"].text() : SummonObject::cardShowSkin(_id, _evo_level)),
        ArtPlace.x, ArtPlace.y);
    putImage("cardFrame_" + RareHandler::getsummonFrameRare(_id, _evo_level), FramePlace.x, FramePlace.y);
    putImage("summon_" + DataModel::summonlist[_id]["summonquality"].text(), BadgePlace.x, BadgePlace.y);
}
