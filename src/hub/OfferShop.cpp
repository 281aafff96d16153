#include "hub/OfferShop.h"

#include "core/BagUtil.h"
#include "core/BaseController.h"
#include "core/GameEvent.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/WholeRows.h"

#include <algorithm>

namespace {

// From the middle of a row, in design units. A text hangs from its place.
constexpr Point FramePlace{-232, 0}, NamePlace{-170, -37}, IconPlace{-154, 22}, PricePlace{-132, 5};
constexpr Point LeftPlace{40, 22}, NumberPlace{76, 5};
constexpr Point ButtonPlace{218, 0};
constexpr double FrameScale = 0.86, IconHeight = 34;
constexpr double LineHeight = 34, FontSize = 26;

constexpr double ListWidth = 640;
constexpr Point DialogPlace{320, 425}; // from the corner of the design area

} // namespace

// --- A row

void OfferView::build()
{
    BaseView::build();
    putImage(_shop.look.ground);
    addFrame();
    addShadowedText(300, LineHeight, NamePlace.x, NamePlace.y, offer.name, FontSize);
    addPrice();
    if (offer.left >= 0 && !_shop.look.left.empty())
        addNumberLeft();
    if (!offer.button.empty())
        addButton();
}

void OfferView::addFrame()
{
    const auto frame = offer.picture.empty()
        ? put(frameOf(offer.goods), FramePlace.x, FramePlace.y)
        : setFrame(offer.picture, FramePlace.x, FramePlace.y, offer.rarity, !offer.goods.isNull(), offer.goods.text());
    frame->setScale(FrameScale);
}

void OfferView::addPrice()
{
    if (!offer.icon.empty()) {
        const auto icon = putImage(offer.icon, IconPlace.x, IconPlace.y);
        icon->setScale(std::min(1.0, IconHeight * design().scale / icon->height())); // it may be a whole item
    }
    const double x = offer.icon.empty() ? NamePlace.x : PricePlace.x;
    const double end = offer.left >= 0 ? LeftPlace.x - 20 : ButtonPlace.x - 70;
    addShadowedText(end - x, LineHeight, x, PricePlace.y, offer.price, FontSize);
}

void OfferView::addNumberLeft()
{
    putImage(_shop.look.left, LeftPlace.x, LeftPlace.y);
    addShadowedText(60, LineHeight, NumberPlace.x, NumberPlace.y, std::to_string(offer.left), FontSize);
}

void OfferView::addButton()
{
    const auto button = putImage(offer.button, ButtonPlace.x, ButtonPlace.y);
    onTap(*button, [this] { _shop.tapped(offer); });
    if (offer.left == 0 && !_shop.look.soldOut.empty())
        putImage(_shop.look.soldOut, ButtonPlace.x, ButtonPlace.y)->setTouchable(false);
}

// --- The list

OfferShop::OfferShop(Look look, RowMaker row) : look(std::move(look)), _row(std::move(row)) { }

// The list gets the places of the offers, counted from 1, since a record of 0 would have no row.
void OfferShop::build()
{
    BaseSprite::build();
    list = make<BaseChooser>(
        [this](int slot, const Value& place) -> Ref<BaseView> { return _row(*this, slot, _offers[place.toInt() - 1]); },
        0, look.pitch);
    list->maxPageItem = look.rowsOnPage;
    const double height = wholeRows(look.height, look.pitch);
    if (look.rowsOnPage == 0) {
        put(make<ScrollContainer>(list, ListWidth, height))->path = ScrollContainer::SCROLL_Y;
        return;
    }
    const auto window = put(make<ScrollTargetListContainer>(list, ListWidth, height));
    window->lockY = look.rowsOnPage * look.pitch <= look.height + look.pitch / 2;
    list->setPageInfo();
    put(list->pageInfoSprite, look.footer.x, look.height + look.footer.y);
}

void OfferShop::disposing()
{
    closeDialog();
    BaseSprite::disposing();
}

void OfferShop::refresh()
{
    _offers = offers();
    const int count = static_cast<int>(_offers.size());
    std::vector<Value> places;
    for (int place = 1; place <= count; ++place)
        places.push_back(place);
    if (look.rowsOnPage > 0)
        list->curPageIndex = std::clamp(list->curPageIndex, 0, std::max(0, (count - 1) / look.rowsOnPage));
    list->setData(std::move(places));
}

void OfferShop::tapped(Offer offer)
{
    if (refuse && refuse(offer))
        return;
    const std::string text = question ? question(offer) : "";
    if (text.empty())
        ask(offer);
    else
        stage().addMsgboxPanel(text, Box::YesNo, whileAlive(this, [this, offer] { ask(offer); }));
}

void OfferShop::ask(const Offer& offer)
{
    const auto dialog = askCount ? askCount(offer) : nullptr;
    if (!dialog) {
        order(offer, 1);
        return;
    }
    closeDialog();
    _dialog = dialog;
    dialog->ordered = [this, offer](int count) { order(offer, count); };
    // It covers the whole panel, so it lies on top of it.
    Container& panel = *parent();
    const DesignStage& area = design();
    const Point place = panel.toLocal(
        {area.deltaWidth() + DialogPlace.x * area.scale, area.deltaHeight() + DialogPlace.y * area.scale});
    dialog->moveTo(place.x, place.y);
    panel.addChild(dialog);
}

void OfferShop::order(const Offer& offer, int count)
{
    const Ref<OfferShop> alive(this);
    if (closesFirst)
        closeDialog();
    if (const auto controller = buy(offer, count)) {
        controller->once(GameEvent::Complete, whileAlive(this, [this] {
            closeDialog();
            refresh();
        }));
        controller->once(GameEvent::ConnectionError, whileAlive(this, [this] { closeDialog(); })); // it may be done
    }
}

void OfferShop::closeDialog()
{
    if (const auto dialog = std::exchange(_dialog, nullptr))
        dialog->dispose();
}

std::vector<Offer> OfferShop::offersOf(std::vector<Value> rows, const std::string& icon)
{
    sortRows(rows, {{"sequence", SortBy::NumberDown}});
    std::vector<Offer> offers;
    for (const Value& row : rows)
        offers.push_back({.row = row,
            .goods = row["toId"],
            .name = BagUtil::awardName(row["toId"]),
            .price = row["cost"].text(),
            .icon = icon});
    return offers;
}

bool OfferShop::isOnSale(const Value& row)
{
    const double now = serverTime(), over = row["overTime"].toNumber();
    return row["startTime"].toNumber() <= now && (now <= over || over == -1);
}
