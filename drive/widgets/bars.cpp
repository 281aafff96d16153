#include "drive/Widgets.h"
#include "toolkit/CoverFlowScroll.h"
#include "toolkit/GameProgressBar.h"

namespace {

// Bars that are empty, two fifths full and full; one is tinted.
const WidgetScene bars("bars", [](GameLayer& layer) {
    const double values[] = {0, 0.4, 1};
    for (int i = 0; i < 3; ++i) {
        layer.put(make<GameProgressBar>("exp_bar", "exp_bar_frame"), 60, 60 + 60 * i)->change(values[i]);
        layer.put(make<GameProgressBar>("token_bar", "token_bar_frame"), 360, 60 + 60 * i)->change(values[i]);
        layer.put(make<MovieClipProgressBar>("file_blood", "file_border_new"), 60, 300 + 100 * i)->change(values[i]);
    }
    auto gain = layer.put(make<GameProgressBar>("exp_bar", "exp_bar_frame"), 60, 240);
    gain->change(0.7);
    gain->changeContentColor(0x00ff00);
});

// Looks of a hero, to be dragged sideways.
const WidgetScene covers("cover-flow", [](GameLayer& layer) {
    Value looks = Value::list();
    for (const char* picture :
        {"card_top_40001", "card_top_40009", "card_top_40017", "card_top_40024", "card_top_40030"})
        looks.push(Value::object({{"texture", picture}}));
    layer.put(make<CoverFlowScroll>(looks, 2, [](const Value&) {}));
});

} // namespace
