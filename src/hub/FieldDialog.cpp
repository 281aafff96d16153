#include "hub/FieldDialog.h"

#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "hub/PayController.h"
#include "toolkit/GameButton.h"

namespace {

constexpr double ButtonX = 130;

enum Text { CodeUsed = 10038, CodeTaken = 10039, NumberMissing = 17056, CodeUnknown = 18054 };
constexpr const char* CodeOfEmptyField = "11";

}

void FieldDialog::build()
{
    InputDialog::build();
    coverScreen();
    putImage(_look.board, 0, _look.boardY);
    _field = addField(_look.field);
    const Action sure = [this] { confirm(); }, exit = [this] { dispose(); };
    if (_look.hasCaptions) {
        setPngBtn(-ButtonX, _look.buttonsY, "btn_sure_a", sure);
        setPngBtn(ButtonX, _look.buttonsY, "btn_exit_a", exit);
    } else {
        setBtn(-ButtonX, _look.buttonsY, "btn_sure", sure);
        setBtn(ButtonX, _look.buttonsY, "btn_exit", exit);
    }
}

// --- Gift codes

CDKPanel::CDKPanel()
    : FieldDialog({.board = "cdk_bg",
        .field = {.x = 120, .y = 355, .width = 0.6, .maxChars = 30, .fontSize = 26, .colour = White}})
{
}

void CDKPanel::confirm()
{
    const std::string code = isEmpty(*_field) ? CodeOfEmptyField : _field->text();
    make<PayController>()->cdkeyUse(code, whileAlive(this, [this](PayController::Code answer) {
        _field->setText("");
        if (answer == PayController::Code::Taken)
            stage().addMsgboxPanel(getText(CodeTaken), Box::Ok, whileAlive(this, [this] { dispose(); }));
        else
            stage().addMsgboxPanel(
                getText(answer == PayController::Code::UsedBefore ? CodeUsed : CodeUnknown), Box::Ok);
    }));
}

// --- Gifts to friends

SendFriendGiftPanel::SendFriendGiftPanel()
    : FieldDialog({.board = "sendGiftFrends",
        .field = {.x = 120, .y = 425, .width = 0.6, .maxChars = 30, .fontSize = 26, .colour = White, .restrict = "0-9"},
        .boardY = 70,
        .buttonsY = 175})
{
}

void SendFriendGiftPanel::confirm()
{
    if (isEmpty(*_field)) {
        stage().addMsgboxPanel(getText(NumberMissing), Box::Ok);
        return;
    }
    const std::string player = _field->text();
    _field->setText("");
    const auto gift = make<PayController>();
    gift->failed = whileAlive(this, [this, player] { _field->setText(player); });
    gift->sendFriendGift(player);
}
