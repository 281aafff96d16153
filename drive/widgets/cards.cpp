#include "drive/Widgets.h"
#include "toolkit/DigitRow.h"
#include "toolkit/GameCard.h"
#include "toolkit/RareHandler.h"

namespace {

// Full cards: plain, evolved, broken through, as fragments, a beast, and an empty place.
const WidgetScene cards("cards", [](GameLayer& layer) {
    layer.put(make<GameCard>("40001"), 120, 160);
    layer.put(make<GameCard>("40009", "", 1), 320, 160);
    layer.put(make<GameCard>("40030", "", 2, 0, 1), 520, 160);
    auto chip = layer.put(make<GameCard>("40017"), 120, 460);
    chip->setHeroChip(true);
    layer.put(make<GameCard>("44009"), 320, 460);
    layer.put(make<GameCard>("-1"), 520, 460);
});

// Numbers made of pictures; the last one counts up.
const WidgetScene digits("digits", [](GameLayer& layer) {
    layer.put(RareHandler::NumText(12), 160, 100);
    layer.put(RareHandler::NumText(7, "G", false), 320, 100);
    layer.put(RareHandler::NumText_Max(3, 10, "R"), 480, 100);
    layer.put(RareHandler::NumTextImg(1024), 160, 200);
    auto shield = layer.put(make<GameUpdateText>(120, 1, "def"), 320, 200);
    shield->next(4096);
});

} // namespace
