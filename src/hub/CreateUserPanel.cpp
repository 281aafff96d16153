#include "hub/CreateUserPanel.h"

#include "core/AppsFlyerInterface.h"
#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "engine/text/Utf8.h"
#include "hub/GameMain.h"
#include "hub/LoginController.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameText.h"
#include "toolkit/RareHandler.h"

#include <algorithm>

namespace {

enum Text { NameIsTaken = 17084, NameIsRefused = 17085, NameIsMissing = 17086, YourName = 19105 };

constexpr std::u32string_view SuspiciousLetters = U"钓鱼岛尖阁列";
constexpr Colour Grey = 0x9a9a9a, Red = 0xff5040;

} // namespace

bool CreateUserPanel::checkName(const std::string& name)
{
    const std::u32string letters = characters(name);
    const auto suspicious = std::ranges::count_if(
        SuspiciousLetters, [&](char32_t letter) { return letters.find(letter) != letters.npos; });
    return suspicious < 2 && std::ranges::none_of(RareHandler::keywords2(), [&](const std::u32string& word) {
        return letters.find(word) != letters.npos;
    });
}

void CreateUserPanel::build()
{
    InputDialog::build();
    _art = assets().hold({"newer_mainBG"}, whileAlive(this, [this] { show(); }));
}

void CreateUserPanel::show()
{
    putImage("newer_mainBG", 320, 480);
    _name = addField({.x = 145, .y = 515, .width = 0.6, .maxChars = 10, .fontSize = 40, .colour = Grey});
    _name->setText(getText(YourName));
    _name->on("focusIn", [this] {
        if (_name->text() != getText(YourName))
            return;
        _name->setText("");
        _name->setColor(White);
    });
    _message = put(make<GameText>(400, 30, "", Red, true, 20), 145, 580);
    _message->setHAlign("left");
    setPngBtn(450, 660, "btn_sure_a", [this] { confirm(); });
}

void CreateUserPanel::confirm()
{
    const std::string name = _name->text();
    if (name.empty() || name == getText(YourName)) {
        _message->setText(getText(NameIsMissing));
        return;
    }
    if (!checkName(name)) {
        _message->setText(getText(NameIsRefused));
        _name->setText("");
        return;
    }
    make<LoginController>()->createName(name, whileAlive(this, [this](bool isTaken) {
        if (isTaken) {
            _message->setText(getText(NameIsTaken));
            return;
        }
        GameMain& hub = *GameMain::instance();
        hub.removeNoticeLayerPanel();
        hub.nameAccepted();
        AppsFlyerInterface::sendTrackingWithValues(
            "register", Value::object({{"register", Value(DataModel::userObject->role_id).text()}}));
    }));
}
