#pragma once

#include "engine/display/Painter.h"
#include "engine/display/ShaderProgram.h"

#include <array>
#include <vector>

// Paints on OpenGL ES 2. All corners of a frame go to the chip in one buffer; a draw call follows
// for each run of quads that share texture sheet, blending and clip rectangle.
class GlPainter : public Painter {
public:
    GlPainter();

    void begin(int width, int height, Colour background);
    void end() { flush(); }

    Vertex* quads(const Texture* texture, std::size_t count, BlendFactors blend = {}) override;
    void pushClip(const Rectangle& stage) override;
    void popClip() override;
    void flush() override;
    void restore() override;
    const float* projection() const override { return _projection; }

private:
    struct Box {
        int left, top, right, bottom;
        friend bool operator==(const Box&, const Box&) = default;
    };
    struct Run {
        unsigned sheet;
        BlendFactors blend;
        Box clip;
        std::size_t first, count;       // in quads
    };
    struct VertexBuffer {
        unsigned id = 0;
        std::size_t size = 0;           // in corners
    };

    void makeBuffers();
    void sendCorners();
    void cutTo(const Box& clip);
    void draw(const Run& run);
    void pointTo(std::size_t block);

    ShaderProgram _program;
    int _generation = 0;
    int _projectionPlace = -1;
    unsigned _indexBuffer = 0;
    std::array<VertexBuffer, 3> _vertexBuffers;
    std::size_t _block = 0;             // of quads, to which the indexes point now
    Ref<Texture> _plain;                // one white pixel, for quads without a texture

    int _height = 0;
    float _projection[16] = {};
    std::vector<Box> _clips;
    std::vector<Run> _runs;
    std::vector<Vertex> _corners;       // grows to the largest frame and stays
    std::size_t _used = 0;
};
