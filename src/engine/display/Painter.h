#pragma once

#include "engine/Geometry.h"
#include "engine/display/Texture.h"

#include <cstdint>

class ShaderProgram;

// A corner of a drawn quad, in stage pixels. The colour lies in memory as red, green, blue, alpha,
// already multiplied by its alpha.
struct Vertex {
    float x, y;
    float u, v;
    std::uint32_t colour;
};

std::uint32_t premultiplied(Colour colour, double alpha);
// The same colour made more transparent.
std::uint32_t faded(std::uint32_t premultipliedColour, double alpha);

// Factors as a particle definition names them (values of OpenGL), for premultiplied colours.
struct BlendFactors {
    unsigned source = 1; // GL_ONE
    unsigned destination = 0x0303; // GL_ONE_MINUS_SRC_ALPHA
    friend bool operator==(const BlendFactors&, const BlendFactors&) = default;
};

// The one place that holds the drawing state. It gathers the quads of a frame and sends them to the
// graphics chip together; their order survives every change of texture. Only display objects use
// it, from within draw().
class Painter {
public:
    virtual ~Painter() = default;

    // Room for the corners of so many quads, to be filled before the next call: top left, top
    // right, bottom left, bottom right of each. Without a texture they are plain colour. Null when
    // they would not show: the texture was released, or all is clipped away. A program of one's own
    // takes the corners as the attributes "position texturePoint tint", and the way from stage pixels
    // to clip space as the uniform "projection". It lives as long as the painter.
    virtual Vertex* quads(
        const Texture* texture, std::size_t count, BlendFactors blend = {}, ShaderProgram* program = nullptr)
        = 0;

    // Cuts what follows to a rectangle in stage pixels, within the clips that are set already.
    virtual void pushClip(const Rectangle& stage) = 0;
    virtual void popClip() = 0;
};

// One whole texture over a rectangle of the coordinates that `matrix` maps.
void drawPicture(Painter& painter, const Texture* texture, const Rectangle& place, const Matrix& matrix, double alpha);
