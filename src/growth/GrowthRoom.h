#pragma once

// Makes the screens of this room known under their entry points: skills, scrolls, sigils and all else by which heroes
// grow.
void registerGrowthRoom();
