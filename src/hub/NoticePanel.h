#pragma once

#include "toolkit/BaseSprite.h"

class WebPage;

// A page of the web in a wooden frame, with a button below that closes it. The first one comes up
// at the start, before the player signs in; the settings show it again.
class NoticePanel : public BaseSprite {
public:
    using Action = std::function<void()>;

    // `then` runs after the page has been closed. Pages of another type than "notice" have no title.
    explicit NoticePanel(std::string url, Action then = {}, std::string type = "notice")
        : _url(std::move(url)), _then(std::move(then)), _type(std::move(type))
    {
    }

    void exit();

protected:
    void build() override;
    void disposing() override;

private:
    std::string _url;
    Action _then;
    std::string _type;
    Ref<WebPage> _page; // lies above everything, not within the panel
};
