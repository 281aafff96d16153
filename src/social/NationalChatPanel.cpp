#include "social/NationalChatPanel.h"

#include "core/DataModel.h"
#include "core/SocketConnection.h"
#include "core/Stage.h"
#include "engine/data/Json.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"

namespace {

// From the middle of the screen's upper edge, in design units.
constexpr Point GroundPlace{0, 480}, TitlePlace{-180, 50}, ExitPlace{270, 50};

constexpr double WrappedHeight = 20;
constexpr Colour Others = 0x0000ff;
constexpr const char* NoCountry = "99999";

// Lines stay while the player is elsewhere, but not for another country.
Value lastCountry;

Value country()
{
    const Value id = DataModel::roleState["countryId"];
    return id.isSet() ? id : Value(NoCountry);
}

void tell(const char* action, const std::string& text)
{
    const UserObject& player = *DataModel::userObject;
    socketConnection().writeUTFBytes(
        toJson(Value::object({{"roleInfo", std::to_string(player.role_id) + "_" + stage().connectPath},
            {"gid", country()}, {"name", player.name}, {"data", text}, {"action", action}})));
}

// "s1" of "2001_s1".
std::string serverOf(const std::string& roleInfo)
{
    const std::size_t begin = roleInfo.find('_') + 1;
    return begin == 0 ? "" : roleInfo.substr(begin, roleInfo.find('_', begin) - begin);
}

}

void NationalChatPanel::build()
{
    BaseSprite::build();
    if (!country().same(lastCountry))
        DataModel::nationalChatData = Value::list();
    lastCountry = country();
    putImage("nationalChat_bg", GroundPlace.x, GroundPlace.y);
    putImage("title_d", TitlePlace.x, TitlePlace.y);
    putImage("title_nationalChat", TitlePlace.x, TitlePlace.y);
    setBtn(ExitPlace.x, ExitPlace.y, "com_exit", [this] { dispose(); });
    const auto room = put(make<ChatRoom>(ChatRoom::Look{.speak = "btn_speak",
        .placeholder = "nationalChatDefault",
        .board = "national_inputBg",
        .ok = "btn_yes",
        .cancel = "btn_no",
        .speakPlace = {235, 915},
        .fieldTop = 900,
        .fontSize = 25,
        .maxChars = 30,
        .listTop = 110,
        .listHeight = 750,
        .pause = 10,
        .followsLines = true,
        .foldsField = true,
        .row = rowsOf<NationalChatView>()}));
    room->hear = [] { return DataModel::refreshNationalwarChatData(); };
    room->say = [](const std::string& text) { tell("world", RareHandler::checkInputText(text)); };
    room->greet = [] { tell("login", ""); };
    room->show(DataModel::nationalChatData);
    room->greet();
}

void NationalChatView::build()
{
    ChatView::build();
    const std::string speaker = "[" + serverOf(config["roleInfo"].text()) + "]" + config["name"].text() + ":";
    const auto line
        = make<ChatText>(speaker + config["data"].text(), LineSize, Black, LineWidth, WrappedHeight, "left");
    offsetY = line->offsetY();
    putLine(line, speaker, Others);
}
