#pragma once

// Makes the screens of this room known under their entry points: the bag, equipment, jewels and chests.
void registerItemsRoom();
