#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Pixels with straight alpha, four bytes each, as a file holds them.
struct Bitmap {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;
};

// What lies on the graphics chip: one uploaded picture, shared by all textures that show a part of
// it. It keeps what it needs to come back after a lost drawing context.
class TextureSheet;

// A picture or a part of one. Sizes are in stage pixels: pixels of the file divided by the scale
// factor with which it was loaded. An atlas leaves out the empty rim of a picture; `frame` is the
// whole picture, with the filled part at (-frame.x, -frame.y).
class Texture : public Object {
public:
    // Main thread only. `scale` is the scale factor of the load.
    static Ref<Texture> fromBitmap(Bitmap bitmap, double scale = 1);
    // A part of this texture, in pixels of the file; an empty frame means that nothing was cut off.
    Ref<Texture> part(const Rectangle& region, const Rectangle& frame = {}) const;

    double width() const { return _frame.width; }       // with the empty rim
    double height() const { return _frame.height; }
    // Where the filled part lies within the picture, from (0, 0) to (width, height).
    const Rectangle& filled() const { return _filled; }
    // The same part on the sheet, from 0 to 1.
    const Rectangle& onSheet() const { return _onSheet; }
    double scale() const { return _scale; }
    const std::string& name() const { return _name; }      // under which its store knows it
    void setName(std::string name) { _name = std::move(name); }
    TextureSheet* sheet() const { return _sheet.get(); }    // null once the texture was released

    // Frees the graphics memory now, also for the other parts of the sheet. Images that still show
    // the texture draw nothing.
    void release();

private:
    Texture() = default;

    std::shared_ptr<TextureSheet> _sheet;
    Rectangle _frame, _filled, _onSheet;
    double _scale = 1;
    std::string _name;
};
