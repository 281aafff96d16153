#pragma once

// Makes the screens of this room known under their entry points: teams, the ranked mode and formations.
void registerLineupRoom();
