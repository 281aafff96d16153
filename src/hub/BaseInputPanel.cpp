#include "hub/BaseInputPanel.h"

#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <cstdint>

namespace {

constexpr int WrongCount = 10051; // text

// Design units from the middle of the dialog.
constexpr Point Heading{0, -90}, InfoPlace{-190, -65};
constexpr Point SurePlace{-130, 60}, ExitPlace{130, 60};

} // namespace

void BaseInputPanel::build()
{
    InputDialog::build();
    coverScreen();
    putImage("itemInput_bg");
    putImage("itemInput_info", Heading.x, Heading.y);
    nt = addField({.x = 120,
        .y = 400,
        .width = 0.6,
        .maxChars = 10,
        .fontSize = 28,
        .colour = White,
        .restrict = "0-9",
        .align = "center"});
    nt->setText("1");
    nt->on("focusOut", [this] {
        if (isEmpty(*nt))
            nt->setText("1");
    });
    setBtn(SurePlace.x, SurePlace.y, "btn_sure", [this] { submitNum(); });
    setBtn(ExitPlace.x, ExitPlace.y, "btn_exit", [this] { exit(); });
    put(make<QuadText>(info(), 30, White, 400, 30), InfoPlace.x, InfoPlace.y);
}

int BaseInputPanel::refusal(double count) const
{
    return count >= 1 ? 0 : WrongCount;
}

// The field holds at most ten digits, which may still be too many for an order.
void BaseInputPanel::submitNum()
{
    const double count = Value(nt->text()).toNumber();
    int refused = refusal(count);
    if (refused == 0 && (count < 1 || count > INT32_MAX))
        refused = WrongCount;
    if (refused == 0) {
        order(static_cast<int>(count));
        return;
    }
    nt->setText("");
    stage().addMsgboxPanel(getText(refused), Box::Ok, whileAlive(this, [this] { nt->setText("1"); }));
}
