#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// Pixels of four bytes: red, green, blue, alpha. Files hold straight alpha; drawing wants colours
// that are multiplied by it.
struct Bitmap {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;
    bool isPremultiplied = false;

    void premultiply();         // once; the background thread does it for files
};

// What lies on the graphics chip: one uploaded picture, shared by all textures that show a part of
// it. It goes to the chip when it is first drawn.
class TextureSheet {
public:
    // Reads the picture again after a lost drawing context. Without such a function the sheet keeps
    // its pixels, which only small pictures may do.
    using Source = std::function<Bitmap()>;

    TextureSheet(Bitmap bitmap, Source source);
    ~TextureSheet();

    unsigned id();              // of OpenGL; uploads first where needed
    int width() const { return _width; }
    int height() const { return _height; }

    // The drawing context is gone, and with it what lay on the chip.
    static void forgetUploads();
    // Bytes of all pictures that are alive.
    static std::size_t bytesInUse();

private:
    void upload();

    Bitmap _bitmap;
    Source _source;
    int _width, _height;
    unsigned _id = 0;
};

// A picture or a part of one. Sizes are in stage pixels: pixels of the file divided by the scale
// factor with which it was loaded. An atlas leaves out the empty rim of a picture.
class Texture : public Object {
public:
    static Ref<Texture> fromBitmap(Bitmap bitmap, double scale = 1, TextureSheet::Source source = {});
    // A part of this texture, in pixels of the file. `frame` is the whole picture with its rim, the
    // corner of the filled part at (-frame.x, -frame.y); without one nothing was left out.
    Ref<Texture> part(const Rectangle& region, const Rectangle& frame = {}) const;

    double width() const { return _width; }             // with the empty rim
    double height() const { return _height; }
    // Where the filled part lies within the picture, from (0, 0) to (width, height).
    const Rectangle& filled() const { return _filled; }
    // The same part on the sheet, from 0 to 1.
    const Rectangle& onSheet() const { return _onSheet; }
    double scale() const { return _scale; }
    const std::string& name() const { return _name; }   // under which its store knows it
    void setName(std::string name) { _name = std::move(name); }

    // Frees the graphics memory now, also for the other parts of the sheet. Images that still show
    // the texture draw nothing.
    void release() { _sheet->reset(); }
    bool isReleased() const { return !*_sheet; }
    TextureSheet* sheet() const { return _sheet->get(); }

private:
    template <class T, class... Arguments> friend Ref<T> make(Arguments&&...);
    using SharedSheet = std::shared_ptr<std::unique_ptr<TextureSheet>>;

    Texture(SharedSheet sheet, const Rectangle& onSheet, const Rectangle& filled, double width, double height,
            double scale);

    SharedSheet _sheet;
    Rectangle _onSheet, _filled;
    double _width, _height, _scale;
    std::string _name;
};
