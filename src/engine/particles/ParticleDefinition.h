#pragma once

#include "engine/display/Painter.h"

#include <optional>

namespace pugi {
class xml_document;
}

// How the particles of an effect are born, move and fade, as its file says. Sizes are in the units
// of the particle system, angles in radians; y grows downward.
struct ParticleDefinition {
    // Each particle draws its own value, up to the variance more or less.
    struct Range {
        float value = 0, variance = 0;
    };
    struct Tint {
        float red = 1, green = 1, blue = 1, alpha = 1;
    };

    // Nothing when this is no particle definition. Values that are missing count as 0.
    static std::optional<ParticleDefinition> read(const pugi::xml_document& document);

    int most = 0; // particles that live at one time
    Range life{1, 0}; // in seconds
    Range placeX, placeY; // of birth, seen from the emitter
    Range angle;
    Range startSize, endSize;
    Range startRotation, endRotation;
    Tint startColour, startColourVariance, endColour, endColourVariance;
    BlendFactors blend;

    // Some particles fly off and are pulled...
    Range speed;
    float gravityX = 0, gravityY = 0;
    Range outward, around; // pulls away from the place of the emitter, and across that way

    // ... others circle around the emitter.
    bool circles = false;
    Range startRadius, endRadius;
    Range turn; // in a second
};
