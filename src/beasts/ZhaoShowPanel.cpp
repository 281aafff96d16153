#include "beasts/ZhaoShowPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"

namespace {

// From the panel's origin, in design units.
constexpr double ButtonPitch = 190, ButtonY = 222;

void raiseLevel()
{
    const Value summon = summonScrollPanel::curSummon();
    if (DataModel::levelList[summon["level"].toInt() + 1].isNull())
        stage().addMsgboxPanel("Max level", Box::Ok);
    else
        hub().open("addZhaoshengjiPanel", summonScrollPanel::curID);
}

} // namespace

void ZhaoShowPanel::build()
{
    SummonValuesPanel::build();
    PngBtn(-ButtonPitch, ButtonY, "zhao_shengji", raiseLevel);
    PngBtn(0, ButtonY, "zhao_shengxing", [] { hub().open("addZhaoshengxingPanel", summonScrollPanel::curID); });
    PngBtn(ButtonPitch, ButtonY, "zhao_shengjie", [] { hub().open("addZhaoshengjiePanel", summonScrollPanel::curID); });
    refresh();
}

void ZhaoShowPanel::leave()
{
    hub().open("addMainPanel");
}
