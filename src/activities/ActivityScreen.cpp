#include "activities/ActivityScreen.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/display/Image.h"

namespace {

constexpr double GroundWidth = 640, GroundHeight = 690, GroundTop = 112; // on the screen, in design units
constexpr Point ExitPlace{580, 60}; // on the ground

}

void ActivityScreen::build()
{
    BasePanel::build();
    const bool isPlain = DataModel::isInReview() && !_look.setInReview.empty();
    const std::string set = isPlain ? _look.setInReview : _look.set, picture = isPlain ? set : _look.picture;
    showWith({set}, [this, picture] {
        const Point middle = onGround(GroundWidth / 2, GroundHeight / 2), exit = onGround(ExitPlace.x, ExitPlace.y);
        putImage(picture, middle.x, middle.y);
        setBtn(exit.x, exit.y, "com_exit", [] { hub().open("addActivePanel"); });
        show();
    });
}

Point ActivityScreen::onGround(double x, double y) const
{
    return {x - GroundWidth / 2, y + GroundTop - _look.originY};
}
