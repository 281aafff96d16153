#pragma once

#include "social/ChatRoom.h"
#include "social/FamilyScreen.h"

// Where the members of a guild talk.
class familyChatPanel : public FamilyScreen {
public:
    bool staysOpen() const override { return true; } // the player may be typing

protected:
    void init() override;
};

class familyChatView : public ChatView {
public:
    using ChatView::ChatView;

protected:
    void build() override;
};
