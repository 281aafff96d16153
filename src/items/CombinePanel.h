#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/BaseQuadBatchChooser.h"

#include <string>

// The workshop, where the player makes charms. The server lays it out: a strip of what can be made, the cells
// for what the chosen thing takes, and the button.
class CombinePanel : public BasePanel {
public:
    CombinePanel() : BasePanel(0, 488) { }

    static inline std::string combineId; // what was tapped last, also before the panel came

protected:
    void build() override;

private:
    void do_init(const Value& layout);
    void choose(const Value& target);
    void ask();

    Ref<BaseQuadBatchChooser> itemChooser; // what it takes
};

// Something that can be made. A tap chooses it.
class CombineView : public BaseQuadBatch {
public:
    CombineView(int dataIndex, Value config, Action chosen)
        : BaseQuadBatch(dataIndex, std::move(config)), _chosen(std::move(chosen))
    {
    }

protected:
    void build() override;
    void onTouchEnd(const Touch&) override { _chosen(); }

private:
    Action _chosen;
};

// Something that it takes, with how many the player has.
class CombineItemView : public BaseQuadBatch {
public:
    using BaseQuadBatch::BaseQuadBatch;

protected:
    void build() override;
};
