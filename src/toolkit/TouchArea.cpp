#include "toolkit/TouchArea.h"

#include "core/DesignStage.h"
#include "engine/display/Screen.h"
#include "toolkit/BaseChooser.h"

bool isTap(const DisplayObject& part, const Touch& touch)
{
    Screen* screen = touch.ended() && !BaseChooser::isDragged(part) ? part.screen() : nullptr;
    const DisplayObject* top = screen ? screen->hitTest(touch.position) : nullptr;
    return top && top->isWithin(part);
}

void onTap(DisplayObject& part, std::function<void()> action)
{
    part.onTouch([&part, action = std::move(action)](const Touch& touch) {
        if (isTap(part, touch))
            action();
    });
}

Ref<Quad> touchArea(double width, double height, std::function<void()> tapped)
{
    const double scale = design().scale;
    auto area = make<Quad>(width * scale, height * scale);
    area->setAlpha(0);
    if (tapped)
        onTap(*area, std::move(tapped));
    return area;
}
