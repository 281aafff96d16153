#include "toolkit/TouchArea.h"

#include "core/DesignStage.h"

Ref<Quad> touchArea(double width, double height)
{
    const double scale = design().scale;
    auto area = make<Quad>(width * scale, height * scale);
    area->setAlpha(0);
    return area;
}
