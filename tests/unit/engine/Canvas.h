#pragma once

#include "engine/display/Painter.h"

#include <algorithm>
#include <vector>

// Keeps the quads that are drawn last.
class Canvas : public Painter {
public:
    Vertex* quads(const Texture*, std::size_t count, BlendFactors, ShaderProgram*) override
    {
        corners.assign(count * 4, {});
        return corners.data();
    }
    void pushClip(const Rectangle&) override { }
    void popClip() override { }

    float lowest() const { return std::ranges::max(corners, {}, &Vertex::y).y; }

    std::vector<Vertex> corners;
};
