#include "hub/Backdrop.h"

#include "engine/Worker.h"
#include "engine/display/Screen.h"
#include "toolkit/BasePanel.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

namespace {

// Built in two parts: the goods when their pictures have come, the hall when it shows.
class Market : public BasePanel {
public:
    std::string seen;

    void dataChanged(std::string_view what) override { seen.append(what) += "; "; }

protected:
    void build() override
    {
        BasePanel::build();
        _ground = make<Backdrop>(*this, Backdrop::Style{.shown = [this] { seen += "hall; "; }});
        showWith({}, [this] { seen += "goods; "; });
    }

private:
    Ref<Backdrop> _ground;
};

// During a battle no panel is on the stage: there a ground waits longer than the pictures.
TEST(BackdropTest, LetsNewsWaitUntilTheWholePanelIsBuilt)
{
    QuietStage stage;
    GameAssetManager manager{1};
    const Ref<Screen> screen = make<Screen>(640, 960);
    const auto market = make<Market>();
    for (const char* what : {"roleItemList", "team", "roleItemList"})
        market->hearNews(what);
    EXPECT_EQ(market->seen, "");
    while (workerIsBusy())
        stepWorker();
    market->hearNews("team");
    EXPECT_EQ(market->seen, "goods; ");
    screen->addChild(market);
    market->hearNews("team");
    EXPECT_EQ(market->seen, "goods; hall; roleItemList; team; team; ");
}

} // namespace
