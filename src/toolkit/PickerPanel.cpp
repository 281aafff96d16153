#include "toolkit/PickerPanel.h"

#include "toolkit/BaseQuadBatchChooser.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

namespace {

// From the panel's origin, in design units.
constexpr double FooterGap = 22; // below the window

} // namespace

void PickerPanel::build()
{
    _titleBackGround = _look.titleGround;
    _background = "";
    _title = _look.title;
    ListPanel::build();
    _exit = PngBtn(_look.exitPlace.x, _look.exitPlace.y, _look.exit, [this] { leave(); });

    const auto rows = [this](int slot, const Value& record) { return row(slot, record); };
    if (_look.isBatched)
        _list = make<BaseQuadBatchChooser>(rows, 0, _look.rowHeight);
    else
        _list = make<BaseChooser>(rows, 0, _look.rowHeight);
    _list->maxPageItem = _look.rowsOnPage;
    const auto window = put(make<ScrollTargetListContainer>(_list, _look.width, _look.height), 0, _look.top);
    window->lockX = _look.rowsOnPage == 0;
    if (_look.rowsOnPage > 0)
        put(Ref<GamePageInfo>(&_list->setPageInfo()), 0, _look.top + _look.height + FooterGap);
    refresh();
}

void PickerPanel::refresh()
{
    _list->setData(records());
}
