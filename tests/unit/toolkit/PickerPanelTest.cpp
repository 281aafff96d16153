#include "toolkit/PickerPanel.h"

#include "engine/Clock.h"
#include "toolkit/GameAssetManager.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

namespace {

constexpr int PickStep = 16;

class PlainRow : public BaseView {
    using BaseView::BaseView;
};

class Things : public PickerPanel {
public:
    explicit Things(std::vector<Value> things)
        : PickerPanel({.rowsOnPage = 0, .guideStep = PickStep}), _things(std::move(things))
    {
    }

protected:
    std::vector<Value> records() override { return _things; }
    Ref<BaseView> row(int slot, const Value& thing) override { return make<PlainRow>(slot, thing); }

private:
    std::vector<Value> _things;
};

}

// All else is dark there: who has sold what he is to pick could go neither on nor back.
TEST(PickerPanel, LeadsTheGuideOnWhenThereIsNothingToPick)
{
    const GameAssetManager pictures(1);
    QuietStage stage;
    const QuietMainScreen screen;
    stage.isInGuide = true;
    stage.guideStep = PickStep;
    const std::pair<std::vector<Value>, const char*> cases[] = {{{1}, ""}, {{}, "mask 17; mask 18; "}};
    for (const auto& [things, masks] : cases) {
        const auto panel = make<Things>(things);
        panel->showNotify();
        advanceClock(0.1);
        stepTimers();
        EXPECT_EQ(screen.notes, masks) << things.size();
    }
}
