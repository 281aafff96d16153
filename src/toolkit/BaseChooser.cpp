#include "toolkit/BaseChooser.h"

#include "core/BattleSpeed.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/GameText.h"
#include "toolkit/PlayOnce.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace {

constexpr int MostSlidingRows = 6;
constexpr double SlideTime = 0.2; // seconds, shortened in battles
constexpr double SlideOutTo = 640; // pixels
constexpr double SlideInFrom = 180;

constexpr double MeltTime = 0.5, InkRate = 18, InkScale = 2;

int pixels(double designUnits)
{
    return static_cast<int>(designUnits * design().scale);
}

} // namespace

GamePageInfo::GamePageInfo(std::string footer, Point pagePlace, Point itemsPlace, double size)
    : _footer(std::move(footer)), _pagePlace(pagePlace), _itemsPlace(itemsPlace), _size(size)
{
}

void GamePageInfo::build()
{
    BaseSprite::build();
    putImage(_footer);
}

void GamePageInfo::replace(Ref<GameText>& shown, const std::string& text, Point place)
{
    if (shown)
        shown->dispose();
    shown = put(make<GameText>(100, 30, text, White, false, _size), place.x, place.y);
}

void GamePageInfo::setPageText(const std::string& text)
{
    replace(_page, text, _pagePlace);
}

void GamePageInfo::setItemsText(const std::string& text)
{
    replace(_items, text, _itemsPlace);
}

BaseChooser::BaseChooser(Maker baseView, double itemWidth, double itemHeight, int rowsInLine)
    : itemWidth(pixels(itemWidth)), itemHeight(pixels(itemHeight)), _baseView(std::move(baseView)),
      _rowsInLine(std::max(1, rowsInLine))
{
}

void BaseChooser::build()
{
    BaseSprite::build();
    // Rows move by tweens and by their screens; their texts go along.
    on(DisplayEvent::EnterFrame, [this] { placeTexts(); });
}

bool BaseChooser::hearsTouches() const
{
    return BaseSprite::hearsTouches() || window;
}

void BaseChooser::touched(const Touch& touch)
{
    BaseSprite::touched(touch);
    if (window)
        window->hear(touch);
}

bool BaseChooser::isDragged(const DisplayObject& part)
{
    for (const Container* outer = part.parent(); outer; outer = outer->parent())
        if (const auto* list = dynamic_cast<const BaseChooser*>(outer); list && !list->itemTouchable)
            return true;
    return false;
}

void BaseChooser::setData(std::vector<Value> records)
{
    dataList = std::move(records);
    refresh();
    if (pageInfoSprite)
        pageInfoSprite->setItemsText(std::to_string(dataList.size()));
}

void BaseChooser::refresh()
{
    const int rows = std::max(1, rowsOnPage());
    const int lastPage = std::max(0, (static_cast<int>(dataList.size()) - 1) / rows);
    setPage(std::clamp(curPageIndex, 0, lastPage));
    if (window)
        window->keepInReach();
}

void BaseChooser::autoLastSetData(std::vector<Value> records, int count)
{
    setData(std::move(records));
    const int shown = count > 0 ? count : static_cast<int>(dataList.size());
    const int lines = (shown + _rowsInLine - 1) / _rowsInLine;
    setY(-itemHeight * std::max(0, lines - scrollShowNum));
}

int BaseChooser::rowsOnPage() const
{
    return maxPageItem > 0 ? maxPageItem : static_cast<int>(dataList.size());
}

Value BaseChooser::recordAt(int slot) const
{
    const int index = curPageIndex * rowsOnPage() + slot;
    return index >= 0 && index < static_cast<int>(dataList.size()) ? dataList[index] : Value();
}

void BaseChooser::countPages()
{
    const int rows = rowsOnPage();
    totalPageNum = rows > 0 ? (static_cast<int>(dataList.size()) + rows - 1) / rows : 0;
    if (pageInfoSprite)
        pageInfoSprite->setPageText(
            std::to_string(totalPageNum > 0 ? curPageIndex + 1 : curPageIndex) + '/' + std::to_string(totalPageNum));
}

void BaseChooser::setPage(int page)
{
    curPageIndex = page;
    for (const auto& text : std::exchange(_texts, {}))
        text->dispose();
    for (const auto& row : std::exchange(viewList, {}))
        row->dispose();
    makeRows();
    countPages();
}

void BaseChooser::makeRows()
{
    const int made = static_cast<int>(viewList.size());
    for (int slot = made; slot < rowsToMake(); ++slot)
        if (const Value record = recordAt(slot); record.truthy())
            setItem(slot, record);
    addTexts(made);
}

void BaseChooser::setItem(int slot, const Value& config)
{
    const auto row = _baseView(slot, config);
    const Point place = placeOf(slot);
    row->moveTo(place.x, place.y);
    addChildAt(row, childCount() - static_cast<int>(_texts.size())); // below all texts
    viewList.push_back(row);
}

