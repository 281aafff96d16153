#include "engine/platform/NativeText.h"

#include "engine/Clock.h"
#include "engine/display/Quad.h"
#include "engine/text/SystemFont.h"
#include "engine/text/SystemText.h"
#include "engine/text/Utf8.h"

#include <SDL.h>
#include <cmath>

namespace {

constexpr char32_t Mask = 0x2022; // a bullet for each character of a password
constexpr double BlinkTime = 0.5;
constexpr double Margin = 2; // between the field's edge and its text

NativeText* withFocus = nullptr;
bool fieldWasTouched = false;

double widthOf(std::u32string_view text, double size)
{
    double width = 0;
    for (const char32_t character : text)
        width += SystemFont::regular().advance(character, 0) * size;
    return width;
}

} // namespace

Container& NativeText::layer()
{
    static const Ref<Container> layer = make<Container>();
    return *layer;
}

void NativeText::build()
{
    Container::build();
    _caret = make<Quad>(1, 1);
    _caret->setVisible(false);
    _caret->setTouchable(false);
    redraw();
    on(DisplayEvent::RemovedFromStage, [this] { dropFocus(); });
    on(DisplayEvent::EnterFrame,
        [this] { _caret->setVisible(hasFocus() && std::fmod(now(), 2 * BlinkTime) < BlinkTime); });
}

void NativeText::disposing()
{
    dropFocus();
    Container::disposing();
}

void NativeText::setText(std::string_view text)
{
    _text = text;
    _caretPlace = characterCount(text);
    redraw();
}

void NativeText::setFontSize(int pixels)
{
    _fontSize = std::max(1, pixels);
    redraw();
}

void NativeText::setColor(Colour colour)
{
    _colour = colour;
    redraw();
}

void NativeText::setDisplayAsPassword(bool masked)
{
    _masked = masked;
    redraw();
}

void NativeText::setEditable(bool editable)
{
    _editable = editable;
    if (!editable)
        dropFocus();
}

void NativeText::setTextAlign(const std::string& alignment)
{
    _textAlign = alignment;
    redraw();
}

void NativeText::setFieldWidth(double width)
{
    _width = std::trunc(width);
    redraw();
}

void NativeText::setLines(int count)
{
    _lines = count;
    redraw();
}

Rectangle NativeText::bounds() const
{
    const double line = SystemFont::regular().lineHeight() * _fontSize;
    return {0, 0, _width, std::trunc(line * _lines + 2 * Margin)};
}

std::u32string NativeText::shownText() const
{
    return _masked ? std::u32string(characterCount(_text), Mask) : characters(_text);
}

// A text that is longer than its field shows the part around the caret.
void NativeText::redraw()
{
    removeChildren();
    const Rectangle area = bounds();
    setClip(area);
    const SystemFont& font = SystemFont::regular();
    const std::u32string text = shownText();
    TextBox box{area.width - 2 * Margin, area.height - 2 * Margin, double(_fontSize), _textAlign, "top", false};
    if (const double width = widthOf(text, _fontSize); _lines == 1 && width > box.width) {
        box.width = width + 1;
        box.hAlign = "left";
    }

    // A blank behind the text, which moves nothing, is the last place for the caret.
    const TextLayout layout = layOut(text + U' ', box, font);
    const auto& place = layout.characters[std::min(_caretPlace, text.size())];
    const double line = font.lineHeight() * _fontSize;
    const double left = std::min(0.0, area.width - 2 * Margin - place.x - 1);
    const double top = std::min(0.0, area.height - 2 * Margin - place.top - line);

    _shown = make<SystemText>(box.width, std::max(box.height, layout.height), toUtf8(text), _fontSize, _colour);
    _shown->setAutoScale(false);
    _shown->setTouchable(false);
    _shown->setHAlign(std::string(box.hAlign));
    _shown->setVAlign("top");
    _shown->moveTo(Margin + left, Margin + top);
    _caret->setSize(std::max(1.0, std::round(_fontSize / 14.0)), line);
    _caret->setColour(_colour);
    _caret->moveTo(Margin + left + place.x, Margin + top + place.top);
    addChild(_shown);
    addChild(_caret);
}

bool NativeText::hasFocus() const
{
    return withFocus == this;
}

NativeText* NativeText::focused()
{
    return withFocus;
}

void NativeText::assignFocus()
{
    if (hasFocus() || !_editable || disposed())
        return;
    if (withFocus)
        withFocus->dropFocus();
    withFocus = this;
    const Rectangle area = matrixToStage().mapBounds(bounds());
    const SDL_Rect place{static_cast<int>(area.x), static_cast<int>(area.y), static_cast<int>(area.width),
        static_cast<int>(area.height)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
    send("focusIn");
}

void NativeText::dropFocus()
{
    if (!hasFocus())
        return;
    withFocus = nullptr;
    _caret->setVisible(false);
    SDL_StopTextInput();
    send("focusOut");
}

void NativeText::touched(const Touch& touch)
{
    Container::touched(touch);
    if (!touch.ended())
        return;
    fieldWasTouched = true;
    assignFocus();
}

void NativeText::touchEnded()
{
    if (!std::exchange(fieldWasTouched, false) && withFocus)
        withFocus->dropFocus();
}

// Ranges as in "0-9a-z"; everything is allowed when there are none.
bool NativeText::allows(char32_t character) const
{
    if (_restrict.empty())
        return character >= ' ';
    const std::u32string ranges = characters(_restrict);
    for (std::size_t i = 0; i < ranges.size(); ++i) {
        const bool isRange = i + 2 < ranges.size() && ranges[i + 1] == '-';
        if (character >= ranges[i] && character <= ranges[isRange ? i + 2 : i])
            return true;
        if (isRange)
            i += 2;
    }
    return false;
}

void NativeText::type(std::string_view text)
{
    std::u32string all = characters(_text);
    const std::size_t before = all.size();
    for (const char32_t character : characters(text)) {
        if (!allows(character) || (_maxChars > 0 && all.size() >= static_cast<std::size_t>(_maxChars)))
            continue;
        all.insert(all.begin() + _caretPlace++, character);
    }
    if (all.size() == before)
        return;
    _text = toUtf8(all);
    changed();
}

void NativeText::press(Key key)
{
    std::u32string all = characters(_text);
    switch (key) {
    case Key::Left:
        _caretPlace -= _caretPlace > 0;
        break;
    case Key::Right:
        _caretPlace += _caretPlace < all.size();
        break;
    case Key::Home:
        _caretPlace = 0;
        break;
    case Key::End:
        _caretPlace = all.size();
        break;
    case Key::Return:
        send("complete");
        dropFocus();
        return;
    case Key::Backspace:
    case Key::Delete: {
        if (key == Key::Backspace && _caretPlace > 0)
            --_caretPlace;
        else if (key == Key::Backspace || _caretPlace == all.size())
            return;
        all.erase(_caretPlace, 1);
        _text = toUtf8(all);
        changed();
        return;
    }
    }
    redraw();
}

void NativeText::changed()
{
    redraw();
    send("change");
}
