#include "social/ChatRoom.h"

#include "core/DataModel.h"
#include "core/SocketConnection.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/Clock.h"
#include "engine/display/Image.h"
#include "engine/text/Utf8.h"
#include "hub/InputDialog.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TouchArea.h"

#include <utility>

namespace {

constexpr int OneMoment = 19112; // text

// In design units; the screen is 640 wide, and the room's origin lies on its axis.
constexpr double ScreenMiddle = 320, ListWidth = 600;
constexpr double LoweredX = 35, LoweredWidth = 0.68, RaisedX = 32, RaisedWidth = 0.9, RaisedTop = 65;
constexpr double ButtonX = 125, ButtonsToFoot = 46; // of the board
constexpr int FieldLines = 2;

constexpr double TimeBetweenLooks = 5000; // milliseconds; at the connection

constexpr Colour Own = 0xff0000;

}

void ChatView::putLine(Ref<QuadText> line, const std::string& speaker, Colour ofOthers)
{
    const bool isOwn = config["name"].text() == DataModel::userObject->name;
    line->setTextColor(0, static_cast<int>(characters(speaker).size()) - 1, isOwn ? Own : ofOthers);
    put(line, -LineWidth / 2, -LineSize / 2);
    // Texts take no touches, and a finger must be able to drag the list.
    put(touchArea(LineWidth, ChatChooser::LineHeight + offsetY), -LineWidth / 2, -ChatChooser::LineHeight / 2);
}

void ChatChooser::resetAllTarget()
{
    const double scale = design().scale;
    for (std::size_t i = 1; i < viewList.size(); ++i) {
        const auto& above = static_cast<const ChatView&>(*viewList[i - 1]);
        viewList[i]->moveTo(0, above.y() + itemHeight + above.offsetY * scale);
    }
    placeTexts();
}

void ChatRoom::build()
{
    BaseSprite::build();
    _lines = make<ChatChooser>(_look.row);
    put(make<ScrollContainer>(_lines, ListWidth, _look.listHeight), 0, _look.listTop)->path = ScrollContainer::SCROLL_Y;
    setBtn(_look.speakPlace.x, _look.speakPlace.y, _look.speak, [this] { speak(); });
    _board = put(make<BaseSprite>());
    _fields = put(make<InputDialog>());
    _field = _fields->addField({.x = LoweredX,
        .y = _look.fieldTop,
        .width = LoweredWidth,
        .maxChars = _look.maxChars,
        .fontSize = _look.fontSize,
        .lines = FieldLines});
    _field->on("focusIn", [this] { raise(); });
    _placeholder = GameAssetManager::getIMG(_look.placeholder, false, false);
    _placeholder->setTouchable(false);
    put(_placeholder, LoweredX - ScreenMiddle, _look.fieldTop);
    socketConnection().setCallBack(whileAlive(this, [this] { refreshData(); }));
    // The server may hang up on who only listens, and phones change their network. The new connection may be there
    // already: a line of his own opens one, too.
    socketConnection().reconnected();
    startTimer(this, TimeBetweenLooks, [this, greeted = socketConnection().connections()]() mutable {
        socketConnection().reconnected();
        const int current = socketConnection().connections();
        if (std::exchange(greeted, current) != current && greet)
            greet();
    });
}

void ChatRoom::disposing()
{
    socketConnection().leave();
    BaseSprite::disposing();
}

void ChatRoom::refreshData()
{
    if (const Value lines = hear(); !lines.isNull())
        show(lines);
}

void ChatRoom::show(const Value& lines)
{
    _lines->setData(lines);
    _lines->resetAllTarget();
    if (_look.followsLines)
        _lines->window->moveToBottom();
    socketConnection().hasNewMsg = false;
}

void ChatRoom::speak()
{
    if (!_canSpeak) {
        stage().addMsgBoxWarnPanel(getText(OneMoment), Toast::Fading);
        return;
    }
    say(_field->text());
    _canSpeak = false;
    runLater(this, 1000 * _look.pause, [this] { _canSpeak = true; });
    _field->setText("");
    showPlaceholder();
}

void ChatRoom::raise()
{
    if (!_board->childCount()) {
        const auto ground = _board->putImage(_look.board);
        const double height = ground->height() / design().scale;
        ground->setY(half(ground->height()));
        _board->setBtn(-ButtonX, height - ButtonsToFoot, _look.ok, [this] { inputOk(); });
        _board->setBtn(ButtonX, height - ButtonsToFoot, _look.cancel, [this] { inputCancel(); });
    }
    _field->moveTo(
        design().deltaWidth() + RaisedX * design().scale, design().deltaHeight() + RaisedTop * design().scale);
    _field->setFieldWidth(RaisedWidth * design().correctWidth);
    _field->setLines(FieldLines);
    showPlaceholder();
}

void ChatRoom::inputCancel()
{
    _field->setText("");
    inputOk();
}

// What he has typed waits in the field at the foot.
void ChatRoom::inputOk()
{
    if (_look.foldsField && !_field->text().empty())
        _field->setLines(1);
    _field->dropFocus();
    _board->disposeChildren();
    _field->moveTo(
        design().deltaWidth() + LoweredX * design().scale, design().deltaHeight() + _look.fieldTop * design().scale);
    _field->setFieldWidth(LoweredWidth * design().correctWidth);
    showPlaceholder();
}

// Over the empty field, unless he is typing.
void ChatRoom::showPlaceholder()
{
    _placeholder->setVisible(_field->text().empty() && !_board->childCount());
}
