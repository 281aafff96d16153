#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

// Pixels of four bytes: red, green, blue, alpha. Files hold straight alpha; drawing wants colours
// that are multiplied by it.
struct Bitmap {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;
    bool isPremultiplied = false;

    void premultiply(); // once; a background thread does it for files
};

// A picture as the graphics chip keeps it: a quarter of the size or less, and nothing to decode.
struct PackedPicture {
    int width = 0;
    int height = 0;
    unsigned format = 0; // as OpenGL numbers it
    std::string blocks;
};

using Picture = std::variant<Bitmap, PackedPicture>;

// What lies on the graphics chip: one uploaded picture, shared by all textures that show a part of
// it. It goes to the chip when it is first drawn, or in a quiet moment before.
class TextureSheet {
public:
    // Reads the picture again after a lost drawing context. Without such a function the sheet keeps
    // its pixels, which only small pictures may do.
    using Source = std::function<Picture()>;

    TextureSheet(Picture picture, Source source);
    ~TextureSheet();

    unsigned id(); // of OpenGL; uploads first where needed
    int width() const { return _width; }
    int height() const { return _height; }

    // Sends one of the files that have been loaded since. Called once a frame, so that the first frame of
    // a new screen needn't wait for all of them.
    static void sendNext();
    // The drawing context is gone, and with it what lay on the chip.
    static void forgetUploads();
    // Bytes of all pictures that are alive, as they lie on the chip.
    static std::size_t bytesInUse();
    // How many pictures have ever gone to the chip.
    static unsigned uploads();

private:
    void upload();

    Picture _picture;
    Source _source;
    int _width, _height;
    std::size_t _bytes;
    unsigned _id = 0;
    bool _isSent = false; // only `_source` has the picture now
};

// A picture or a part of one. Sizes are in stage pixels: pixels of the file divided by the scale
// factor with which it was loaded. An atlas leaves out the empty rim of a picture.
class Texture : public Object {
public:
    static Ref<Texture> fromPicture(Picture picture, double scale = 1, TextureSheet::Source source = {});
    static Ref<Texture> fromBitmap(Bitmap bitmap, double scale = 1) { return fromPicture(std::move(bitmap), scale); }
    // A part of this texture, in pixels of the file. `frame` is the whole picture with its rim, the
    // corner of the filled part at (-frame.x, -frame.y); without one nothing was left out.
    Ref<Texture> part(const Rectangle& region, const Rectangle& frame = {}) const;

    double width() const { return _width; } // with the empty rim
    double height() const { return _height; }
    // Where the filled part lies within the picture, from (0, 0) to (width, height).
    const Rectangle& filled() const { return _filled; }
    // The same part on the sheet, from 0 to 1.
    const Rectangle& onSheet() const { return _onSheet; }
    double scale() const { return _scale; }
    const std::string& name() const { return _name; } // under which its store knows it
    void setName(std::string name) { _name = std::move(name); }

    // Frees the graphics memory now, also for the other parts of the sheet. Images that still show
    // the texture draw nothing.
    void release() { _sheet->reset(); }
    bool isReleased() const { return !*_sheet; }
    TextureSheet* sheet() const { return _sheet->get(); }

private:
    template <class T, class... Arguments>
    friend Ref<T> make(Arguments&&...);
    using SharedSheet = std::shared_ptr<std::unique_ptr<TextureSheet>>;

    Texture(SharedSheet sheet, const Rectangle& onSheet, const Rectangle& filled, double width, double height,
        double scale);

    SharedSheet _sheet;
    Rectangle _onSheet, _filled;
    double _width, _height, _scale;
    std::string _name;
};
