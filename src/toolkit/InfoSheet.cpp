#include "toolkit/InfoSheet.h"

#include "engine/display/Quad.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

// From the middle of the board, in design units.
constexpr double TopEdge = -205, BottomEdge = 205;
constexpr double ButtonHeight = 150;
constexpr double LineHeight = 36;

// What the bars of the main screen leave free, from the top of the design area.
constexpr double TopBarEnd = 116, BottomBarBegin = 847;

// A clear ground that takes the touches between the bars, wherever the sheet stands in its screen.
class Ground : public Quad {
public:
    Ground() : Quad(0, 0) { }

    DisplayObject* hitTest(Point local) override
    {
        const double height = (toStage(local).y - design().deltaHeight()) / design().scale;
        return height > TopBarEnd && height < BottomBarBegin ? this : nullptr;
    }
};

} // namespace

void InfoSheet::build()
{
    BaseSprite::build();
    addChild(make<Ground>());
    putPlates(*this);
}

void InfoSheet::putPlates(BaseSprite& dialog)
{
    dialog.putImage("hero_level_up_bottom");
    dialog.putImage("info_top", 0, TopEdge);
    dialog.putImage("info_bottom", 0, BottomEdge);
}

Ref<QuadText> InfoSheet::putText(
    double x, double y, const std::string& text, Colour colour, double width, double fontSize)
{
    return put(make<QuadText>(text, fontSize, colour, width, LineHeight, "left"), x, y);
}

void InfoSheet::putCloseButton(const std::string& caption, double x)
{
    setPngBtn(x, ButtonHeight, caption, [this] { close(); });
}

void InfoSheet::closeAtAnyTouch()
{
    onTouch([this](const Touch& touch) {
        if (touch.ended())
            close();
    });
}

void InfoSheet::close()
{
    if (disposed())
        return;
    const Action then = closed;
    dispose();
    if (then)
        then();
}
