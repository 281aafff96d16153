#include "toolkit/BaseView.h"

#include "toolkit/BaseChooser.h"

namespace {

constexpr double ShadowDepth = 1;       // design units to the right and down

} // namespace

void BaseView::addShadowedText(double width, double height, double x, double y, const std::string& text,
                               double fontSize, Colour color, const std::string& hAlign)
{
    addListText(width, height, x + ShadowDepth, y + ShadowDepth, text, fontSize, Black, "black", hAlign);
    addListText(width, height, x, y, text, fontSize, color, "normal", hAlign);
}

void BaseView::addListText(double width, double height, double x, double y, const std::string& text, double fontSize,
                           Colour color, const std::string& style, const std::string& hAlign)
{
    textPool.push_back({GameTextNew(width, height, x, y, text, fontSize, color, hAlign), style});
}

void BaseView::onTap(DisplayObject& part, Action action)
{
    part.onTouch([this, action = std::move(action)](const Touch& touch) {
        const BaseChooser* list = chooser();
        if (touch.ended() && (!list || list->itemTouchable))
            action();
    });
}

BaseChooser* BaseView::chooser() const
{
    for (Container* outer = parent(); outer; outer = outer->parent())
        if (auto* list = dynamic_cast<BaseChooser*>(outer))
            return list;
    return nullptr;
}
