#pragma once

#include "engine/Geometry.h"
#include "engine/display/Texture.h"

#include <cstdint>
#include <span>

// A corner of a drawn quad, in stage pixels. The colour is 0xAABBGGRR in memory order R, G, B, A,
// already multiplied by its alpha.
struct Vertex {
    float x, y;
    float u, v;
    std::uint32_t colour;
};

std::uint32_t premultiplied(Colour colour, double alpha);

enum class Blend { Normal, Add, Screen, Multiply, None };      // particles bring their own
// Factors as a particle definition names them (values of OpenGL), for premultiplied colours.
struct BlendFactors {
    unsigned source = 1;            // GL_ONE
    unsigned destination = 0x0303;  // GL_ONE_MINUS_SRC_ALPHA
    friend bool operator==(const BlendFactors&, const BlendFactors&) = default;
};

// The one place that holds the drawing state. It gathers quads and sends them to the graphics chip
// when the texture sheet, the blending or the clip rectangle changes. Only display objects use it,
// from within draw().
class Painter {
public:
    virtual ~Painter() = default;

    // Four corners a quad: top left, top right, bottom left, bottom right. Without a texture the
    // quads are plain colour. A texture that was released draws nothing.
    virtual void quads(const Texture* texture, std::span<const Vertex> corners, BlendFactors blend = {}) = 0;

    // Cuts what follows to a rectangle in stage pixels, within the clips that are set already.
    virtual void pushClip(const Rectangle& stage) = 0;
    virtual void popClip() = 0;
    virtual bool clippedAway(const Rectangle& stage) const = 0;     // nothing of it would show

    // Sends what was gathered. A display object with a shader of its own calls this first, then
    // draws with the graphics interface directly, then calls `restore`.
    virtual void flush() = 0;
    virtual void restore() = 0;
    // From stage pixels to clip space, column by column, for such a shader.
    virtual const float* projection() const = 0;
};
