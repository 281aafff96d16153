#include "battle/SweepDialog.h"

#include "battle/PlayerResult.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int MostSweeps = 10;

// In design units from the top left corner of the design area.
constexpr Point DialogPlace{320, 454};
constexpr Point TitlePlace{120, 330}, PassesPlace{120, 374};
constexpr Point CountPlace{190, 430};
constexpr double ButtonsHeight = 545, SureX = 215, ExitX = 425;

enum Texts { OneToTen = 19100, HowMany = 19101, PassesLeft = 19102 };

}

void SweepDialog::build()
{
    InputDialog::build();
    addChild(make<GameLayer>(design().correctWidth, design().correctHeight, Black, 0.5));
    putImage("itemInput_bg", DialogPlace.x, DialogPlace.y);
    put(make<QuadText>(getText(HowMany), 30, White, 400, 36), TitlePlace.x, TitlePlace.y);
    _passes = put(make<QuadText>("", 30, White, 400, 36), PassesPlace.x, PassesPlace.y);
    setBtn(SureX, ButtonsHeight, "btn_sure", [this] { start(); });
    setBtn(ExitX, ButtonsHeight, "btn_exit", [this] { dispose(); });
    _count = addField({.x = CountPlace.x,
        .y = CountPlace.y,
        .width = 0.4,
        .maxChars = 12,
        .fontSize = 26,
        .colour = White,
        .restrict = "0-9",
        .align = "center"});
    _count->setText("1");
    refreshPasses();
}

void SweepDialog::refreshPasses()
{
    const int owned = DataModel::roleItemList[DataModel::setting("sweepItem")]["num"].toInt();
    _passes->setText(getText(PassesLeft, Value::object({{"num", owned}})));
}

void SweepDialog::start()
{
    const double count = Value(_count->text()).toNumber(); // of up to twelve digits
    if (count < 1 || count > MostSweeps) {
        _count->setText("");
        stage().addMsgboxPanel(getText(OneToTen), Box::Ok);
    } else if (DataModel::userObject->mp < _stage["cost"].toInt() * count) {
        _count->setText("");
        hub().open("buyMp", true);
    } else {
        _send(Value::object({{"id", _stage["id"].text()}, {"num", count}}),
            whileAlive(this, [this](const Value& reply) { showResultData(reply["result"]); }));
    }
}

// The field would lie above the result, so it hides meanwhile.
void SweepDialog::showResultData(const Value& result)
{
    _count->setText("");
    _count->setVisible(false);
    _result = make<PointSweepPlayerResult>(result);
    _result->again = [this] {
        _count->setText(_refill);
        _count->setVisible(true);
        refreshPasses();
    };
    _result->leave = [this] { dispose(); };
    // Above the tutorial too, which may leave only the middle of the screen free.
    stage().stageLayer().addChild(_result);
}

void SweepDialog::disposing()
{
    if (_result)
        std::exchange(_result, nullptr)->dispose();
    InputDialog::disposing();
}
