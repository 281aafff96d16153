#include "core/Hub.h"
#include "drive/Widgets.h"
#include "hub/GameMain.h"
#include "toolkit/BasePanel.h"
#include "toolkit/GameText.h"

namespace {

// Shows which news it has heard.
class NewsListener : public BasePanel {
public:
    void dataChanged(std::string_view what) override { _heard->setText(_heard->text() + std::string(what) + " "); }
    void showNotify() override
    {
        BasePanel::showNotify();
        hub().dataChanged("team");
    }

protected:
    void build() override
    {
        BasePanel::build();
        _heard = put(make<GameText>(500, 40, "", White, true, 24), -250, 300);
    }

private:
    Ref<GameText> _heard;
};

// News come while the old panel slides out, and again when the new one stands.
const WidgetScene panelSwitch("panel-switch", [](GameLayer& layer) {
    if (!hub().exists()) {
        layer.put(make<GameText>(560, 40, "Only a play that has entered can switch panels.", White, true, 24), 40, 460);
        return;
    }
    layer.removeFromParent();
    GameMain::instance()->addPanel(make<NewsListener>());
    hub().dataChanged("roleItemList");
});

} // namespace
