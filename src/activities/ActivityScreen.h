#pragma once

#include "toolkit/BasePanel.h"

// An activity with a ground of its own, which fills the room between the bars. Its exit leads back to the
// list of activities.
class ActivityScreen : public BasePanel {
protected:
    struct Look {
        double originY; // of the panel
        std::string set, picture; // of the ground
        std::string setInReview = {}; // a plainer one; its picture has the same name
    };

    explicit ActivityScreen(Look look) : BasePanel(0, look.originY), _look(std::move(look)) { }

    void build() override;
    virtual void show() = 0; // builds the rest, on the ground, and asks the server how things stand

    // From the upper left corner of the ground, in design units.
    template <class T>
    Ref<T> putOnGround(Ref<T> object, double x, double y)
    {
        const Point place = onGround(x, y);
        return put(object, place.x, place.y);
    }
    Point onGround(double x, double y) const;

private:
    const Look _look;
};
