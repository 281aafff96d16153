#include "hub/SignPanel.h"

#include "core/GameConfig.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/Clock.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "hub/LoginController.h"
#include "hub/ServersLoginPanel.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameText.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TouchArea.h"

#include <algorithm>

namespace {

// In design units from the top left corner of the design area; the board stands in the middle.
constexpr Point Board{320, 480};
constexpr Point SignInPlace{205, 620};
constexpr Point CreatePlace{435, 620};
constexpr Point TickPlace{252, 481};
constexpr Point AutoLoginPlace{240, 468};
constexpr double AutoLoginWidth = 180, AutoLoginHeight = 30;
constexpr Point ArrowPlace{492, 370};
constexpr double ArrowArea = 44;
constexpr Point ListPlace{405, 402};
constexpr double ListWidth = 600, ListHeight = 260, RowHeight = 45, RowWidth = 330;
constexpr double ListRim = 6; // of the ground below the rows
constexpr Colour Night = 0x1f2430;

constexpr int Tries = 3;
constexpr double RetryTime = 1000; // milliseconds

constexpr const char* ConnectionFailed = "Server connection failed";
constexpr int WrongPassword = 19110, PasswordsDiffer = 19103; // texts

// A stored account in the list of the sign-in board.
class AccountZoneView : public BaseView {
public:
    AccountZoneView(int slot, const Value& account, SignPanel& panel) : BaseView(slot, account), _panel(panel) { }

protected:
    void build() override
    {
        BaseView::build();
        auto ground = putImage("accountItemBG");
        auto name = make<GameText>(300, 40, config["id"].text(), Black, true, 30, "none");
        name->setHAlign("left");
        ::rePivot(*name);
        put(name);
        onTap(*ground, [this] { _panel.changeAccount(config); });
    }

private:
    SignPanel& _panel;
};

// The account with which the player will enter a game server.
void rememberAccount(const Value& account)
{
    if (!account["id"].same(GameConfig::platformPara["id"]))
        ServersLoginPanel::RolesInfo = {}; // the last account's characters
    GameConfig::platformPara.set("id", account["id"]);
    GameConfig::platformPara.set("password", account["pw"]);
    GameConfig::platformPara.set("rcName", "sns/accountLogin");
}

} // namespace

SignPanel::SignPanel(const Value& accounts, Action callback)
    : _accounts(accounts.items()), _callback(std::move(callback))
{
    std::ranges::stable_sort(
        _accounts, std::greater(), [](const Value& account) { return account["loginTime"].text(); });
    if (!_accounts.empty())
        _current = _accounts.front();
}

Value SignPanel::marked() const
{
    const auto account = std::ranges::find_if(_accounts, [](const Value& account) { return account["auto"].isSet(); });
    return account == _accounts.end() ? Value() : *account;
}

void SignPanel::build()
{
    InputDialog::build();
    putImage("login_bg", Board.x, Board.y);
    _id = addField({.x = 240, .y = 350, .width = 0.35});
    _password = addField({.x = 240, .y = 410, .width = 0.5, .isMasked = true});
    changeAccount(_current);

    setBtn(SignInPlace.x, SignInPlace.y, "btn_signIn", [this] {
        closeList();
        login();
    });
    setBtn(CreatePlace.x, CreatePlace.y, "btn_create", [this] {
        dispose();
        stage().createAccount();
    });
    addAutoLogin();

    putImage("btn_triangle1", ArrowPlace.x, ArrowPlace.y);
    put(touchArea(ArrowArea, ArrowArea, [this] { toggleList(); }), ArrowPlace.x - ArrowArea / 2,
        ArrowPlace.y - ArrowArea / 2);
}

void SignPanel::addAutoLogin()
{
    _tick = putImage("selected", TickPlace.x, TickPlace.y);
    _tick->setVisible(false);
    const auto toggle = [this] {
        _auto = !_auto;
        _tick->setVisible(_auto);
    };
    put(touchArea(AutoLoginWidth, AutoLoginHeight, toggle), AutoLoginPlace.x, AutoLoginPlace.y);
}

void SignPanel::changeAccount(Value account)
{
    _current = std::move(account);
    _id->setText(_current["id"].text());
    closeList();
    _password->setText(_current["pw"].text());
}

void SignPanel::toggleList()
{
    if (_list) {
        closeList();
        return;
    }
    if (_accounts.empty())
        return;
    _password->setVisible(false); // fields lie above everything, also above the list
    const auto makeRow = [this](int slot, const Value& account) { return make<AccountZoneView>(slot, account, *this); };
    auto rows = make<BaseChooser>(makeRow, 0, RowHeight);
    rows->setData(_accounts);
    auto window = make<ScrollContainer>(rows, ListWidth, ListHeight);
    const double height = std::min(ListHeight, RowHeight * static_cast<double>(_accounts.size()));
    auto ground = make<Quad>((RowWidth + 2 * ListRim) * design().scale, (height + 2 * ListRim) * design().scale, Night);

    _list = put(make<BaseSprite>(), ListPlace.x, ListPlace.y);
    _list->put(ground, -RowWidth / 2 - ListRim, -ListRim);
    _list->put(window);
}

