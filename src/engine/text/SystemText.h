#pragma once

#include "engine/display/DisplayObject.h"
#include "engine/display/Texture.h"
#include "engine/text/TextLayout.h"

#include <optional>
#include <string>

class SystemFont;

// A text in a system font, drawn into one texture when something about it has changed. It covers
// its whole box.
class SystemText : public DisplayObject {
public:
    struct Glow {
        Colour colour;
        double blur; // pixels
        double strength;
    };

    SystemText(double width, double height, std::string text, double size, Colour colour = Black, bool bold = false);

    const std::string& text() const { return _text; }
    double textWidth() const { return layOut().width; } // of its longest line, within the box
    void setText(const std::string& text);
    void setColour(Colour colour);
    void setHAlign(const std::string& alignment); // "left", "center", "right"
    void setVAlign(const std::string& alignment); // "top", "center", "bottom"
    void setAutoScale(bool shrinks); // to fit the box
    void setGlow(std::optional<Glow> glow);
    void setShadow(std::optional<double> distance); // black and hard, to the lower right

    Rectangle bounds() const override { return {0, 0, _width, _height}; }
    void draw(Painter& painter, const Matrix& matrix, double alpha) override;
    std::vector<Shown> shown() const override;

private:
    template <class T>
    void change(T& value, const T& wanted);
    const SystemFont& font() const;
    TextLayout layOut() const;
    void render();

    double _width, _height, _size;
    std::string _text, _hAlign = "center", _vAlign = "center";
    Colour _colour;
    bool _bold, _shrinks = true;
    std::optional<Glow> _glow;
    std::optional<double> _shadow;

    Ref<Texture> _texture; // of the inked part only
    Point _place; // where it lies in the box
    bool _changed = true;
};
