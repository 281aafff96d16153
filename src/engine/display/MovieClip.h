#pragma once

#include "engine/Scheduler.h"
#include "engine/display/Image.h"

// An image that shows one frame after the other. It moves while the scheduler steps it, and loops
// unless told otherwise; played once it stops on its last frame and sends "complete".
class MovieClip : public Image, public Steppable {
public:
    MovieClip(std::vector<Ref<Texture>> frames, double framesPerSecond);

    int frameCount() const { return static_cast<int>(_frames.size()); }
    int currentFrame() const { return _frame; }
    void setCurrentFrame(int frame);
    double framesPerSecond() const { return _rate; }

    void play() { _playing = true; }
    void pause() { _playing = false; }
    void stop(); // back to the first frame
    bool isPlaying() const { return _playing; }
    bool loops() const { return _loops; }
    void setLoop(bool loops) { _loops = loops; }

    void advance(double seconds) override;

private:
    void showFrame();

    std::vector<Ref<Texture>> _frames;
    double _rate;
    double _time = 0; // spent on the current frame
    int _frame = 0;
    bool _playing = true, _loops = true;
};
