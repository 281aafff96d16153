#pragma once

#include "engine/display/Painter.h"
#include "engine/display/ShaderProgram.h"

#include <vector>

// Paints on OpenGL ES 2. All corners of a frame go to the chip in one buffer; a draw call follows
// for each run of quads that share program, texture sheet, blending and clip rectangle. Quads that lie beyond
// their clip are left out, and so is a whole frame that looks like the one before.
class GlPainter : public Painter {
public:
    GlPainter();

    void begin(int width, int height, Colour background);
    bool end(); // false: nothing differs from what the screen shows already
    void drawAgain() { _isShown = false; } // whatever it is; the screen has lost its picture
    int drawCalls() const { return _drawCalls; } // of the last frame that was drawn

    Vertex* quads(
        const Texture* texture, std::size_t count, BlendFactors blend = {}, ShaderProgram* program = nullptr) override;
    void pushClip(const Rectangle& stage) override;
    void popClip() override;

private:
    struct Box {
        int left, top, right, bottom;
        friend bool operator==(const Box&, const Box&) = default;
    };
    struct Run {
        ShaderProgram* program;
        unsigned sheet;
        BlendFactors blend;
        Box clip;
        std::size_t first, count; // in quads

        bool isLike(const Run& other) const
        {
            return program == other.program && sheet == other.sheet && blend == other.blend && clip == other.clip;
        }
        friend bool operator==(const Run&, const Run&) = default;
    };
    // What makes a frame look as it does.
    struct Frame {
        int width = 0, height = 0;
        Colour background = 0;
        unsigned uploads = 0; // a picture may have taken the number of a former one
        std::vector<Run> runs;
        std::vector<Vertex> corners; // grows to the largest frame and stays
        std::size_t used = 0; // of the corners

        bool looksLike(const Frame& other, float unseen) const; // but for so many pixels
    };

    void makeBuffers();
    void clear();
    void dropHidden();
    void use(ShaderProgram& program);
    void drawRuns();
    static bool isWithin(const Vertex* corners, const Box& clip);
    void sendCorners();
    void cutTo(const Box& clip);
    void draw(const Run& run);
    void pointTo(std::size_t block);

    ShaderProgram _program;
    ShaderProgram* _programInUse = nullptr;
    int _generation = 0;
    unsigned _indexBuffer = 0, _vertexBuffer = 0;
    std::size_t _block = 0; // of quads, to which the indexes point now
    Ref<Texture> _plain; // one white pixel, for quads without a texture

    float _projection[16] = {};
    std::vector<Box> _clips;
    Frame _frame, _shown; // the one that is gathered, and the last one drawn
    bool _isShown = false; // the screen still shows `_shown`
    int _framesShown = 0; // for so many frames
    int _drawCalls = 0;
};
