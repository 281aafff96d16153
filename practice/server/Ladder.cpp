#include "Ladder.h"

#include "Lists.h"
#include "Rivals.h"

#include <algorithm>

Ladder::Ladder(Call& call, const char* name) : _call(call), _name(name), _ids(call.player.state[name].items())
{
    if (!_ids.empty())
        return;
    for (const Value& rival : rivals(call.world))
        _ids.insert(_ids.begin(), rival["id"]);
    _ids.push_back(0);
}

std::size_t Ladder::rankOf(const Value& id) const
{
    return std::ranges::find_if(_ids, [&](const Value& other) { return other.same(id); }) - _ids.begin();
}

void Ladder::climb(const Value& beaten)
{
    const std::size_t own = ownRank(), other = rankOf(beaten);
    if (other < own)
        std::swap(_ids[own], _ids[other]);
    _call.player.state.set(_name, toList(_ids));
}
