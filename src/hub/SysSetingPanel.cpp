#include "hub/SysSetingPanel.h"

#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "engine/storage/LocalStore.h"
#include "engine/text/Utf8.h"
#include "hub/LoginController.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameFrame.h"
#include "toolkit/GameSound.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>

struct SysSetingPanel::Row {
    std::string icon, name;
    Action action;
    bool isSwitch = false, isOn = false;
};

namespace {

// Design units from the panel's origin.
constexpr Point TitleGround{-180, -260}, TitlePlace{-222, -260}, ExitPlace{210, -260};
constexpr double ListTop = -230, ListWidth = 650, ListHeight = 635, RowHeight = 105;

// From the middle of a row.
constexpr Point IconPlace{-252, 0}, BoxPlace{190, -2}, TickPlace{200, -2}, LabelPlace{-200, -52};

enum Text {
    SoundRow = 10183,
    PlayerId = 17043,
    GiftCode = 17044,
    Handbook = 17045,
    FriendGift = 17046,
    News = 17047,
    NewName = 17048,
    Password = 19104,
    Account = 18013,
    LogOut = 18014,
    AccountIs = 18072,
    ReallyLogOut = 18073,
    BuyName = 10058,
    NameBought = 10041,
    OldMissing = 19106,
    NewMissing = 19107,
    AgainMissing = 19108,
    PasswordsDiffer = 19103,
    PasswordChanged = 19109,
};

constexpr const char* NameOfEmptyField = "11";

// One line of the settings.
class SysSetingView : public BaseView {
public:
    using BaseView::BaseView;

    Action action;

protected:
    void build() override
    {
        BaseView::build();
        putImage("point_bg2");
        if (const std::string icon = config["icon"].text(); !icon.empty())
            setFrame(icon, IconPlace.x, IconPlace.y, "fg", false);
        addShadowedText(480, 100, LabelPlace.x, LabelPlace.y, config["name"].text(), 32);
        if (config["isSwitch"].truthy()) {
            putImage("chooseBlock", BoxPlace.x, BoxPlace.y);
            if (config["isOn"].truthy())
                putImage("hock", TickPlace.x, TickPlace.y);
        }
    }
};

} // namespace

void SysSetingPanel::build()
{
    BasePanel::build();
    putImage("title_d", TitleGround.x, TitleGround.y);
    putImage("title_sysset", TitlePlace.x, TitlePlace.y);

    const auto makeRow = [this](int slot, const Value& config) -> Ref<BaseView> {
        auto row = make<SysSetingView>(slot, config);
        onTap(*row, [this, slot] {
            if (const Action action = rows()[slot].action)
                action();
        });
        return row;
    };
    _list = make<BaseChooser>(makeRow, 0, RowHeight);
    auto window = make<ScrollContainer>(_list, ListWidth, ListHeight);
    put(window, 0, ListTop);
    refresh();
    setBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addMainPanel"); });
}

std::vector<SysSetingPanel::Row> SysSetingPanel::rows()
{
    const Row player{"icon_uid", getText(PlayerId) + std::to_string(DataModel::userObject->zone_id()), {}};
    const Row logOut{"icon_news", getText(LogOut), [this] { askToLogOut(); }};
    const Row account{"icon_uid", getText(Account), [this] { showAccount(); }};
    if (DataModel::isInReview())
        return {player, account, logOut};
    const auto opens = [](const char* entryPoint) { return [entryPoint] { hub().open(entryPoint); }; };
    std::vector<Row> all{{"icon_sound", getText(SoundRow), [this] { switchSound(); }, true, gameSound().isPlaySound},
        player, {"icon_news", getText(News), opens("addNoticePanel")},
        {"icon_BGA", getText(Handbook), opens("addBookPanel")},
        {"icon_giftbag", getText(GiftCode), [this] { openDialog(make<CDKPanel>()); }},
        {"icon_giftbag", getText(FriendGift), [this] { openDialog(make<SendFriendGiftPanel>()); }},
        {"icon_changeName", getText(NewName), [this] { openDialog(make<ChangeNewNamePanel>()); }},
        {"icon_changeName", getText(Password), [this] { openDialog(make<ChangePasswordPanel>()); }}, logOut};
    if (gameConfig().LoginVersion)
        all.insert(all.end(), {account, logOut});
    return all;
}

void SysSetingPanel::refresh()
{
    std::vector<Value> records;
    for (const Row& row : rows())
        records.push_back(
            Value::object({{"icon", row.icon}, {"name", row.name}, {"isSwitch", row.isSwitch}, {"isOn", row.isOn}}));
    _list->setData(std::move(records));
}

