#include "core/Stage.h"
#include "drive/Widgets.h"
#include "hub/BaseInputPanel.h"

namespace {

class LampShop : public BaseInputPanel {
public:
    LampShop() : BaseInputPanel(Value::object({{"name", "Lamp Oil"}})) { }

protected:
    void order(int count) override
    {
        exit();
        stage().addMsgBoxWarnPanel("You ordered " + std::to_string(count) + ".", Toast::Fading);
    }
};

// The dialog in which shops ask for a number.
const WidgetScene quantity("quantity", [](GameLayer& layer) { layer.put(make<LampShop>(), 320, 425); });

} // namespace