void SignPanel::closeList()
{
    if (!_list)
        return;
    std::exchange(_list, nullptr)->dispose();
    _password->setVisible(true);
}

// The stored token stands for the stored account, not for another name or password that the player has typed.
void SignPanel::login(const Value& account)
{
    const std::string id = _id->text(), password = _password->text();
    const bool isStored = id == _current["id"].text() && password == _current["pw"].text();
    _attempt = !account.isNull() ? account.copy()
                                 : Value::object({{"id", id}, {"pw", password},
                                     {"token", isStored ? _current["token"] : Value()}, {"auto", _auto}});
    send();
}

// A new attempt takes the place of one that waits for its next try.
void SignPanel::send()
{
    stopTimer(std::exchange(_retry, 0));
    const auto byPassword = [this](const Value& fields) {
        make<LoginController>()->accountLogin(fields, whileAlive(this, [this](const Value& reply) { answered(reply); }),
            whileAlive(this, [this](const ErrorObject&) { refuse(); }), whileAlive(this, [this] { connectFailed(); }));
    };
    Value fields = Value::object({{"id", _attempt["id"]}, {"pw", _attempt["pw"]}, {"auto", _attempt["auto"].isSet()}});
    if (!_attempt["token"].truthy()) {
        byPassword(fields);
        return;
    }
    fields.set("token", _attempt["token"]);
    make<LoginController>()->checkToken(fields, whileAlive(this, [this](const Value& reply) { answered(reply); }),
        whileAlive(this,
            [this, byPassword](const ErrorObject& error) {
                if (error.en_msg == "token_error")
                    byPassword(Value::object({{"id", _attempt["id"]}, {"pw", _attempt["pw"]}, {"auto", false}}));
                else
                    refuse();
            }),
        whileAlive(this, [this] { connectFailed(); }));
}

void SignPanel::answered(const Value& reply)
{
    if (reply["result"].toInt() == 1)
        succeed(reply["roles"]);
    else
        refuse();
}

void SignPanel::succeed(const Value& roles)
{
    rememberAccount(_attempt);
    if (!roles.isNull())
        ServersLoginPanel::RolesInfo = roles;
    const Action callback = _callback;
    dispose();
    callback();
}

void SignPanel::refuse()
{
    comeBack();
    _password->setText("");
    stage().addMsgBoxWarnPanel(getText(WrongPassword), Toast::Fading);
}

void SignPanel::connectFailed()
{
    if (++_failures < Tries) {
        _retry = runLater(this, RetryTime, [this] { send(); });
        return;
    }
    _failures = 0;
    comeBack();
    _id->setText("");
    _password->setText("");
    stage().addMsgboxPanel(ConnectionFailed, Box::Ok);
}

// After an automatic sign-in that failed the player goes on by hand.
void SignPanel::comeBack()
{
    if (!parent())
        stage().stageLayer().addChild(Ref<DisplayObject>(this));
}

void CreateAccountPanel::build()
{
    InputDialog::build();
    relocate(*this, _posX, _posY);
    putImage("createAccount_bg", Board.x, Board.y);
    _id = addField({.x = 250, .y = 302, .width = 0.5});
    _password = addField({.x = 250, .y = 362, .width = 0.5, .isMasked = true});
    _again = addField({.x = 250, .y = 422, .width = 0.5, .isMasked = true});
    setBtn(Board.x, 610, "btn_accout_sure", [this] { confirm(); });
    setBtn(580, 300, "login_CloseBtn", [this] { close(); });
}

void CreateAccountPanel::confirm()
{
    const std::string password = _password->text();
    if (password != _again->text()) {
        _password->setText("");
        _again->setText("");
        stage().addMsgBoxWarnPanel(getText(PasswordsDiffer), Toast::Fading);
        return;
    }
    if (_created["id"].same(_id->text()) && _created["pw"].same(password)) {
        signIn(_created);
        return;
    }
    // What was typed stays until the account is there, so that a refusal costs nobody his words.
    make<LoginController>()->createNewAccount(
        Value::object({{"id", _id->text()}, {"pw", password}}), whileAlive(this, [this](const Value& reply) {
            if (reply["id"].truthy() && reply["pw"].truthy())
                signIn(_created = reply);
            if (!reply["re"].isSet() && reply["ErrorDesc"].truthy())
                stage().addMsgboxPanel(reply["ErrorDesc"].text(), Box::Ok);
        }));
}

void CreateAccountPanel::signIn(const Value& account)
{
    const Value fields = Value::object({{"id", account["id"]}, {"pw", account["pw"]}, {"auto", false}});
    make<LoginController>()->accountLogin(
        fields,
        whileAlive(this,
            [this, fields](const Value& reply) {
                if (reply["result"].toInt() != 1) {
                    stage().addMsgBoxWarnPanel(getText(WrongPassword), Toast::Fading);
                    return;
                }
                rememberAccount(fields);
                const Action callback = _callback;
                dispose();
                callback();
            }),
        [](const ErrorObject& refusal) { stage().addMsgboxPanel(refusal.content, Box::Ok); },
        [] { stage().addMsgboxPanel(ConnectionFailed, Box::Ok); });
}

void CreateAccountPanel::close()
{
    dispose();
    stage().getAccounts();
}
