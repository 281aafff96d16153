#include "toolkit/ListPanel.h"

#include "toolkit/ScrollContainer.h"

void ListPanel::putList(BaseChooser::Maker row, double rowHeight, double top, double width, double height)
{
    _list = make<BaseChooser>(std::move(row), 0, rowHeight);
    put(make<ScrollContainer>(_list, width, height), 0, top);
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
