#include "social/DraggedMap.h"

#include <algorithm>

void DraggedMap::build()
{
    BaseSprite::build();
    addChild(_picture);
    _picture->onTouch([this](const Touch& touch) { drag(touch); });
    move(0, 0);
}

void DraggedMap::centre(double x, double y)
{
    const double scale = design().scale;
    move(-x * scale, design().correctHeight / 2 - y * scale);
}

// A smaller picture lies at the right and at the bottom.
void DraggedMap::move(double x, double y)
{
    const double left = -design().correctWidth / 2, right = design().correctWidth / 2, bottom = design().correctHeight;
    moveTo(std::max(std::min(x, left), right - _picture->width()),
        std::max(std::min(y, 0.0), bottom - _picture->height()));
}

void DraggedMap::drag(const Touch& touch)
{
    if (touch.began() && !_finger)
        _finger = touch.finger;
    if (touch.finger != _finger)
        return;
    if (touch.moved())
        move(x() + touch.position.x - touch.previous.x, y() + touch.position.y - touch.previous.y);
    else if (!touch.began())
        _finger.reset();
}
