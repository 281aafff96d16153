#include "growth/SoulChoosePanel.h"

#include "core/BagController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "growth/NinjaNewSoulPanel.h"
#include "growth/SoulRow.h"
#include "toolkit/RareHandler.h"

namespace {

constexpr int Question = 10123; // text
constexpr int EverySoul = 1000; // stands on one page

// What the soul has rolled, "Attack:41,Life:60".
void tellValues(const Value& soul)
{
    std::string values;
    soul.each([&](std::string_view attribute, const Value& value) {
        if (attribute != "id")
            values += (values.empty() ? "" : ",") + RareHandler::getAtuName(attribute) + value.text();
    });
    stage().addMsgboxPanel(values, Box::Ok);
}

}

SoulChoosePanel::SoulChoosePanel(std::string hero, int place)
    : PickerPanel({.title = "titile_soul",
        .rowHeight = SoulRow::Height,
        .rowsOnPage = EverySoul,
        .isBatched = true,
        .shows = {"roleSoulList"}}),
      _hero(std::move(hero)), _place(place)
{
}

// Keeps the pictures of the screen to which it leads back.
void SoulChoosePanel::build()
{
    PickerPanel::build();
    showWith({"resolve"}, [] {});
}

std::vector<Value> SoulChoosePanel::records()
{
    std::vector<Value> souls;
    DataModel::roleSoulList.each([&](std::string_view id, const Value& count) {
        const Value soul = DataModel::soulList[id];
        if (count.toInt() > 0 && soul["type"].same(ResoView::type))
            souls.push_back(soulRecord(soul, count.toInt()));
    });
    sortRows(souls, {{"rare", SortBy::NumberDown}});
    return souls;
}

Ref<BaseView> SoulChoosePanel::row(int slot, const Value& record)
{
    return make<SoulRow>(slot, record, [this, soul = record["id"]] { askToWear(soul); });
}

void SoulChoosePanel::askToWear(const Value& soul) const
{
    const Value change = Value::object({{"card_id", _hero}, {"soul_id", soul}, {"soul_index", _place}});
    stage().addMsgboxPanel(getText(Question), Box::YesNo, [change] {
        const auto bag = make<BagController>();
        bag->callback = [](const Value& reply) {
            if (reply["result"].isSet())
                tellValues(reply["result"]);
        };
        bag->soulChange(change);
    });
}

void SoulChoosePanel::leave()
{
    hub().open("ninjaNewSoul", _hero);
}
