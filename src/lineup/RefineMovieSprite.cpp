#include "lineup/RefineMovieSprite.h"

#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/PlayOnce.h"

#include <array>

namespace {

// The places on the picture of each formation, from its middle, in design units.
constexpr Point spots[Formation::All][Formation::Places] = {
    {{-174, 90}, {-160, -60}, {-58, -140}, {58, -140}, {160, -60}, {174, 90}},
    {{-180, -80}, {0, -130}, {180, -80}, {-180, 90}, {0, 40}, {180, 90}},
    {{-114, -110}, {114, -110}, {-180, 0}, {180, 0}, {-114, 110}, {114, 110}},
    {{-186, -90}, {0, -90}, {186, -90}, {-186, 90}, {0, 90}, {186, 90}},
};

constexpr const char* Glow = "xingyunliang";
constexpr const char* Star = "xiaoxingyun";

// Frames a second. The glows don't beat in time.
constexpr std::array<double, Formation::Places> glowRates = {17, 23, 20, 20, 25, 20};
constexpr double StarRate = 12, FlashRate = 20;

constexpr double LargeStar = 2, SignSize = 0.7;

}

void RefineMovieSprite::build()
{
    BaseSprite::build();
    for (int place = 0; place < Formation::Places; ++place)
        showPlace(place, spots[_formation.index][place]);
}

void RefineMovieSprite::showPlace(int place, Point at)
{
    const int refined = _formation.refineLevel(place), top = _formation.topRefineLevel();
    const bool isNew = place == _refinedPlace;
    if (_formation.placeLevel(place) == 0) {
        putImage("wenzi_p" + std::to_string(place), at.x, at.y)->setScale(SignSize);
    } else if (refined >= top) {
        showClip(Glow, glowRates[place], 1, at);
    } else if (refined > top / 2) {
        if (isNew)
            flash(Glow, 1, at);
        showClip(Star, StarRate, LargeStar, at);
    } else {
        if (isNew)
            flash(Star, LargeStar, at);
        showClip(Star, StarRate, 1, at);
    }
}

void RefineMovieSprite::showClip(const char* name, double framesPerSecond, double size, Point at)
{
    const auto clip = put(GameAssetManager::getMC(name, framesPerSecond), at.x, at.y);
    clip->setScale(size);
    scheduler().add(clip.get());
}

void RefineMovieSprite::flash(const char* name, double size, Point at)
{
    const double scale = design().scale;
    playOnce(
        *this, name, FlashRate, {at.x * scale, at.y * scale}, [] {}, size);
}
