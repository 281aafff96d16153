#include "engine/display/MovieClip.h"

MovieClip::MovieClip(std::vector<Ref<Texture>> frames, double framesPerSecond)
    : Image(frames.empty() ? nullptr : frames.front()), _frames(std::move(frames)),
      _rate(std::max(1.0, framesPerSecond))
{
}

void MovieClip::setCurrentFrame(int frame)
{
    _frame = std::clamp(frame, 0, std::max(0, frameCount() - 1));
    _time = 0;
    showFrame();
}

void MovieClip::showFrame()
{
    if (_frames.empty())
        return;
    setTexture(_frames[_frame]);
    if (texture())
        takeSizeOf(*texture());
}

void MovieClip::stop()
{
    pause();
    setCurrentFrame(0);
}

void MovieClip::advance(double seconds)
{
    if (!_playing || disposed())
        return;
    const double frameTime = 1 / _rate;
    _time += seconds;
    const int before = _frame;
    while (_time >= frameTime) {
        _time -= frameTime;
        if (_frame + 1 < frameCount())
            ++_frame;
        else if (_loops)
            _frame = 0;
        else {
            pause();
            _time = 0;
        }
        if (!_playing)
            break;
    }
    if (_frame != before)
        showFrame();
    if (!_playing)
        send(DisplayEvent::Complete);
}
