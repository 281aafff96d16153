#pragma once

#include "toolkit/BaseSprite.h"

#include <optional>

// A picture that is larger than the screen, and which one finger drags. It never leaves an edge of the screen bare.
// Put it into a panel whose origin is the middle of the screen's upper edge; what lies on the map counts from the
// picture's upper left corner.
class DraggedMap : public BaseSprite {
public:
    explicit DraggedMap(Ref<DisplayObject> picture) : _picture(std::move(picture)) { }

    void centre(double x, double y); // brings this place to the middle of the screen, if the edges allow it

protected:
    void build() override;

private:
    void move(double x, double y);
    void drag(const Touch& touch);

    Ref<DisplayObject> _picture;
    std::optional<int> _finger; // that drags it
};
