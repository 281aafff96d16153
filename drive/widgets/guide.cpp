#include "core/Hub.h"
#include "core/Stage.h"
#include "drive/Widgets.h"
#include "toolkit/BaseSprite.h"

namespace {

// The last step of a pupil's guide, which comes up when he has finished an achievement.
const WidgetScene lastStep("last-guide-step", [](GameLayer& layer) {
    layer.removeFromParent();
    stage().guideStep = 35;
    hub().addGameMask(36);
});

} // namespace
