#pragma once

#include "social/ChatRoom.h"

// Where a country talks during its war, over the map.
class NationalChatPanel : public BaseSprite {
protected:
    void build() override;
};

class NationalChatView : public ChatView {
public:
    using ChatView::ChatView;

protected:
    void build() override;
};
