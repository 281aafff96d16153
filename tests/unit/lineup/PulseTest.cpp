#include "lineup/Pulse.h"

#include <gtest/gtest.h>

namespace {

TEST(Pulse, FollowsItsStepsAndBeginsAnew)
{
    const Pulse pulse{.interval = 45, .first = 0, .steps = {{80, 0.01}, {20, 0}, {40, -0.02}, {1, 0}}};
    const struct {
        int tick;
        double opacity;
    } cases[] = {
        {0, 0}, {40, 0.4}, {80, 0.8}, {100, 0.8}, {110, 0.6}, {140, 0}, {141, 0}, {142, 0.01}, {1000 * 141 + 40, 0.4}};
    for (const auto& [tick, opacity] : cases)
        EXPECT_NEAR(pulse.opacityAt(tick), opacity, 1e-9) << tick;
}

}
