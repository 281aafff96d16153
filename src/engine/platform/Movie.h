#pragma once

#include "engine/display/DisplayObject.h"
#include "engine/display/Texture.h"
#include "engine/sound/Mixer.h"

#include <memory>

// A film: Theora pictures and a Vorbis sound in one Ogg file. It plays while it is on the stage, and
// stands still with everything else when the game is in the background.
//
// Sends "complete" after its last frame.
class Movie : public DisplayObject {
public:
    explicit Movie(std::shared_ptr<const std::string> file);
    ~Movie() override;

    int frameCount() const { return _frameCount; } // 0 when the file cannot be read
    int currentFrame() const { return _currentFrame; } // from 1; 0 before it plays
    void play(double volume = 1); // from the first frame
    void stop();

    Rectangle bounds() const override;
    void draw(Painter& painter, const Matrix& matrix, double alpha) override;
    std::vector<Shown> shown() const override { return {{"movie", false, bounds()}}; }

protected:
    void build() override;
    void disposing() override;

private:
    class Decoder;

    void advance();

    std::shared_ptr<const std::string> _file;
    std::unique_ptr<Decoder> _decoder;
    Ref<SoundChannel> _sound;
    Ref<Texture> _picture;
    int _frameCount = 0, _currentFrame = 0;
    double _time = 0; // seconds since the first frame
    bool _plays = false;
};
