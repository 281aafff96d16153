#include "social/SendMailPanel.h"

#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/FriendController.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"

namespace {

constexpr int Greeting = 17055; // text

// From the dialog's origin, in design units. The board lies high, above the keyboard.
constexpr double BoardY = -253;
constexpr Rectangle NameBox{-225, BoardY - 145, 390, 50};
constexpr double SendX = -110, CloseX = 110, ButtonsY = BoardY + 115;
constexpr double Darkness = 0.7;

}

void SendMailPanel::build()
{
    InputDialog::build();
    coverScreen(Darkness);
    _art = assets().hold({"friend_send_msg"}, whileAlive(this, [this] { show(); }));
}

void SendMailPanel::show()
{
    putImage("friend_send_msg", 0, BoardY);
    put(make<QuadText>(_user["name"].text(), 30, White, NameBox.width, NameBox.height, "left"), NameBox.x, NameBox.y);
    _letter
        = addField({.x = 125, .y = 170, .width = 0.6, .maxChars = 100, .fontSize = 18, .colour = White, .lines = 5});
    _letter->setText(getText(Greeting));
    setBtn(SendX, ButtonsY, "btn_send_mail", [this] { submit(); });
    setBtn(CloseX, ButtonsY, "btn_close", [this] { dispose(); });
}

// The board goes at once, and comes back with a letter that could not be sent.
void SendMailPanel::submit()
{
    std::string letter = RareHandler::checkInputText(_letter->text());
    std::erase(letter, '\r');
    const auto post = make<FriendController>();
    post->failed = whileAlive(parent(), [home = parent(), board = Ref<SendMailPanel>(this)] { home->addChild(board); });
    post->sendMail(_user["role_id"], letter);
    removeFromParent();
}
