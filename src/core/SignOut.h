#pragma once

#include <functional>

// What one player leaves behind, the next one on this device must not meet. DataModel empties itself;
// whatever else a feature keeps in statics, its room hands in where it registers:
//
//     atSignOut([] { GrowPanel::curHeroId.clear(); });
//
// It runs at each sign-out, when the screens have gone and DataModel is empty.
void atSignOut(std::function<void()> empty);

// For the stage, which signs the player out.
void emptyForNextPlayer();
