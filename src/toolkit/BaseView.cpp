#include "toolkit/BaseView.h"

#include "toolkit/BaseChooser.h"
#include "toolkit/ScrollContainer.h"

namespace {

constexpr double ShadowDepth = 1; // design units to the right and down

} // namespace

QuadBatch& BaseView::addShadowedText(double width, double height, double x, double y, const std::string& text,
    double fontSize, Colour color, const std::string& hAlign)
{
    addListText(width, height, x + ShadowDepth, y + ShadowDepth, text, fontSize, Black, "black", hAlign);
    return addListText(width, height, x, y, text, fontSize, color, "normal", hAlign);
}

QuadBatch& BaseView::addListText(double width, double height, double x, double y, const std::string& text,
    double fontSize, Colour color, const std::string& style, const std::string& hAlign)
{
    textPool.push_back({GameTextNew(width, height, x, y, text, fontSize, color, hAlign), style});
    return *textPool.back().text.TextSprite;
}

QuadBatch& BaseView::addShadowedText(
    const Rectangle& box, const std::string& text, double fontSize, Colour color, const std::string& hAlign)
{
    return addShadowedText(box.width, box.height, box.x, box.y, text, fontSize, color, hAlign);
}

QuadBatch& BaseView::addListText(const Rectangle& box, const std::string& text, double fontSize, Colour color,
    const std::string& style, const std::string& hAlign)
{
    return addListText(box.width, box.height, box.x, box.y, text, fontSize, color, style, hAlign);
}

void BaseView::letListMove(bool isAllowed)
{
    if (BaseChooser* list = chooser(); list && list->window)
        list->window->isAllowMove = isAllowed;
}

BaseChooser* BaseView::chooser() const
{
    return enclosing<BaseChooser>(*this);
}
