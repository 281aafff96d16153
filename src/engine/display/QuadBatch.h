#pragma once

#include "engine/display/DisplayObject.h"
#include "engine/display/Painter.h"

#include <array>

class Image;
class Quad;

// Many quads drawn in one go. It takes images, plain quads and other batches by value, as they lie
// at that moment: later changes of the source do not show, and the source may go.
class QuadBatch : public DisplayObject {
public:
    void add(const Image& image);
    void add(const Quad& quad);
    void add(const QuadBatch& batch);
    void add(const DisplayObject& object); // one of these, else nothing
    // Corners in own coordinates with the points of the texture's sheet. A quad without an extent,
    // for a blank in a text, counts like any other.
    void addQuad(const Ref<Texture>& texture, const std::array<Point, 4>& corners, const std::array<Point, 4>& onSheet,
        Colour colour = White, double alpha = 1);
    // Names a text that its glyphs have drawn, for shown().
    void label(std::string text, const Rectangle& area) { _shown.push_back({std::move(text), true, area}); }
    void reset();

    int quadCount() const { return static_cast<int>(_corners.size() / 4); }
    void setQuadColour(int quad, Colour colour); // nothing happens when it is not there

    Rectangle bounds() const override { return _bounds; }
    void draw(Painter& painter, const Matrix& matrix, double alpha) override;
    std::vector<Shown> shown() const override { return _shown; }

private:
    // Quads that follow each other with the same texture.
    struct Run {
        Ref<Texture> texture;
        std::size_t count;
    };

    void join(const Ref<Texture>& texture, std::size_t count);
    void cover(const Rectangle& area);

    std::vector<Vertex> _corners;
    std::vector<Run> _runs;
    std::vector<Shown> _shown;
    Rectangle _bounds;
    bool _isCovered = false; // something has been added since the last reset
};
