#include "toolkit/LevelUpContainer.h"

#include "engine/display/Image.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/GameAssetManager.h"

#include <cmath>

namespace {

// From right to left, as they lie over each other. Places are in design units.
constexpr const char* Letters[] = {"!!", "P", "U", "L", "E", "V", "E", "L"};
constexpr int LettersInUp = 3; // a gap follows
constexpr double FirstLetter = 298;
constexpr double LetterPitch = 72;
constexpr double WordGap = 25;
constexpr double Ground = 200;

constexpr double HopTime = 0.29; // each part of a hop
constexpr double LetterDelay = 0.05; // from one letter to the next

constexpr Point Stars{50, 200};

// Where a letter is at the end of each part, and how it gets there.
struct Pose {
    double line, rise; // a multiple of its resting line, and pixels above that
    double scaleX, scaleY;
    const char* curve;
};
constexpr Pose Hop[] = {
    {1.2, 0, 1.4, 0.8, "linear"},
    {1, 30, 1, 1, "easeOut"},
    {1.2, 0, 1.1, 0.8, "easeIn"},
    {1, 0, 1, 1, "easeOut"},
};
constexpr int Parts = std::size(Hop);

void pose(DisplayObject& letter, double time)
{
    const int part = static_cast<int>(time / HopTime);
    const Pose &from = Hop[(part + Parts - 1) % Parts], &to = Hop[part % Parts];
    const double progress = transition(to.curve)(time / HopTime - part);
    const double rest = Ground * design().scale - letter.bounds().height;
    const auto lineOf = [&](const Pose& pose) { return std::trunc(pose.line * rest - pose.rise); };
    letter.setY(std::lerp(lineOf(from), lineOf(to), progress));
    letter.setScaleX(std::lerp(from.scaleX, to.scaleX, progress));
    letter.setScaleY(std::lerp(from.scaleY, to.scaleY, progress));
}

} // namespace

void LevelUp::build()
{
    QuadBatchManager::build();
    double x = FirstLetter;
    for (const char* name : Letters) {
        if (items.size() == LettersInUp)
            x -= WordGap;
        const auto letter = GameAssetManager::getIMG(std::string("levelUp_") + name);
        letter->setX(x * design().scale);
        items.push_back(letter);
        x -= LetterPitch;
    }
    advance(0);
}

void LevelUp::advance(double seconds)
{
    _time += seconds;
    double delay = LetterDelay * static_cast<double>(items.size());
    for (const auto& letter : items)
        pose(*letter, std::max(0.0, _time - (delay -= LetterDelay)));
    QuadBatchManager::advance(seconds);
}

void LevelUpContainer::build()
{
    BaseSprite::build();
    addChild(make<LevelUp>());
    const auto stars = put(GameAssetManager::getParticle("xingxing", "xingxing"), Stars.x, Stars.y);
    stars->setScaleX(1.5 * design().scale);
    stars->setScaleY(2 * design().scale);
    scheduler().add(stars.get());
    stars->start();
    setScaleX(_sx);
    setScaleY(_sy);
    if (_time > 0)
        scheduler().callLater(this, _time, [this] { dispose(); });
}
