#pragma once

#include "toolkit/BaseChooser.h"

class BaseQuadBatchChooser;

// A row of a batched list. It places its images, quads and QuadTexts like any other row, but stands on
// no stage: its list copies what it shows, and hands it its taps (onTouchEnd). What a row elsewhere has
// beyond that does nothing here: onTap, addListText and addShadowedText, buttons and frames.
// `dataIndex` is its place among all records.
class BaseQuadBatch : public BaseView {
public:
    using BaseView::BaseView;

    BaseQuadBatchChooser* parentView = nullptr; // the list

protected:
    friend BaseQuadBatchChooser;
    virtual void onTouchEnd(const Touch&) { } // a tap, never the end of a drag
};

// A list for many plain rows: all pictures of a page are one batch, and all texts another one above.
// Rows are kept until the next setData(), so what they have marked stays when pages turn. A row that
// changes its look shows it after the next refresh().
class BaseQuadBatchChooser : public BaseChooser {
public:
    using BaseChooser::BaseChooser;

    void setData(std::vector<Value> records) override;
    using BaseChooser::setData;
    void setPage(int page) override;
    void flush() override; // empties the list; it stays scrolled as it is

protected:
    void build() override;
    void setItem(int slot, const Value& config) override;

private:
    void route(const Touch& touch);

    Ref<QuadBatch> _pictures = make<QuadBatch>(), _texts = make<QuadBatch>();
    std::vector<Ref<BaseQuadBatch>> _rows; // by data index; none before its page was shown
};

// The same with several rows side by side.
class CustomizeQuadBatchChooser : public BaseQuadBatchChooser {
    using BaseQuadBatchChooser::BaseQuadBatchChooser;
};
