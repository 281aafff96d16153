#include "hub/NoticePanel.h"

#include "core/DesignStage.h"
#include "engine/platform/NativeText.h"
#include "engine/platform/WebPage.h"

namespace {

// Design units from the upper left corner of the design area.
constexpr Rectangle PagePlace{40, 140, 560, 625};

// The same from the middle of the screen, where the panel stands.
constexpr double TitleTop = 80 - 480, ButtonTop = 815 - 480;

} // namespace

void NoticePanel::build()
{
    BaseSprite::build();
    relocate(*this, 0, 0, true, true);
    putImage("noticeBoard");
    if (_type == "notice")
        putImage("notice_title", 0, TitleTop);
    setPngBtn(0, ButtonTop, "btn_close_a", [this] { exit(); });

    const double scale = design().scale;
    _page = make<WebPage>(PagePlace.width * scale, PagePlace.height * scale, scale);
    _page->moveTo(PagePlace.x * scale + design().deltaWidth(), PagePlace.y * scale + design().deltaHeight());
    NativeText::layer().addChild(_page);
    _page->load(_url);
}

void NoticePanel::exit()
{
    const Action then = std::move(_then);
    dispose();
    if (then)
        then();
}

void NoticePanel::disposing()
{
    if (_page)
        _page->dispose();
    BaseSprite::disposing();
}
