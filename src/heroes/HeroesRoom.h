#pragma once

// Makes the screens of this room known under their entry points: heroes: their cards, draws, forms and looks.
void registerHeroesRoom();
