#include "social/MailPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/display/Image.h"
#include "social/AutoMailPlugin.h"
#include "toolkit/GameButton.h"

namespace {

// From the panel's origin, in design units.
constexpr Point TakeAllPlace{95, -330};
constexpr double ArrowX = 195, ArrowY = 262;

// From the middle of a row.
constexpr Point GiftPlace{-225, 0};
constexpr Rectangle NameBox{-165, -42, 420, 40}, TitleBox{-165, 2, 420, 36};

} // namespace

MailPanel::MailPanel()
    : PickerPanel({.title = "title_mail",
        .titleGround = "title_d",
        .rowHeight = 138,
        .width = 620,
        .height = 540,
        .shows = {"mails"},
        .leadsTo = "addMainPanel"})
{
}

void MailPanel::build()
{
    PickerPanel::build();
    PngBtn(
        TakeAllPlace.x, TakeAllPlace.y, "btn_onekeygetmail", [] { AutoMailPlugin::getInstance().startAutoOpenMail(); });
    addArrows(ArrowX, ArrowY);
    _list->curPageIndex = page;
    _list->refresh();
}

void MailPanel::hideNotify()
{
    page = _list->curPageIndex;
    PickerPanel::hideNotify();
}

std::vector<Value> MailPanel::records()
{
    return DataModel::mails.items();
}

Ref<BaseView> MailPanel::row(int slot, const Value& mail)
{
    return make<MailView>(slot, mail);
}

void MailView::build()
{
    BaseView::build();
    putImage("arean_bg");
    setFrame("icon_giftbag", GiftPlace.x, GiftPlace.y, "1", false);
    addShadowedText(NameBox, config["name"].text(), 30);
    addShadowedText(TitleBox, config["title"].text(), 24);
    onTap(*this, [this] { hub().open("addCheckMailPanel", config); });
}
