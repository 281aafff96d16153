#include "Renewal.h"

#include "Clock.h"

#include <vector>

namespace {

struct Entry {
    Renewal::Period period;
    void (*begin)(Call&);
};

std::vector<Entry>& entries()
{
    static std::vector<Entry> entries;
    return entries;
}

}

Renewal::Renewal(Period period, void (*begin)(Call&))
{
    entries().push_back({period, begin});
}

// While it runs, `day` still tells when the player was here last.
void Renewal::carryOut(Call& call)
{
    const Value last = call.player.state["day"];
    if (last.same(today()))
        return;
    const bool isKnown = !last.isNull(); // whom the pack has saved goes on with his day
    const bool isNewWeek = weekOf(last.toInt()) != weekOf(today());
    for (const Entry& entry : entries())
        if (isKnown && (entry.period == Day || isNewWeek))
            entry.begin(call);
    call.player.state.set("day", today());
}
