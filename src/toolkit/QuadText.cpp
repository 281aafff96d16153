#include "toolkit/QuadText.h"

#include "toolkit/GameAssetManager.h"

namespace {

// In pixels; a size of -1 stands for the font's own one.
TextBox boxOf(double width, double height, double fontSize, const std::string& hAlign, const std::string& vAlign)
{
    const double scale = design().scale;
    const double size = fontSize < 0 ? GameAssetManager::font().nativeSize() : fontSize;
    return {width * scale, height * scale, size * scale, hAlign, vAlign};
}

} // namespace

QuadText::QuadText(std::string text, double fontSize, Colour color, double width, double height, std::string hAlign,
    std::string vAlign, bool isAddBg)
    : _text(std::move(text)), _fontSize(fontSize), _color(color), _width(width), _height(height),
      _hAlign(std::move(hAlign)), _vAlign(std::move(vAlign)), _isaddBG(isAddBg)
{
}

void QuadText::build()
{
    QuadBatch::build();
    setTouchable(false);
    redraw();
}

void QuadText::redraw()
{
    reset();
    GameAssetManager::font().fill(*this, _text, boxOf(_width, _height, _fontSize, _hAlign, _vAlign), _color, _isaddBG);
}

void QuadText::setText(const std::string& text)
{
    _text = text;
    redraw();
}

void QuadText::changeAlign(const std::string& hAlign, const std::string& vAlign)
{
    _hAlign = hAlign;
    _vAlign = vAlign;
    redraw();
}

void QuadText::setTextColor(int beginIndex, int endIndex, Colour color)
{
    for (int i = beginIndex; i <= endIndex; ++i)
        setQuadColour(i, color);
}

ChatText::ChatText(std::string text, double fontSize, Colour color, double lineWidth, double lineHeight,
    std::string hAlign, std::string vAlign, bool isAddBg)
    : QuadText(std::move(text), fontSize, color, lineWidth, lineHeight, std::move(hAlign), std::move(vAlign), isAddBg)
{
}

void ChatText::redraw()
{
    reset();
    const double beyond = GameAssetManager::font().fillChat(
        *this, _text, boxOf(_width, _height, _fontSize, _hAlign, _vAlign), _color, _isaddBG);
    _offsetY = beyond / design().scale;
}

GameTextNew::GameTextNew(double width, double height, double x, double y, const std::string& text, double fontSize,
    Colour color, const std::string& hAlign, const std::string& vAlign)
    : removeX(x * design().scale), removeY(y * design().scale)
{
    auto batch = make<QuadBatch>();
    GameAssetManager::font().fill(*batch, text, boxOf(width, height, fontSize, hAlign, vAlign), color);
    TextSprite = batch;
    TextSprite->setTouchable(false);
}
