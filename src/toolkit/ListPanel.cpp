#include "toolkit/ListPanel.h"

#include "toolkit/BaseQuadBatchChooser.h"
#include "toolkit/LongChooser.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/WholeRows.h"

void ListPanel::putList(BaseChooser::Maker row, double rowHeight, double top, double width, double height)
{
    _list = make<BaseChooser>(std::move(row), 0, rowHeight);
    put(make<ScrollContainer>(_list, width, height), 0, top);
}

void ListPanel::putPages(BaseChooser::Maker row, const Pages& pages)
{
    if (pages.rowsOnPage == 0)
        _list = make<LongChooser>(std::move(row), 0, pages.rowHeight);
    else if (pages.isBatched)
        _list = make<BaseQuadBatchChooser>(std::move(row), 0, pages.rowHeight);
    else
        _list = make<BaseChooser>(std::move(row), 0, pages.rowHeight);
    _list->maxPageItem = pages.rowsOnPage;
    const double height = pages.rowsOnPage > 0 ? wholeRows(pages.height, pages.rowHeight) : pages.height;
    const auto window = put(make<ScrollTargetListContainer>(_list, pages.width, height), 0, pages.top);
    window->lockX = pages.rowsOnPage == 0;
    if (pages.rowsOnPage > 0)
        put(Ref<GamePageInfo>(&_list->setPageInfo()), 0, pages.top + pages.height + pages.footerGap);
}

void ListPanel::hideNotify()
{
    if (!_list) {
        BasePanel::hideNotify();
        return;
    }
    _list->once(DisplayEvent::Complete, [this] { BasePanel::hideNotify(); });
    _list->doRemove();
}

void ListPanel::showNotify()
{
    if (!_list) {
        BasePanel::showNotify();
        return;
    }
    _list->once(DisplayEvent::Complete, [this] { BasePanel::showNotify(); });
    _list->doInsert();
}
