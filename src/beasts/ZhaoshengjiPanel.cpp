#include "beasts/ZhaoshengjiPanel.h"

#include "beasts/SummonController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

constexpr int GemsShort = 10001; // text
constexpr const char* MaxLevel = "Max level";

// From the panel's origin, in design units.
constexpr double PriceY = 178, PriceWidth = 170, PriceHeight = 28, ButtonY = 224;

int levelOf(const Value& summon)
{
    return summon["level"].toInt();
}

int playerLevel()
{
    return DataModel::userObject->level;
}

// Of so many levels, or of those that are left. 0: there is none.
int priceOf(const Value& summon, int levels)
{
    int price = 0;
    const int last = std::min(levelOf(summon) + levels, playerLevel());
    for (int level = levelOf(summon) + 1; level <= last; ++level)
        price += DataModel::levelList[level]["summonGem"].toInt();
    return price;
}

} // namespace

const ZhaoshengjiPanel::Offer ZhaoshengjiPanel::Offers[] = {
    {1, -140, "zhao_shengjiyici", [](const Value& summon) { make<SummonController>()->SummonOne(summon); }},
    {10, 160, "zhao_shengjishici", [](const Value& summon) { make<SummonController>()->SummonTen(summon); }},
};

void ZhaoshengjiPanel::build()
{
    SummonValuesPanel::build();
    _prices = put(make<BaseSprite>());
    for (const Offer& offer : Offers)
        PngBtn(offer.x, ButtonY, offer.button, [&offer] { press(offer); });
    refresh();
}

void ZhaoshengjiPanel::refresh(const BaseView* row)
{
    SummonValuesPanel::refresh(row);
    _prices->disposeChildren();
    const Value summon = summonScrollPanel::curSummon();
    if (levelOf(summon) >= playerLevel()) {
        stage().addBoxUnlessOpen(MaxLevel, Box::Ok);
        return;
    }
    for (const Offer& offer : Offers)
        _prices->put(make<QuadText>(std::to_string(priceOf(summon, offer.levels)), 24, White, PriceWidth, PriceHeight),
            offer.x - PriceWidth / 2, PriceY - PriceHeight / 2);
}

void ZhaoshengjiPanel::press(const Offer& offer)
{
    const Value summon = summonScrollPanel::curSummon();
    if (!covers(DataModel::userObject->gem(), priceOf(summon, offer.levels)))
        stage().addMsgBoxWarnPanel(getText(GemsShort), Toast::Fading);
    else if (levelOf(summon) >= playerLevel())
        stage().addMsgboxPanel(MaxLevel, Box::Ok);
    else
        stage().addMsgboxPanel("Are you sure", Box::YesNo, [&offer, id = summon["id"]] { offer.order(id); });
}

void ZhaoshengjiPanel::leave()
{
    hub().open("addZhaohuanshou", summonScrollPanel::curID);
}
