#include "toolkit/PickerPanel.h"

#include "toolkit/GameButton.h"

void PickerPanel::build()
{
    _titleBackGround = _look.titleGround;
    _background = "";
    _title = _look.title;
    ListPanel::build();
    _exit = PngBtn(_look.exitPlace.x, _look.exitPlace.y, _look.exit, [this] { leave(); });

    putPages([this](int slot, const Value& record) { return row(slot, record); },
        {.rowHeight = _look.rowHeight,
            .top = _look.top,
            .width = _look.width,
            .height = _look.height,
            .rowsOnPage = _look.rowsOnPage,
            .isBatched = _look.isBatched});
    refresh();
}

void PickerPanel::refresh()
{
    _list->setData(records());
}
