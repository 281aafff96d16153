#include "engine/particles/ParticleSystem.h"

#include "unit/engine/Canvas.h"

#include <gtest/gtest.h>
#include <pugixml.hpp>
#include <random>

namespace {

constexpr double Step = 1.0 / 60;

const std::string Shower = R"(<particleEmitterConfig>
    <maxParticles value="40"/><particleLifeSpan value="0.5"/><particleLifespanVariance value="0.1"/>
    <angle value="90"/><speed value="200"/><gravity x="0" y="-10"/>
    <startParticleSize value="10"/><FinishParticleSize value="2"/>
    <startColor red="1" green="0.5" blue="0" alpha="1"/>
    <blendFuncSource value="770"/><blendFuncDestination value="1"/>
</particleEmitterConfig>)";

std::optional<ParticleDefinition> definition(const std::string& text)
{
    pugi::xml_document document;
    document.load_buffer(text.data(), text.size());
    return ParticleDefinition::read(document);
}

Ref<ParticleSystem> system(const std::string& text)
{
    return make<ParticleSystem>(*definition(text), Texture::fromBitmap({1, 1, {255, 255, 255, 255}}));
}

TEST(Particles, EmitForTheirTimeAndTellOnceWhenTheLastIsGone)
{
    const auto shower = system(Shower);
    int ends = 0;
    double time = 0, end = 0;
    shower->on("complete", [&] { ++ends, end = time; });
    shower->start(0.4);
    int most = 0;
    for (; time < 2; time += Step) {
        shower->advance(Step);
        most = std::max(most, shower->particleCount());
        EXPECT_EQ(shower->isEmitting(), time + Step < 0.4);
    }
    EXPECT_EQ(ends, 1);
    EXPECT_GT(end, 0.75);
    EXPECT_LT(end, 1.05);
    EXPECT_NEAR(most, 32, 3); // 80 in a second

    shower->start();
    for (time = 0; time < 5; time += Step)
        shower->advance(Step);
    EXPECT_EQ(ends, 1);
    shower->stop();
    for (time = 0; time < 1; time += Step)
        shower->advance(Step);
    EXPECT_EQ(ends, 2);
}

TEST(Particles, FlyFromTheEmitterAtTheSpeedThatWasSetLast)
{
    const auto fall = [](double speed, double emitterY) {
        const auto shower = system(Shower);
        shower->start(0.4);
        if (speed > 0)
            shower->setSpeed(speed);
        shower->setEmitterY(emitterY);
        for (int i = 0; i < 24; ++i)
            shower->advance(Step);
        Canvas canvas;
        shower->draw(canvas, {}, 1);
        return canvas.lowest();
    };
    EXPECT_NEAR(fall(0, 0), 80, 6);
    EXPECT_NEAR(fall(400, 0), 160, 8);
    EXPECT_NEAR(fall(0, 1000), 1080, 6);
}

TEST(Particles, SurviveGarbledDefinitions)
{
    std::mt19937 random(1);
    Canvas canvas;
    for (int i = 0; i < 3000; ++i) {
        std::string damaged = Shower.substr(0, i % 2 ? Shower.size() : random() % Shower.size());
        for (int change = 0; change < 3 && !damaged.empty(); ++change)
            damaged[random() % damaged.size()] = "0123456789-eE.\"<>/ "[random() % 19];
        if (!definition(damaged))
            continue;
        const auto shower = system(damaged);
        shower->start(0.05);
        for (int step = 0; step < 6; ++step)
            shower->advance(Step);
        shower->draw(canvas, {}, 1);
        EXPECT_LE(shower->particleCount(), 2000);
    }
}

} // namespace
