#pragma once

#include "toolkit/BaseSprite.h"

class GameProgressBar;
class GameText;
class QuadText;

// The bar at the top: name, level and experience, energy, gems, silver, VIP level, and a line that
// shows the server's clock and a guest hero in turns.
class TitlePanel : public BaseSprite {
public:
    TitlePanel(double x, double y) : _posX(x), _posY(y) { }

    void refresh(); // takes the player's present figures

protected:
    void build() override;

private:
    Ref<QuadText> addText(double x, double y, double width, const char* align, double size = 20);
    void tick();
    void showGuest();

    double _posX, _posY;
    bool _isReview = false;
    Ref<GameText> _name, _clock;
    Ref<QuadText> _level, _energy, _gem, _gold, _vip, _guest, _days;
    Ref<GameProgressBar> _expBar, _energyBar;
    Ref<Image> _guestPlate;
    int _seconds = -1; // the server's time of day, as shown
};
