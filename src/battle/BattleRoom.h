#pragma once

// Makes the stage screens known under their entry points.
void registerBattleRoom();
