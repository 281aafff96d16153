// What the list of activities asks.

#include "Command.h"

namespace {

constexpr int untilBoss = 2 * 3600; // seconds

const Commands commands{
    {"wboss/getStartTimer", [](Call& call) { call.reply.set("time", untilBoss); }},
};

}
