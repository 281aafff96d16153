#pragma once

#include "core/Formation.h"
#include "toolkit/BaseSprite.h"

// What lies on the places of a formation's picture and tells how far each has come: its sign while the place
// is not raised, then a small star, from half of all refinements on a large one, and at last a steady glow.
// The place that has just been refined flashes once in the way of the next stage.
//
// Its origin is the middle of the picture. Whoever shows it holds the sets "Star" and "pvpForm2".
class RefineMovieSprite : public BaseSprite {
public:
    static constexpr int NoPlace = -1;

    explicit RefineMovieSprite(Formation formation, int refinedPlace = NoPlace)
        : _formation(formation), _refinedPlace(refinedPlace)
    {
    }

protected:
    void build() override;

private:
    void showPlace(int place, Point at);
    void showClip(const char* name, double framesPerSecond, double size, Point at);
    void flash(const char* name, double size, Point at);

    Formation _formation;
    int _refinedPlace;
};
