#pragma once

// Makes the hub's own screens known under their entry points.
void registerHubRoom();
