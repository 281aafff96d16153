#pragma once

#include "engine/display/Container.h"

#include <string>
#include <string_view>

class Quad;
class SystemText;

// A text field of the operating system, laid over everything that the game draws, in screen pixels.
// It stays there until it is removed, so its owner takes it away on every way out. Here we draw it
// ourselves.
//
// Sends "change", "focusIn", "focusOut", and "complete" for the return key.
class NativeText : public Container {
public:
    // Layers its fields above all else. The application owns it.
    static Container& layer();

    explicit NativeText(int numberOfLines = 1) : _lines(numberOfLines) { }

    const std::string& text() const { return _text; }
    void setText(std::string_view text); // sends nothing
    void setFontSize(int pixels);
    void setColor(Colour colour);
    void setMaxChars(int count) { _maxChars = count; } // 0: as many as one likes
    void setRestrict(std::string ranges) { _restrict = std::move(ranges); } // "0-9"; "": everything
    void setDisplayAsPassword(bool masked);
    void setEditable(bool editable);
    void setTextAlign(const std::string& alignment); // "left", "center", "right"
    void setFieldWidth(double width);
    void setLines(int count);

    Rectangle bounds() const override; // the height follows from the font and the lines

    DisplayObject* hitTest(Point local) override { return DisplayObject::hitTest(local); } // all of its area
    bool hearsTouches() const override { return true; }
    std::vector<Shown> shown() const override { return {{"field", false, bounds()}}; }

    // --- Focus: at most one field has it. A touch on a field takes it; a touch elsewhere drops it,
    // once what was touched has acted.
    bool hasFocus() const;
    void assignFocus();
    void dropFocus();
    static NativeText* focused();
    static void touchEnded(); // told by the application after each touch

    // --- Keys, as the platform reports them.
    enum class Key { Backspace, Delete, Left, Right, Home, End, Return };
    void type(std::string_view text);
    void press(Key key);

protected:
    void build() override;
    void disposing() override;
    void touched(const Touch& touch) override;

private:
    bool allows(char32_t character) const;
    std::u32string shownText() const;
    void redraw();
    void changed();

    std::string _text, _restrict, _textAlign = "left";
    int _lines, _maxChars = 0, _fontSize = 20;
    double _width = 100;
    Colour _colour = Black;
    bool _masked = false, _editable = true;
    std::size_t _caretPlace = 0; // characters before the caret

    Ref<SystemText> _shown;
    Ref<Quad> _caret;
};
