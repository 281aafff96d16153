#include "drive/Widgets.h"
#include "lineup/BondList.h"
#include "lineup/HeroLine.h"
#include "lineup/TeamOverlay.h"

namespace {

// Two heroes with a bond, in another player's team.
class Pair : public TeamOverlay {
protected:
    void build() override
    {
        TeamOverlay::build();
        const Value team = Value::list({Value::object({{"card_id", 40009}}), Value::object({{"card_id", 40005}})});
        putHeroLine(*this, team, -200);
        put(make<BondList>(team), 0, 60);
    }
};
const WidgetScene overlay("team-overlay", [](GameLayer& layer) {
    const auto host = layer.put(make<BaseSprite>(), 320, 480);
    make<Pair>()->showOver(*host);
    make<Pair>()->showOver(*host); // in place of the first
});

}
