#pragma once

#include "toolkit/BaseSprite.h"

// Another player's team, over the screen that lists him, which it dims. Any touch that ends on it closes it.
// A subclass draws the team; a row of the host shows it:
//
//     onTap(*plate, [this] { make<CheckTeamPanel>(config)->showOver(*panel); });
//
// A button of a subclass closes it as well. So what a button asks for must not be bound to the overlay's life.
class TeamOverlay : public BaseSprite {
public:
    // In place of the one that lies there. `height` is where the middle of the overlay comes to lie, in design
    // units from the host's origin.
    void showOver(BaseSprite& host, double height = 0);

    bool isCheckCooping = false; // the touch that ends now was for a bond: the overlay stays

protected:
    void build() override;
};
