#include "toolkit/BaseQuadBatchChooser.h"

void BaseQuadBatchChooser::build()
{
    BaseChooser::build();
    addChild(_pictures);
    addChild(_texts);
    // A scroll container listens later, so at the end of a drag the rows are still locked.
    onTouch([this](const Touch& touch) { route(touch); });
}

void BaseQuadBatchChooser::setData(std::vector<Value> records)
{
    flush();
    BaseChooser::setData(std::move(records));
}

void BaseQuadBatchChooser::flush()
{
    _pictures->reset();
    _texts->reset();
    viewList.clear();
    for (const auto& row : std::exchange(_rows, {}))
        if (row)
            row->dispose();
    dataList.clear();
}

void BaseQuadBatchChooser::setPage(int page)
{
    curPageIndex = page;
    _pictures->reset();
    _texts->reset();
    viewList.clear();
    for (std::size_t gone = dataList.size(); gone < _rows.size(); ++gone)
        if (_rows[gone])
            _rows[gone]->dispose();
    _rows.resize(dataList.size());
    for (int slot = 0; slot < rowsOnPage(); ++slot)
        if (const Value record = recordAt(slot); record.truthy())
            setItem(slot, record);
    countPages();
}

void BaseQuadBatchChooser::setItem(int slot, const Value& config)
{
    const int index = curPageIndex * rowsOnPage() + slot;
    auto& row = _rows[index];
    if (row && !row->config.same(config)) { // records have come or gone before it
        row->dispose();
        row = nullptr;
    }
    if (!row) {
        row = static_cast<BaseQuadBatch*>(_baseView(index, config).get());
        row->parentView = this;
    }
    const Point place = placeOf(slot);
    row->moveTo(place.x, place.y);
    viewList.push_back(row);

    const auto pictures = make<QuadBatch>(), texts = make<QuadBatch>();
    for (int i = 0; i < row->childCount(); ++i) {
        const DisplayObject& child = *row->childAt(i);
        if (child.visible())
            (dynamic_cast<const QuadText*>(&child) ? texts : pictures)->add(child);
    }
    for (const auto& [part, layer] : {std::pair(pictures, _pictures), std::pair(texts, _texts)}) {
        part->moveTo(place.x, place.y);
        layer->add(*part);
    }
}

// The row under the finger, wherever the touch began.
void BaseQuadBatchChooser::route(const Touch& touch)
{
    if (!itemTouchable || !isTap(*this, touch))
        return;
    const Point finger = toLocal(touch.position);
    const auto isWithin = [](double at, double place, int pitch) {
        return pitch == 0 || (at >= place - pitch / 2.0 && at < place + pitch / 2.0);
    };
    for (const auto& view : viewList) {
        if (isWithin(finger.x, view->x(), itemWidth) && isWithin(finger.y, view->y(), itemHeight)) {
            const Ref<BaseView> row = view; // it may fill the list anew
            static_cast<BaseQuadBatch&>(*row).onTouchEnd(touch);
            return;
        }
    }
}
