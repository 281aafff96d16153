#include "core/DesignStage.h"
#include "engine/display/Quad.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/LevelUpContainer.h"
#include "toolkit/ParticleEffect.h"

#include <gtest/gtest.h>

namespace {

class Effects : public testing::Test {
protected:
    Effects() { setUpDesignStage(1280, 1920); }
    ~Effects() override { setUpDesignStage(640, 960); }

    void run(double seconds)
    {
        for (double time = 0; time < seconds - StepTime / 2; time += StepTime)
            scheduler().advance(StepTime);
    }

    static constexpr double StepTime = 1.0 / 60;
    GameAssetManager manager{1};
    Ref<Container> layer = make<Container>();
};

TEST_F(Effects, TakeThemselvesAwayAndThenCallBackOnce)
{
    const auto para = Value::object({{"duration", 0.2}, {"posx", 10}, {"finAlp", 0}});
    int ends = 0;
    const ParticleEffect effect(*layer, para, [&] { ends += layer->childCount() == 0 ? 1 : 100; });
    for (const std::function<void()>& start : {std::function<void()>([&] { effect.addEffect(); }),
             std::function<void()>([&] { effect.moveEffect(); }), std::function<void()>([&] { effect.pngEffect(); })}) {
        ends = 0;
        start();
        ASSERT_EQ(layer->childCount(), 1);
        EXPECT_EQ(layer->childAt(0)->x(), 20);
        run(0.15);
        EXPECT_EQ(ends, 0);
        EXPECT_GT(layer->childAt(0)->alpha(), 0.9); // 0 counts as missing
        run(0.5);
        EXPECT_EQ(ends, 1);
    }
    effect.addEffect();
    layer->dispose();
    run(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(Effects, LeadATrailOverTheDesignDistance)
{
    ParticleEffect(*layer, Value::object({{"disx", 100}, {"disy", 0}, {"duration", 1}})).moveEffect();
    run(0.5);
    const auto& trail = dynamic_cast<ParticleSystem&>(*layer->childAt(0));
    const Point end = trail.matrix().map({trail.emitterX(), trail.emitterY()});
    EXPECT_NEAR(end.x, 200, 1e-9);
    EXPECT_NEAR(end.y, -480, 1e-9);
}

TEST_F(Effects, BatchFollowsItsItemsFromTheNextStep)
{
    const auto batch = make<QuadBatchManager>();
    const auto low = make<Quad>(1, 1), high = make<Quad>(1, 1);
    batch->addItem(low);
    batch->addItem(high);
    batch->addItem(low);
    EXPECT_EQ(batch->quadCount(), 0);
    run(StepTime);
    EXPECT_EQ(batch->items, (std::vector<Ref<DisplayObject>>{low, high}));
    EXPECT_EQ(batch->quadCount(), 2);

    batch->removeItem(low);
    batch->addItem(low);
    run(StepTime);
    EXPECT_EQ(batch->items, (std::vector<Ref<DisplayObject>>{high, low}));

    batch->release();
    run(StepTime);
    EXPECT_EQ(batch->quadCount(), 2);
}

TEST_F(Effects, CelebrateALevelForTheirTime)
{
    layer->addChild(make<LevelUpContainer>(0.6, 0.6, 1.2));
    layer->addChild(make<LevelUpContainer>(0.8, 0.8));
    run(1.1);
    EXPECT_EQ(layer->childCount(), 2);
    run(0.2);
    EXPECT_EQ(layer->childCount(), 1);
}

} // namespace
