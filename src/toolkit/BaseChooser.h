#pragma once

#include "toolkit/BaseView.h"

#include <functional>
#include <vector>

class GameText;
class ScrollContainer;

// Below a list: which page it shows, and how many records there are.
class GamePageInfo : public BaseSprite {
public:
    GamePageInfo(std::string footer, Point pagePlace, Point itemsPlace, double size = 28);

    void setPageText(const std::string& text);
    void setItemsText(const std::string& text);

protected:
    void build() override;

private:
    void replace(Ref<GameText>& shown, const std::string& text, Point place);

    std::string _footer;
    Point _pagePlace, _itemsPlace;
    double _size;
    Ref<GameText> _page, _items;
};

// A list. It makes a row for each record of the current page, one below or beside the other, and
// draws their texts above all rows. Pages wrap at both ends. A scroll container moves it.
//
// The middle of a row lies half a pitch below the top of the list, and on its vertical axis; several
// rows side by side lie evenly to both sides of it. The rows of a horizontal list begin at its middle.
class BaseChooser : public BaseSprite {
public:
    using Maker = std::function<Ref<BaseView>(int slot, const Value& config)>;

    // The pitch of the rows is in design units; one of the two is 0 in a list with one direction.
    // Several rows may stand side by side.
    BaseChooser(Maker baseView, double itemWidth, double itemHeight, int rowsInLine = 1);

    std::vector<Value> dataList;
    std::vector<Ref<BaseView>> viewList; // the rows of the current page
    int itemWidth, itemHeight; // pixels
    int maxPageItem = 0; // rows on a page; 0: one page with every record
    int curPageIndex = 0;
    int totalPageNum = 0;
    int scrollShowNum = 0; // lines that its window shows
    bool itemTouchable = true; // false while a finger drags the list
    std::vector<std::string> styleArray = {"black", "normal"}; // of the rows' texts, lowest first
    Ref<GamePageInfo> pageInfoSprite;
    Weak<ScrollContainer> window; // that moves it; set by the window itself

    // Whether a finger drags a list that holds this part. What it does then is no tap on the part.
    static bool isDragged(const DisplayObject& part);

    // Also shrinks: a page beyond the last one becomes the last one, and what was scrolled out of reach
    // comes back.
    virtual void setData(std::vector<Value> records);
    void setData(const Value& records) { setData(records.items()); }
    // Fills the list and scrolls to its end; `count` of records, or all.
    void autoLastSetData(std::vector<Value> records, int count = 0);
    virtual void setPage(int page);
    void refresh(); // after records have changed
    virtual void flush(); // an empty list, scrolled to its top

    void onPgUp();
    void onPgDown();
    GamePageInfo& setPageInfo(const std::string& footer = "page_footer", Point pagePlace = {-110, -15},
        Point itemsPlace = {60, -15}, double size = 20);

    // Opens a gap of this size behind a row, for details; without a size it closes.
    void setTarget(const BaseView* row, double width = 0, double height = 0);
    // A transparent ground, so that a drag may begin anywhere in the list.
    void addbottomLayer(bool isHorizontal = false);

    // The first rows slide out or in; "complete" follows in every case, once. With nothing to move it
    // comes within the call.
    void doRemove();
    void doInsert();

    // The corner of the scroll window, as seen from the list.
    Point getScrollPivotToList() const;

    bool hearsTouches() const override;

protected:
    void build() override;
    void touched(const Touch& touch) override; // the window hears it last
    virtual void setItem(int slot, const Value& config);
    virtual Point placeOf(int slot) const; // of a row's middle, in pixels

    int rowsOnPage() const;
    virtual int rowsToMake() const { return rowsOnPage(); } // of the current page, from its top
    void makeRows(); // those that are still missing
    Value recordAt(int slot) const; // of the current page; null: none
    void countPages();
    void addTexts(int firstRow); // of this row and those after it
    void placeTexts();

    Maker _baseView;
    int _rowsInLine;

private:
    void slide(bool out);

    std::vector<Ref<DisplayObject>> _texts; // of the current page
    Ref<DisplayObject> _bottomLayer;
};

// A grid: a list with several cells side by side. With a table of places the cells stand anywhere,
// such as in a ring:
//
//     _ring = make<CustomizeChooser>(rowsOf<MemberView>(), 130, 120, 2);
//     _ring->places = {{-85, -130}, {85, -130}, {-140, 0}, {140, 0}, {-85, 135}, {85, 135}};
//     put(_ring, 0, 0)->setData(members);
class CustomizeChooser : public BaseChooser {
public:
    using BaseChooser::BaseChooser;

    // Of the cells' middles, as seen from the list, in design units. Further cells stand in the grid.
    std::vector<Point> places;

    // The cells fly to their common middle and melt into one, behind the clip "O" of the set "resolve".
    // Then the grid is empty, and `then` runs, where the screen tells what has come of them.
    void melt(std::function<void()> then);

protected:
    Point placeOf(int slot) const override;
};

// Makes rows of a class: BaseChooser(rowsOf<AccountZoneView>(), 0, 45).
template <class View>
BaseChooser::Maker rowsOf()
{
    return [](int slot, const Value& config) -> Ref<BaseView> { return make<View>(slot, config); };
}
