#include "items/SelectBoxItemPanel.h"

#include "core/BagController.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "core/Stage.h"
#include "engine/display/Image.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TouchArea.h"

namespace {

// From the middle of the dialog, in design units.
constexpr Point ClosePlace{270, -140};
constexpr double SureY = 110;
constexpr double StripTop = -128, StripWidth = 500, StripHeight = 180, ArrowX = 272, ArrowY = -33;
constexpr double ChoicePitch = 125;
constexpr int ChoicesOnPage = 4;
constexpr double FirstChoiceX = -ChoicePitch * (ChoicesOnPage - 1) / 2;

// From the middle of a choice.
constexpr Rectangle NameBox{-60, 50, 120, 40};
constexpr double NameSize = 20;

constexpr const char* NothingPicked = " Please select one item you need.";

}

void SelectBoxItemPanel::build()
{
    InputDialog::build();
    coverScreen();
    putImage("select_box_bg");
    addStrip();
    PngBtn(ClosePlace.x, ClosePlace.y, "box_close", [this] { dispose(); });
    setPngBtn(0, SureY, "btn_sure_a", [this] { confirm(); });

    DataModel::itemList[_itemid]["selectItems"].each([this](std::string_view, const Value& row) {
        Value choice = row.copy();
        choice.set("ischoose", false);
        _choices.push_back(choice);
    });
    _strip->setData(_choices);
}

void SelectBoxItemPanel::addStrip()
{
    const auto row = [this](int slot, const Value& choice) -> Ref<BaseView> {
        return make<SelectBoxItemView>(slot, choice, [this, choice] { setObj(choice); });
    };
    _strip = make<BaseChooser>(row, ChoicePitch, 0);
    _strip->maxPageItem = ChoicesOnPage;
    const auto window = put(make<ScrollTargetHeroContainer>(_strip, StripWidth, StripHeight), 0, StripTop);
    window->itemWidth *= ChoicesOnPage; // it turns whole pages
    window->setCorrectHead(FirstChoiceX);
    window->endCorrectX = FirstChoiceX * design().scale;
    const auto left = put(make<GameSwitch>("mainArrow_c", "mainArrow_c", true), -ArrowX, ArrowY);
    const auto right = put(make<GameSwitch>("mainArrow_c", "mainArrow_c"), ArrowX, ArrowY);
    window->setRLSwitch(right, left, true);
}

// A hero may be there in several forms, which are ticked together.
void SelectBoxItemPanel::setObj(const Value& choice)
{
    _chosen = choice;
    for (Value& each : _choices)
        each.set("ischoose", each["id"].toInt() == choice["id"].toInt());
    _strip->refresh();
}

void SelectBoxItemPanel::confirm()
{
    if (_chosen.isNull()) {
        stage().addMsgboxPanel(NothingPicked, Box::Ok);
        return;
    }
    const auto bag = make<BagController>();
    bag->callback = whileAlive(this, [this] { dispose(); });
    bag->useSelectBoxItem(Value::object({{"item_id", _itemid}, {"select_id", _chosen["id"]},
        {"select_num", _chosen["num"]}, {"select_evo", _chosen["evo"]}}));
}

void SelectBoxItemView::build()
{
    BaseView::build();
    const Value id = config["id"];
    put(kindOfId(id) == ObjectKind::Card ? heroFrame(
            Value::object({{"card_id", id}, {"evo_level", config["evo"]}}), HeroFrame::Small, OnTap::Nothing)
                                         : frameOf(id, OnTap::Nothing));
    put(touchArea(NameBox.width, NameBox.height), NameBox.x, NameBox.y);
    addShadowedText(NameBox, BagUtil::awardName(id) + " x" + config["num"].text(), NameSize, White, "center");
    if (config["ischoose"].truthy())
        putImage("hock");
    onTap(*this, _picked);
}
