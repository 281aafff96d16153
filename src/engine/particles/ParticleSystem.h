#pragma once

#include "engine/Scheduler.h"
#include "engine/display/DisplayObject.h"
#include "engine/particles/ParticleDefinition.h"

#include <limits>
#include <vector>

// A burst, a shower or a trail of small pictures. It moves while the scheduler steps it. Once it
// emits no more and the last particle is gone it sends "complete".
//
// It takes no touches and no room: its size is 0, so its parent measures the same with it.
class ParticleSystem : public DisplayObject, public Steppable {
public:
    ParticleSystem(const ParticleDefinition& definition, Ref<Texture> texture);

    void start(double seconds = std::numeric_limits<double>::infinity()); // until stop()
    void stop(); // what is in the air flies on
    bool isEmitting() const { return _emitsFor > 0; }
    int particleCount() const { return static_cast<int>(_particles.size()); }

    // Where particles are born, in own coordinates. Those that fly already are left behind,
    // those that circle follow.
    double emitterX() const { return _emitterX; }
    double emitterY() const { return _emitterY; }
    void setEmitterX(double x) { _emitterX = x; }
    void setEmitterY(double y) { _emitterY = y; }

    // Particles born from now on start at this speed and in these colours.
    void setSpeed(double speed) { _definition.speed.value = static_cast<float>(speed); }
    void setColours(const ParticleDefinition::Tint& start, const ParticleDefinition::Tint& startVariance,
        const ParticleDefinition::Tint& end, const ParticleDefinition::Tint& endVariance);

    void advance(double seconds) override;
    Rectangle bounds() const override { return {}; }
    void draw(Painter& painter, const Matrix& matrix, double alpha) override;
    std::vector<Shown> shown() const override;

private:
    using Tint = ParticleDefinition::Tint;

    struct Particle {
        float age, life;
        float x, y;
        float startX, startY; // where the emitter was at its birth
        float speedX, speedY, outward, around;
        float angle, turn, radius, radiusGrowth;
        float size, sizeGrowth, rotation, rotationGrowth; // growth in a second, here and below
        Tint colour, colourGrowth;
    };

    void emit(float seconds);
    Particle born() const;
    void move(Particle& particle, float seconds) const;

    ParticleDefinition _definition;
    Ref<Texture> _texture;
    std::vector<Particle> _particles; // never grows beyond what the definition allows
    double _emitsFor = 0; // seconds left
    float _due = 0; // part of the next particle
    double _emitterX = 0, _emitterY = 0;
    bool _runs = false; // started, and "complete" has not been sent yet
};
