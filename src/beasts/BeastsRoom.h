#pragma once

// Makes the screens of this room known under their entry points: beasts and summons.
void registerBeastsRoom();
