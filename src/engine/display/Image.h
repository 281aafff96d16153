#pragma once

#include "engine/display/DisplayObject.h"
#include "engine/display/Texture.h"

#include <array>
#include <optional>

struct Vertex;

// Shows a texture, as large as the texture was when the image was made. Its four corners can be
// moved, each with the point of the texture that it shows: bars cut their filling this way, and
// cards lean back in perspective.
class Image : public DisplayObject {
public:
    enum Corner { TopLeft, TopRight, BottomLeft, BottomRight };

    explicit Image(Ref<Texture> texture);

    const Ref<Texture>& texture() const { return _texture; }
    virtual void setTexture(Ref<Texture> texture); // keeps size, place and corners

    Colour tint() const { return _tint; }
    void setTint(Colour tint) { _tint = tint; }

    void setCorner(Corner corner, Point place); // in own coordinates
    void setTexturePoint(Corner corner, Point point); // from 0 to 1, of the whole picture
    void resetCorners(); // the natural ones of the present texture

    Rectangle bounds() const override;
    void draw(Painter& painter, const Matrix& matrix, double alpha) override;
    std::vector<Shown> shown() const override;

    // The corners of what there is to draw, in own coordinates and on the sheet; null: nothing.
    struct DrawnCorner {
        float x, y;
        float u, v;
    };
    using VisiblePart = std::array<DrawnCorner, 4>;
    const VisiblePart* visiblePart() const;

protected:
    void takeSizeOf(const Texture& texture); // leaves moved corners where they are

private:
    std::optional<VisiblePart> findVisiblePart() const;

    Ref<Texture> _texture;
    Colour _tint = White;
    double _width = 0, _height = 0;
    std::array<Point, 4> _corners, _points;
    bool _cornersMoved = false;
    mutable std::optional<VisiblePart> _visiblePart; // kept from one frame to the next
    mutable bool _hasChanged = true;
};
