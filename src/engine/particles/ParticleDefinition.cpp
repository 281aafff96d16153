#include "engine/particles/ParticleDefinition.h"

#include <cmath>
#include <numbers>
#include <pugixml.hpp>
#include <strings.h>

namespace {

constexpr int MostParticles = 2000; // whatever a file asks for
constexpr float ShortestLife = 0.01f;
constexpr float Degree = std::numbers::pi_v<float> / 180;

class Reader {
public:
    explicit Reader(const pugi::xml_node& config) : _config(config) { }

    float number(const char* element, const char* attribute = "value") const
    {
        // Files differ in the capitals of their elements.
        const auto isMeant = [element](const pugi::xml_node& node) { return strcasecmp(node.name(), element) == 0; };
        const float value = _config.find_child(isMeant).attribute(attribute).as_float();
        return std::isfinite(value) ? value : 0;
    }
    ParticleDefinition::Range range(const char* value, const char* variance, float unit = 1) const
    {
        return {number(value) * unit, number(variance) * unit};
    }
    ParticleDefinition::Tint tint(const char* element) const
    {
        return {number(element, "red"), number(element, "green"), number(element, "blue"), number(element, "alpha")};
    }
    unsigned blendFactor(const char* element, unsigned usual) const
    {
        constexpr unsigned one = 1, sourceAlpha = 0x0302, firstNamed = 0x0300, lastNamed = 0x0307;
        const auto factor = static_cast<unsigned>(std::clamp(number(element), 0.0f, 65535.0f));
        if (factor == sourceAlpha && usual == one) // our colours are multiplied by it already
            return one;
        return factor <= one || (factor >= firstNamed && factor <= lastNamed) ? factor : usual;
    }

private:
    pugi::xml_node _config;
};

} // namespace

std::optional<ParticleDefinition> ParticleDefinition::read(const pugi::xml_document& document)
{
    const pugi::xml_node config = document.child("particleEmitterConfig");
    if (!config)
        return {};
    const Reader file(config);
    ParticleDefinition read;

    read.most = static_cast<int>(std::clamp<float>(file.number("maxParticles"), 0, MostParticles));
    read.life = file.range("particleLifeSpan", "particleLifespanVariance");
    read.life.value = std::max(read.life.value, ShortestLife);
    read.placeX = {file.number("sourcePosition", "x"), file.number("sourcePositionVariance", "x")};
    read.placeY = {file.number("sourcePosition", "y"), file.number("sourcePositionVariance", "y")};
    read.angle = file.range("angle", "angleVariance", Degree);
    read.startSize = file.range("startParticleSize", "startParticleSizeVariance");
    read.endSize = file.range("finishParticleSize", "finishParticleSizeVariance");
    read.startRotation = file.range("rotationStart", "rotationStartVariance", Degree);
    read.endRotation = file.range("rotationEnd", "rotationEndVariance", Degree);
    read.startColour = file.tint("startColor");
    read.startColourVariance = file.tint("startColorVariance");
    read.endColour = file.tint("finishColor");
    read.endColourVariance = file.tint("finishColorVariance");
    read.blend = {file.blendFactor("blendFuncSource", read.blend.source),
        file.blendFactor("blendFuncDestination", read.blend.destination)};

    read.speed = file.range("speed", "speedVariance");
    read.gravityX = file.number("gravity", "x");
    read.gravityY = file.number("gravity", "y");
    read.outward = file.range("radialAcceleration", "radialAccelVariance");
    read.around = file.range("tangentialAcceleration", "tangentialAccelVariance");

    read.circles = file.number("emitterType") == 1;
    read.startRadius = file.range("maxRadius", "maxRadiusVariance");
    read.endRadius = file.range("minRadius", "minRadiusVariance");
    read.turn = file.range("rotatePerSecond", "rotatePerSecondVariance", Degree);
    return read;
}
