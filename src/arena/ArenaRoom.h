#pragma once

// Makes the screens of this room known under their entry points: arenas, mines, the world boss and the tower.
void registerArenaRoom();
