#include "social/familyChatPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/SocketConnection.h"
#include "engine/display/Image.h"
#include "engine/text/Utf8.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

// From the panel's origin, in design units.
constexpr Point GroundPlace{0, 471}, TitlePlace{-180, 158}, ExitPlace{265, 158};

constexpr double LineWidth = 570, LineSize = 30;
constexpr Colour Own = 0xff0000, Others = 0x00ffff;

// Lines stay while the player is elsewhere, but not for another guild.
unsigned lastGuild = 0;

Value lineOf(const std::string& text)
{
    return Value::object(
        {{"name", DataModel::userObject->name}, {"family", DataModel::familyObject->id}, {"text", text}});
}

}

void familyChatPanel::init()
{
    if (!DataModel::familyObject)
        return;
    if (std::exchange(lastGuild, DataModel::familyObject->id) != lastGuild)
        DataModel::familyChatData = Value::list();
    putImage("familyChat_bg", GroundPlace.x, GroundPlace.y);
    putImage("title_d", TitlePlace.x, TitlePlace.y);
    putImage("title_clanChat", TitlePlace.x, TitlePlace.y);
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addFamilyPanel"); });
    const auto room = put(make<ChatRoom>(ChatRoom::Look{.speak = "btn_family_speak",
        .placeholder = "familyChatDefault",
        .board = "family_inputBg",
        .ok = "btn_enter",
        .cancel = "bt_cancel",
        .speakPlace = {235, 752},
        .fieldTop = 730,
        .fontSize = 30,
        .maxChars = 40,
        .listTop = 200,
        .listHeight = 500,
        .pause = 5,
        .row = rowsOf<familyChatView>()}));
    room->hear = [] { return DataModel::refreshFamilyChatData(); };
    room->say = [](const std::string& text) { socketConnection().writeObj(lineOf(text)); };
    room->show(DataModel::familyChatData);
    socketConnection().hasNewMsg = false;
}

void familyChatView::build()
{
    ChatView::build();
    const std::string name = config["name"].text(), begin = name + ": ";
    const auto line = put(make<QuadText>(begin + config["text"].text(), LineSize, Black, LineWidth, LineSize, "left"),
        -LineWidth / 2, -LineSize / 2);
    line->setTextColor(
        0, static_cast<int>(characters(begin).size()) - 2, name == DataModel::userObject->name ? Own : Others);
}
