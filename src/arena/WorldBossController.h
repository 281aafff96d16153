#pragma once

#include "core/BaseController.h"

// Speaks about the world boss, whom all players fight together.
class WorldBossController : public BaseController {
public:
    // Asks how long it is until he comes; the stage keeps the answer in `worldBossTimer`.
    void getStartTimer(Action then);
};
