#include "social/SearchFriendPanel.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/FriendController.h"
#include "toolkit/GameButton.h"

namespace {

enum Text { NumberMissing = 10071, OwnNumber = 17043, Hint = 17057 };

// From the panel's origin, in design units.
constexpr Point GroundPlace{0, -243}, FieldPlace{-155, -243}, SearchPlace{3, -243}, HelpPlace{90, -330};
constexpr Rectangle OwnNumberBox{62, -261, 210, 36};
constexpr double ListTop = -190, ListHeight = 440;

// From the middle of a row.
constexpr double AddX = 110, RefuseX = 220;

} // namespace

SearchFriendPanel::SearchFriendPanel()
    : PickerPanel({.title = "title_friend",
        .titleGround = "title_d",
        .rowHeight = 105,
        .height = ListHeight,
        .top = ListTop,
        .shows = {"friendsApplyList"}})
{
}

void SearchFriendPanel::build()
{
    PickerPanel::build();
    addSearch();
    helpMask("friend", HelpPlace.x, HelpPlace.y, -320, 80, [this] {
        _number->setText("");
        _fields->hideUnder(*childAt(childCount() - 1));
    });
}

void SearchFriendPanel::addSearch()
{
    putImage("point_bg", GroundPlace.x, GroundPlace.y);
    putImage("searchFriend_fillin_bg", FieldPlace.x, FieldPlace.y);
    put(make<QuadText>(getText(OwnNumber) + ' ' + std::to_string(DataModel::userObject->zone_id()), 20, White,
            OwnNumberBox.width, OwnNumberBox.height),
        OwnNumberBox.x, OwnNumberBox.y);
    setBtn(SearchPlace.x, SearchPlace.y, "btn_searchFriend", [this] { search(); });

    _fields = put(make<InputDialog>());
    _number = _fields->addField({.x = 85, .y = 230, .width = 0.25, .maxChars = 10, .fontSize = 24, .restrict = "0-9"});
    const std::string hint = getText(Hint);
    _number->setText(hint);
    _number->on("focusIn", [this, hint] {
        if (_number->text() == hint)
            _number->setText("");
    });
    _number->on("focusOut", [this, hint] {
        if (_number->text().empty())
            _number->setText(hint);
    });
}

void SearchFriendPanel::search()
{
    if (Value(_number->text()).toInt() == 0)
        stage().addMsgboxPanel(getText(NumberMissing), Box::Ok);
    else
        make<FriendController>()->search(_number->text());
}

std::vector<Value> SearchFriendPanel::records()
{
    return DataModel::friendsApplyList.items();
}

Ref<BaseView> SearchFriendPanel::row(int slot, const Value& user)
{
    return make<SearchFriendView>(slot, user);
}

// The list of friends comes anew: somebody may have joined it here.
void SearchFriendPanel::leave()
{
    make<FriendController>()->initFriends();
}

void SearchFriendView::build()
{
    PlayerRow::build();
    tell({config["name"].text(), level()});
    const auto add = [this](double x, const char* picture, FriendController::Request request) {
        setBtn(x, 0, picture, [id = config["role_id"], request] { (*make<FriendController>().*request)(id); });
    };
    if (config["nodel"].isSet()) {
        add(RefuseX, "friend_add_list_btn", &FriendController::apply);
    } else {
        add(AddX, "friend_add_list_btn", &FriendController::approve);
        add(RefuseX, "friend_rejust_btn", &FriendController::delApply);
    }
}
