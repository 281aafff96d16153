#include "core/Stage.h"
#include "drive/Widgets.h"
#include "hub/MsgBoxPanel.h"
#include "toolkit/BasePanel.h"

namespace {

constexpr const char* Question = "The bag is full. Make some room first.";

// The boxes that ask or tell the player something, each with its buttons, at half their size.
const WidgetScene boxes("boxes", [](GameLayer& layer) {
    auto family = make<NewMsgBoxPanel>(0, 850);
    layer.addChild(family);
    family->setScale(0.5);
    family->init(Question, FamilyBox::YesNo, {}, {});
    const Box types[] = {Box::YesNo, Box::Ok, Box::FullBag, Box::OkOrRecharge, Box::GoTo, Box::GoToOrClose};
    for (int i = 0; i < 6; ++i) {
        auto box = make<MsgBoxPanel>(i % 2 * 320 - 160, 140 + i / 2 * 200);
        layer.addChild(box);
        box->setScale(0.5);
        box->init(Question, types[i], {}, {});
    }
});

// A screen with a help icon, whose page is open.
class ScreenWithHelp : public BasePanel {
public:
    ScreenWithHelp() : BasePanel(0, 410) { }

protected:
    void build() override
    {
        BasePanel::build();
        helpMask("levelup");
        put(makeHelpPanel("levelup"), -320, 80);
    }
};
const WidgetScene help("help", [](GameLayer& layer) { layer.addChild(make<ScreenWithHelp>()); });

} // namespace
