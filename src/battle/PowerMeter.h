#pragma once

#include "toolkit/BaseSprite.h"

class MovieClip;

// Half of the round sign on a fighter's card. It fills up during the fight, and pulses while it is full.
class PowerMeter : public BaseSprite {
public:
    PowerMeter(std::string clip, double framesPerSecond) : _name(std::move(clip)), _rate(framesPerSecond) { }

    void set(double value, double most); // shown at once
    void recover(double value, double most); // rises to a higher value, drops to a lower one

protected:
    void build() override;

private:
    void keep(double value, double most);
    int filledFrames() const;
    void rise();
    void pulse();

    std::string _name;
    double _rate;
    Ref<MovieClip> _clip;
    double _value = 0, _most = 1;
};
