#include "social/familyChatPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/SocketConnection.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

// From the panel's origin, in design units.
constexpr Point GroundPlace{0, 476}, ExitPlace{265, 158};

constexpr Colour Others = 0x00ffff;

// Lines wait while the player is elsewhere, but not for another guild.
Value keptFor(unsigned family)
{
    Value lines = Value::list();
    for (const Value& line : DataModel::familyChatData.items())
        if (line["family"].same(family))
            lines.push(line);
    return lines;
}

Value lineOf(unsigned family, const std::string& text)
{
    return Value::object({{"name", DataModel::userObject->name}, {"family", family}, {"text", text}});
}

}

void familyChatPanel::init()
{
    if (!DataModel::familyObject)
        return;
    const unsigned family = DataModel::familyObject->id;
    DataModel::familyChatData = keptFor(family);
    putImage("familyChat_bg", GroundPlace.x, GroundPlace.y);
    addHeader({.title = "title_clanChat", .frame = ""});
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addFamilyPanel"); });
    const auto room = put(make<ChatRoom>(ChatRoom::Look{.speak = "btn_family_speak",
        .placeholder = "familyChatDefault",
        .board = "family_inputBg",
        .ok = "btn_enter",
        .cancel = "bt_cancel",
        .speakPlace = {235, 766},
        .fieldTop = 730,
        .fontSize = 30,
        .maxChars = 40,
        .listTop = 200,
        .listHeight = 500,
        .pause = 5,
        .row = rowsOf<familyChatView>()}));
    room->hear = [] { return DataModel::refreshFamilyChatData(); };
    room->say = [family](const std::string& text) { socketConnection().writeObj(lineOf(family, text)); };
    room->show(DataModel::familyChatData);
}

void familyChatView::build()
{
    ChatView::build();
    const std::string speaker = config["name"].text() + ": ";
    putLine(
        make<QuadText>(speaker + config["text"].text(), LineSize, Black, LineWidth, LineSize, "left"), speaker, Others);
}
