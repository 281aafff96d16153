#include "core/Stage.h"
#include "drive/Widgets.h"
#include "toolkit/BaseSprite.h"

namespace {

// What the server tells everybody in the news line. One of the lines came empty, and the reply with these came after
// a newer one.
const WidgetScene broadcasts("broadcasts", [](GameLayer& layer) {
    layer.removeFromParent();
    stage().TV_list = Value::object({{"1", "Look! Wilhelmina has woken the Split Bell in the hills."}, {"2", ""}});
    stage().TV_index = 3;
});

} // namespace
