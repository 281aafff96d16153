#pragma once

#include "toolkit/BaseSprite.h"

#include <array>
#include <string>

class MovieClip;

// The wait sign: three pictures that fade into each other while they turn, above a small clip. It
// runs from the moment it is made until it is disposed.
class ConnectionLoading : public BaseSprite {
protected:
    void build() override;

private:
    struct Sign {
        Ref<Image> image;
        int frame;
    };

    Sign makeSign(int frame);
    void step();
    void showNextFrame(Sign& sign);

    std::array<std::string, 3> _frames;
    Ref<MovieClip> _clip;
    Sign _fading, _beneath;
    bool _nextTurns = false; // the picture beneath turns already
};