Point BaseChooser::placeOf(int slot) const
{
    const double column = _rowsInLine == 1 ? slot : slot % _rowsInLine - (_rowsInLine - 1) / 2.0;
    return {std::trunc(column * itemWidth), double(slot / _rowsInLine) * itemHeight + half(itemHeight)};
}

void BaseChooser::addTexts(int firstRow)
{
    for (const std::string& style : styleArray)
        for (const auto& row : viewList | std::views::drop(firstRow))
            for (const auto& [text, textStyle] : row->textPool)
                if (textStyle == style) {
                    addChild(text.TextSprite);
                    _texts.push_back(text.TextSprite);
                }
    placeTexts();
}

void BaseChooser::placeTexts()
{
    for (const auto& row : viewList)
        for (const auto& [text, style] : row->textPool)
            text.TextSprite->moveTo(row->x() + text.removeX, row->y() + text.removeY);
}

void BaseChooser::flush()
{
    _texts.clear();
    viewList.clear();
    dataList.clear();
    _bottomLayer = nullptr;
    disposeChildren();
    if (window && itemHeight > 0)
        setY(0);
}

void BaseChooser::onPgUp()
{
    setPage(curPageIndex > 0 ? curPageIndex - 1 : totalPageNum - 1);
}

void BaseChooser::onPgDown()
{
    setPage(curPageIndex + 1 < totalPageNum ? curPageIndex + 1 : 0);
}

GamePageInfo& BaseChooser::setPageInfo(const std::string& footer, Point pagePlace, Point itemsPlace, double size)
{
    pageInfoSprite = make<GamePageInfo>(footer, pagePlace, itemsPlace, size);
    return *pageInfoSprite;
}

void BaseChooser::setTarget(const BaseView* row, double width, double height)
{
    const double gapX = std::max(0.0, width * design().scale - itemWidth);
    const double gapY = std::max(0.0, height * design().scale - itemHeight);
    bool isBehind = false;
    for (int i = 0; i < static_cast<int>(viewList.size()); ++i) {
        const Point place = placeOf(i);
        viewList[i]->moveTo(place.x + (isBehind ? gapX : 0), place.y + (isBehind ? gapY : 0));
        isBehind |= viewList[i] == row;
    }
    placeTexts();
    if (parent())
        parent()->addChild(Ref<DisplayObject>(this));
}

void BaseChooser::addbottomLayer(bool isHorizontal)
{
    if (_bottomLayer)
        _bottomLayer->dispose();
    _bottomLayer = nullptr;
    if (viewList.empty())
        return;
    const BaseView& first = *viewList.front();
    const double width = _rowsInLine > 1 ? itemWidth * _rowsInLine : first.width();
    const int lines = (maxPageItem + _rowsInLine - 1) / _rowsInLine;
    auto ground
        = isHorizontal ? make<Quad>(itemWidth * maxPageItem, first.height()) : make<Quad>(width, itemHeight * lines);
    ground->moveTo(isHorizontal ? -half(itemWidth) : -half(width), isHorizontal ? -half(first.height()) : 0);
    ground->setAlpha(0);
    _bottomLayer = ground;
    addChildAt(ground, 0);
}

void BaseChooser::doRemove()
{
    slide(true);
}

void BaseChooser::doInsert()
{
    slide(false);
}

// The list counts the time itself: a reply may rebuild the rows meanwhile, and with them go the
// tweens whose end one would wait for.
void BaseChooser::slide(bool out)
{
    const int moving = std::min(MostSlidingRows, static_cast<int>(viewList.size()));
    if (moving == 0) {
        send(DisplayEvent::Complete);
        return;
    }
    for (int i = 0; i < moving; ++i) {
        BaseView& row = *viewList[i];
        const double home = row.x();
        if (!out)
            row.setX(SlideInFrom);
        GameJuggler::move(
            &row, SlideTime, out ? SlideOutTo : home, row.y(), out ? 0.1 : 1, {}, out ? "easeIn" : "easeOut");
    }
    scheduler().callLater(this, SlideTime * battleSpeed().speed, [this] { send(DisplayEvent::Complete); });
}

Point BaseChooser::getScrollPivotToList() const
{
    if (!parent() || !parent()->clip())
        return {};
    return {parent()->clip()->x - x(), parent()->clip()->y - y()};
}

Point CustomizeChooser::placeOf(int slot) const
{
    if (slot >= static_cast<int>(places.size()))
        return BaseChooser::placeOf(slot);
    return {places[slot].x * design().scale, places[slot].y * design().scale};
}

void CustomizeChooser::melt(std::function<void()> then)
{
    Point middle;
    for (const auto& cell : viewList) {
        middle.x += cell->x() / viewList.size();
        middle.y += cell->y() / viewList.size();
    }
    for (const auto& cell : viewList)
        GameJuggler::move(cell.get(), MeltTime, middle.x, middle.y);
    const auto end = whileAlive(this, [this, then = std::move(then)] {
        flush();
        then();
    });
    playOnce(*parent(), "O", InkRate, {x() + middle.x, y() + middle.y}, end, InkScale);
}
