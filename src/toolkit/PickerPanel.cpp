#include "toolkit/PickerPanel.h"

#include "core/Hub.h"
#include "engine/Clock.h"
#include "toolkit/GameButton.h"

#include <algorithm>

namespace {

constexpr double BarsTop = 322; // the news line above the bottom bar, from the panel's origin

} // namespace

void PickerPanel::build()
{
    ListPanel::build();
    addHeader({.title = _look.title, .plate = _look.titleGround, .frame = "", .help = _look.help});
    _exit = PngBtn(_look.exitPlace.x, _look.exitPlace.y, _look.exit, [this] { leave(); });

    putPages([this](int slot, const Value& record) { return row(slot, record); },
        {.rowHeight = _look.rowHeight,
            .top = _look.top,
            .width = _look.width,
            .height = _look.rowsOnPage > 0 ? _look.height : BarsTop - _look.top,
            .rowsOnPage = _look.rowsOnPage,
            .isBatched = _look.isBatched});
    refresh();
}

// The step after it is about what he has picked.
void PickerPanel::showNotify()
{
    ListPanel::showNotify();
    if (_look.guideStep > 0 && records().empty())
        runLater(this, 0, [step = _look.guideStep] { hub().passGuideStep(step, step + 2); });
}

void PickerPanel::dataChanged(std::string_view what)
{
    if (std::ranges::count(_look.shows, what) > 0)
        refresh();
}

void PickerPanel::leave()
{
    hub().open(_look.leadsTo);
}

void PickerPanel::refresh()
{
    _list->setData(records());
}
