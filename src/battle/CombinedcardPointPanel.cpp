#include "battle/CombinedcardPointPanel.h"

#include "battle/CombinedcardController.h"
#include "battle/SweepDialog.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

constexpr int HeroMissingText = 19142;

bool owns(const Value& card)
{
    bool found = false;
    DataModel::roleCardList.each([&](std::string_view, const Value& hero) { found |= hero["card_id"].same(card); });
    return found;
}

}

void CombinedcardPointPanel::build()
{
    _title = "combin_title";
    _hasRedBand = true;
    _infoPicture = "combin_info_block";
    _tabDigits = "point_top_";
    _rowHeight = 130;
    _arrowBlinks = false;
    StagePanel::build();
}

Ref<BaseView> CombinedcardPointPanel::makeRow(int slot, const Value& record)
{
    return make<CombinedcardPointView>(*this, slot, record);
}

Ref<SweepDialog> CombinedcardPointPanel::makeSweepDialog(const Value& stage)
{
    return make<SweepDialog>(stage, "1", SweepDialog::through<CombinedcardController>);
}

void CombinedcardPointView::buildStage()
{
    StageView::buildStage();
    addProgress(true);
}

void CombinedcardPointView::fight()
{
    const Value needed = _stage["barrierLimit"];
    if (owns(needed[0]) && owns(needed[1]))
        make<CombinedcardController>()->groupFight(Value::object({{"id", id}}));
    else
        stage().addMsgboxPanel(getText(HeroMissingText), Box::Ok);
}
