#pragma once

#include "engine/display/Container.h"

#include <string>

class Image;
class MovieClip;

// A bar that shows a part of its picture, cut from the right and never squeezed. Background,
// content and foreground share their upper left corner; an empty name leaves one out.
class GameProgressBar : public Container {
public:
    explicit GameProgressBar(std::string content, std::string background = "", std::string frontground = "");

    void change(double value); // 0 to 1; more counts as 1
    void changeContentColor(Colour color);

protected:
    void build() override;
    virtual Ref<Image> makeContent();
    // How far a shrinking content moves to the right: its missing width by this many design units.
    virtual double drift() const { return 70; }

    std::string _contentName, _background, _frontground;
    Ref<Image> _content;

private:
    double _fullWidth = 0;
};

// The same with an animated content, twice as large, above the frame.
class MovieClipProgressBar : public GameProgressBar {
public:
    explicit MovieClipProgressBar(
        std::string content, std::string background = "", std::string frontground = "", int frameNum = 24);

    Ref<MovieClip> showMovieClip;

protected:
    void build() override;
    Ref<Image> makeContent() override;
    double drift() const override { return 200; }

private:
    int _frameNum;
};
