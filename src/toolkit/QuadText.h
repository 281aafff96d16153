#pragma once

#include "core/DesignStage.h"
#include "engine/display/QuadBatch.h"

#include <string>

// A text in the game's own font, one quad for each character, so that screens can merge many texts
// into one batch. All sizes are in design units. It takes no touches.
class QuadText : public QuadBatch {
public:
    explicit QuadText(std::string text = "", double fontSize = 20, Colour color = White, double width = 400,
        double height = 30, std::string hAlign = "center", std::string vAlign = "center", bool isAddBg = false);

    const std::string& text() const { return _text; }
    void setText(const std::string& text); // draws anew, also the same text
    void setColor(Colour color) { _color = color; } // counts from the next text on
    void changeAlign(const std::string& hAlign = "center", const std::string& vAlign = "center");
    void setTextColor(int beginIndex, int endIndex, Colour color); // both characters included

protected:
    void build() override;
    virtual void redraw();

    std::string _text;
    double _fontSize;
    Colour _color;
    double _width, _height;
    std::string _hAlign, _vAlign;
    bool _isaddBG;
};

// A line of a chat. It wraps, and knows how much height it takes beyond its first line.
class ChatText : public QuadText {
public:
    explicit ChatText(std::string text = "", double fontSize = 20, Colour color = White, double lineWidth = 400,
        double lineHeight = 30, std::string hAlign = "center", std::string vAlign = "top", bool isAddBg = false);

    double offsetY() const { return _offsetY; } // design units

protected:
    void redraw() override;

private:
    double _offsetY = 0;
};

// A text that a list row hands to its list, which draws it above all rows.
struct GameTextNew {
    GameTextNew(double width, double height, double x, double y, const std::string& text, double fontSize = -1,
        Colour color = White, const std::string& hAlign = "center", const std::string& vAlign = "center");

    Ref<QuadBatch> TextSprite; // a quad for each character
    double removeX, removeY; // from the row, in pixels
};