void SysSetingPanel::switchSound()
{
    gameSound().setSoundPlay(!gameSound().isPlaySound);
    refresh();
}

void SysSetingPanel::askToLogOut()
{
    stage().addMsgboxPanel(getText(ReallyLogOut), Box::YesNo, [] { stage().restartApp(); });
}

// The account that the device remembers, where it can keep secrets; the password stays hidden.
void SysSetingPanel::showAccount()
{
    const Value account = encryptedStorage() ? encryptedStorage()->read("loginedAccount") : Value();
    const std::string id = account["id"].text(), password = account["pw"].text();
    if (id.empty() || password.empty())
        return;
    const std::string hidden(characterCount(password), '*');
    stage().addMsgboxPanel(getText(AccountIs, Value::object({{"id", id}, {"pw", hidden}})), Box::YesNo);
}

void SysSetingPanel::openDialog(Ref<InputDialog> dialog)
{
    if (_dialog)
        _dialog->dispose();
    _dialog = dialog;
    addChild(dialog);
}

void SysSetingPanel::dataChanged(std::string_view what)
{
    auto* naming = dynamic_cast<ChangeNewNamePanel*>(_dialog.get());
    if (what == "changeName" && naming)
        naming->resetText();
}

void SysSetingPanel::hideNotify()
{
    if (_dialog)
        _dialog->dispose();
    _list->once(DisplayEvent::Complete, [this] { BasePanel::hideNotify(); });
    _list->doRemove();
}

void SysSetingPanel::showNotify()
{
    _list->once(DisplayEvent::Complete, [this] { send(DisplayEvent::Complete); });
    _list->doInsert();
}

// --- A new name

ChangeNewNamePanel::ChangeNewNamePanel()
    : FieldDialog({.board = "cdk_bg",
        .field = {.x = 120, .y = 355, .width = 0.6, .maxChars = 12, .fontSize = 26, .colour = White},
        .hasCaptions = true})
{
}

void ChangeNewNamePanel::resetText()
{
    _field->setText("");
}

void ChangeNewNamePanel::confirm()
{
    submitText(*_field, NameOfEmptyField, [this](const std::string& name) {
        const Action putBack = whileAlive(this, [this, name] { _field->setText(name); });
        const int cost = DataModel::setting("changeName").toInt();
        stage().addMsgboxPanel(
            getText(BuyName, Value::object({{"cost", cost}})), Box::YesNo, [name, putBack] { buy(name, putBack); },
            putBack);
    });
}

void ChangeNewNamePanel::buy(const std::string& name, const Action& failed)
{
    const auto change = make<BaseController>();
    change->failed = failed;
    change->call(
        "shop/changeName",
        [](const Value& data) {
            if (!data["result"].isSet())
                return BaseController::endAsRefused();
            stage().addMsgboxPanel(getText(NameBought), Box::Ok);
            hub().dataChanged("changeName");
        },
        Value::object({{"name", name}}));
}

// --- A new password

void ChangePasswordPanel::build()
{
    InputDialog::build();
    coverScreen();
    putImage("changePassword_bg");
    _old = addField({.x = 220, .y = 380, .width = 0.5, .isMasked = true});
    _new = addField({.x = 220, .y = 440, .width = 0.5, .isMasked = true});
    _again = addField({.x = 220, .y = 500, .width = 0.5, .isMasked = true});
    setBtn(-120, 200, "btn_changePassword", [this] { change(); });
    setBtn(120, 200, "btn_cancel", [this] { dispose(); });
    setBtn(230, -120, "login_CloseBtn", [this] { dispose(); });
}

void ChangePasswordPanel::change()
{
    const std::pair<bool, Text> faults[] = {{isEmpty(*_old), OldMissing}, {isEmpty(*_new), NewMissing},
        {isEmpty(*_again), AgainMissing}, {_new->text() != _again->text(), PasswordsDiffer}};
    const auto fault = std::ranges::find(faults, true, &std::pair<bool, Text>::first);
    if (fault != std::end(faults)) {
        stage().addMsgBoxWarnPanel(getText(fault->second), Toast::Fading);
        return;
    }
    make<LoginController>()->changePassword(
        Value::object({{"id", DataModel::userObject->id}, {"oldPw", _old->text()}, {"newPw", _new->text()}}),
        whileAlive(this, [this](const Value& reply) {
            if (!reply["re"].isSet())
                return;
            dispose();
            stage().addMsgBoxWarnPanel(getText(PasswordChanged), Toast::Fading);
        }));
}
