#pragma once

#include "toolkit/BaseSprite.h"

class GameProgressBar;
class QuadText;

// How far a beast is on its way to the next level: a bar, and the per cent on it.
class BeastBar : public BaseSprite {
public:
    void show(double part); // 0 to 1

protected:
    void build() override;

private:
    Ref<GameProgressBar> _bar;
    Ref<QuadText> _percent;
};
