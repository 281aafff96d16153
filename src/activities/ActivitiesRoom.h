#pragma once

// Makes the activities known under their entry points.
void registerActivitiesRoom();
