#pragma once

#include "toolkit/BaseChooser.h"

class InputDialog;
class NativeText;

// A row of a chat: who speaks, in red when it is the player himself, and what he says.
class ChatView : public BaseView {
public:
    using BaseView::BaseView;

    double offsetY = 0; // what its text takes beyond one line, in design units

protected:
    static constexpr double LineWidth = 570, LineSize = 30;

    // `speaker` is how the line begins.
    void putLine(Ref<QuadText> line, const std::string& speaker, Colour ofOthers);
};

// The lines of a chat, each below the last one's text.
class ChatChooser : public BaseChooser {
public:
    static constexpr double LineHeight = 40;

    explicit ChatChooser(Maker row) : BaseChooser(std::move(row), 0, LineHeight) { }

    void resetAllTarget();
};

// What the chats of guild and country have in common: the lines, and a field at the foot of the screen, which
// rises to its top while the player types. After each line he has to wait a little. It listens to the chat
// server for as long as it lives.
//
//     _room = put(make<ChatRoom>(Look{...}));      // on a screen whose origin is the middle of the upper edge
//     _room->hear = [] { return DataModel::refreshFamilyChatData(); };
//     _room->say = [](const std::string& text) { socketConnection().writeObj(lineOf(text)); };
//     _room->show(DataModel::familyChatData);
class ChatRoom : public BaseSprite {
public:
    struct Look {
        std::string speak, placeholder, board, ok, cancel; // pictures
        Point speakPlace;
        double fieldTop, fontSize; // in design units
        int maxChars;
        double listTop, listHeight;
        double pause; // seconds until he may speak again
        bool followsLines = false; // scrolls to the newest one
        bool foldsField = false; // only one line of what he has typed fits at the foot
        BaseChooser::Maker row;
    };

    explicit ChatRoom(Look look) : _look(std::move(look)) { }

    std::function<Value()> hear; // takes what has arrived; answers all lines, or null when it was for others
    std::function<void(const std::string& text)> say;
    std::function<void()> greet; // tells the server who listens, where it wants to know; again on each new connection

    void show(const Value& lines);

protected:
    void build() override;
    void disposing() override;

private:
    void refreshData();
    void speak();
    void raise();
    void inputOk();
    void inputCancel();
    void showPlaceholder();

    const Look _look;
    Ref<ChatChooser> _lines;
    Ref<InputDialog> _fields;
    Ref<NativeText> _field;
    Ref<Image> _placeholder;
    Ref<BaseSprite> _board; // behind the field, while he types
    bool _canSpeak = true;
};
