#include "toolkit/Frames.h"

#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "core/records/CardObject.h"
#include "core/records/SummonObject.h"
#include "engine/display/Image.h"
#include "toolkit/RareHandler.h"

namespace {

constexpr const char* ScrollPiece = "item_2000003"; // stands for every one

Ref<GameFrame> smallFrame(
    const std::string& picture, const Value& rarity, const Value& id, bool isFragment = false, bool isJewel = false)
{
    const std::string rim = rarity.truthy() ? rarity.text() : "fg";
    return make<GameFrame>(picture, 0, 0, "com_frame_bg", "com_frame_" + rim, id.text(), isFragment, isJewel);
}

Ref<GameFrame> frameOfRow(const Value& row, const Value& id, bool isJewel = false)
{
    return smallFrame(row["className"].text(), row["rare"], id, row["isDebris"].isSet(), isJewel);
}

Ref<GameFrame> plainFrameOf(const Value& id)
{
    switch (kindOfId(id)) {
    case ObjectKind::Equip:
        return frameOfRow(DataModel::equipList[id], id);
    case ObjectKind::Jewel:
        return frameOfRow(DataModel::jewelList[id], id, true);
    case ObjectKind::ScrollPiece:
        return smallFrame(ScrollPiece, {}, id);
    case ObjectKind::Gold:
    case ObjectKind::Gem:
    case ObjectKind::Energy:
    case ObjectKind::Point:
        return smallFrame("item_" + id.text(), {}, id);
    default:
        return frameOfRow(DataModel::itemList[id], id);
    }
}

} // namespace

Ref<GameFrame> frameOf(const Value& id, OnTap onTap)
{
    if (kindOfId(id) == ObjectKind::Card)
        return heroFrame(Value::object({{"card_id", id}}), HeroFrame::Small, onTap);
    auto frame = plainFrameOf(id);
    if (onTap == OnTap::Explains)
        frame->explainOnTap();
    return frame;
}

Ref<GameFrame> heroFrame(const Value& hero, HeroFrame size, OnTap onTap)
{
    const Value card = hero["card_id"];
    const int evolution = hero["evo_level"].toInt(), breakthrough = hero["break_level"].toInt();
    const std::string look = CardObject::cardShowSkin(card, evolution, hero["curSkin"].toInt(), breakthrough);
    Ref<GameFrame> frame;
    if (size == HeroFrame::Small) {
        frame = smallFrame("frame_hero_" + look, RareHandler::getCardItemRareBig(card, evolution, breakthrough), card);
    } else {
        frame = make<GameFrame>("scroll_hero_" + look, 0, 0, "scroll_frame_bg",
            "scroll_frame_" + RareHandler::getCardItemRareSmall(card, evolution, breakthrough), card.text());
        frame->heroImageBig();
    }
    frame->addheroInfo(hero["id"].text(), evolution, breakthrough);
    if (onTap == OnTap::Explains)
        frame->explainOnTap();
    return frame;
}

Ref<GameFrame> summonFrame(const Value& summon, OnTap onTap)
{
    const Value id = summon["summon_id"];
    const int evolution = summon["summon_evo_level"].toInt();
    auto frame = smallFrame("frame_hero_" + SummonObject::cardShowSkin(id, evolution),
        RareHandler::getSummonItemRareBig(id, evolution), id);
    frame->addsummonInfo(summon["id"].text(), evolution);
    if (onTap == OnTap::Explains)
        frame->explainOnTap();
    return frame;
}

void putEmptyGround(BaseSprite& place, const std::string& ground, double x, double y)
{
    place.putImage(ground, x, y)->setAlpha(0.25);
}
