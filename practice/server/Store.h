#pragma once

#include "engine/data/Value.h"

#include <string>

// The services of the device that the game is played on. Its store sells without money: what is
// asked for is bought at once. Answers what the service `name` ("com.brennot.gp/pay") reports.
Value callService(const std::string& name, const Value& arguments);
