#include "social/FriendPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/SendMailPanel.h"
#include "toolkit/GameButton.h"

namespace {

enum Text { ReallyRemove = 10066, EnergyWaits = 10133, Fought = 17068, Sent = 17069, Taken = 17070 };

// From the panel's origin, in design units.
constexpr Point AddPlace{110, -330};
constexpr double ArrowX = 195, ArrowY = 272;

// From the middle of a row.
constexpr Point LookPlace{212, 0};
constexpr Rectangle WaitingBox{-60, 0, 210, 36};
constexpr Colour Gold = 0xF3CC0D;

// From the middle of the board.
constexpr Point PortraitPlace{-190, -130};
constexpr Rectangle NameBox{-130, -167, 360, 40}, LevelBox{-130, -127, 360, 36};
constexpr double ButtonX = 120, FirstButtonY = -35, ButtonPitch = 82;
constexpr double DoneWidth = 180, DoneHeight = 40;
constexpr double Darkness = 0.7;

// Two buttons side by side.
Point placeOf(int slot)
{
    return {slot % 2 == 0 ? -ButtonX : ButtonX, FirstButtonY + slot / 2 * ButtonPitch};
}

} // namespace

// --- The list

FriendPanel::FriendPanel()
    : PickerPanel({.title = "title_friend", .titleGround = "title_d", .height = 550, .leadsTo = "addMainPanel"})
{
}

void FriendPanel::build()
{
    PickerPanel::build();
    PngBtn(AddPlace.x, AddPlace.y, "friend_add_btn", [] { make<FriendController>()->applyList(); });
    addArrows(ArrowX, ArrowY);
    showCount();
}

void FriendPanel::showCount()
{
    _list->pageInfoSprite->setItemsText(
        std::to_string(records().size()) + '/' + std::to_string(DataModel::userObject->getFriendsCount()));
}

std::vector<Value> FriendPanel::records()
{
    return FriendController::friends().items();
}

Ref<BaseView> FriendPanel::row(int slot, const Value& user)
{
    return make<FriendView>(slot, user, *this);
}

void FriendPanel::displayInfo(const Value& user)
{
    _userPanel = put(make<FriendUserPanel>(user));
}

void FriendPanel::dataChanged(std::string_view what)
{
    if (what == "day") // new energy may wait for the player
        make<FriendController>()->initFriends();
    if (what != "friends" && what != "day")
        return;
    refresh();
    showCount();
    if (_userPanel)
        _userPanel->refresh();
}

void FriendView::build()
{
    PlayerRow::build();
    tell({config["name"].text(), level()});
    if (FriendController::isListed(FriendController::WaitingFor, config["role_id"]))
        addShadowedText(WaitingBox, getText(EnergyWaits), 24, Gold, "center");
    setBtn(LookPlace.x, LookPlace.y, "friend_look", [this] { _screen.displayInfo(config); });
}

// --- One friend

void FriendUserPanel::build()
{
    BaseSprite::build();
    coverScreen(Darkness);
    _art = assets().hold({"activeViewBG"}, whileAlive(this, [this] { show(); }));
}

void FriendUserPanel::show()
{
    putImage("vip_frame_new");
    put(heroFrame(user["displayCard"]), PortraitPlace.x, PortraitPlace.y);
    const auto write = [this](const Rectangle& box, const std::string& text) {
        put(make<QuadText>(text, 28, White, box.width, box.height, "left"), box.x, box.y);
    };
    write(NameBox, user["name"].text());
    write(LevelBox, "LV:" + user["level"].text());
    _controls = put(make<BaseSprite>());
    refresh();
}

void FriendUserPanel::refresh()
{
    if (!_controls)
        return; // it is still waiting for its pictures
    if (!FriendController::isFriend(user["role_id"])) {
        dispose();
        return;
    }
    _controls->disposeChildren();
    addOnceADay(0, FriendController::SentTo, Sent, "friend_send_mp", &FriendController::sendMp);
    addOnceADay(1, FriendController::AcceptedFrom, Taken, "friend_accept_mp", &FriendController::acceptMp);
    addOnceADay(2, FriendController::FoughtWith, Fought, "friend_fight", &FriendController::fight);
    addButton(3, "friend_send_mail", [this] { put(make<SendMailPanel>(user)); });
    addButton(4, "friend_del_mp", [id = user["role_id"]] {
        stage().addMsgboxPanel(getText(ReallyRemove), Box::YesNo, [id] { make<FriendController>()->delFriend(id); });
    });
    addButton(5, "btn_close", [this] { dispose(); });
}

void FriendUserPanel::addButton(int slot, const char* picture, Action action)
{
    const Point place = placeOf(slot);
    _controls->setBtn(place.x, place.y, picture, std::move(action));
}

void FriendUserPanel::addOnceADay(
    int slot, FriendController::List doneWith, int doneText, const char* picture, FriendController::Request request)
{
    const Value id = user["role_id"];
    if (!FriendController::isListed(doneWith, id)) {
        addButton(slot, picture, [id, request] { (*make<FriendController>().*request)(id); });
        return;
    }
    const Point place = placeOf(slot);
    _controls->put(make<QuadText>(getText(doneText), 30, Gold, DoneWidth, DoneHeight), place.x - DoneWidth / 2,
        place.y - DoneHeight / 2);
}
