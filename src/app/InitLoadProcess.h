#pragma once

#include "toolkit/BaseSprite.h"

class GameText;
class MovieClip;
class MovieClipProgressBar;

// The start-up loader: the logo of the channel, a burning progress bar and what is being done.
class InitLoadProcess : public BaseSprite {
public:
    void changeProcess(double value); // 0 to 1
    // Loading is over, only the particles are missing; `then` runs when they are there.
    void waitLoadPex(Action then);

protected:
    void build() override;

private:
    void showAlone(const Ref<Image>& logo);
    void showPercentage(const std::string& text);

    Ref<BaseSprite> _content;
    Ref<MovieClipProgressBar> _bar;
    Ref<MovieClip> _fire;
    double _fireBase = 0;
    Ref<Image> _status;
    Ref<GameText> _percentage;
};
