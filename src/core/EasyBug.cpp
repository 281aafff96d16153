#include "core/EasyBug.h"

#include <deque>

namespace {

constexpr std::size_t mostHeldBack = 60;        // some ten requests

struct Collector {
    std::map<EasyBug::Level, EasyBug::Sink> sinks;
    bool hasSinks = false;
    std::deque<std::pair<EasyBug::Level, EasyBug::Message>> heldBack;
};

Collector& collector()
{
    static Collector all;
    return all;
}

}

void EasyBug::setFunc(const std::map<Level, Sink>& sinks)
{
    for (const auto& [level, sink] : sinks)
        collector().sinks[level] = sink;
    collector().hasSinks = true;
    for (auto& [level, message] : std::exchange(collector().heldBack, {}))
        collect(level, std::move(message));
}

void EasyBug::collect(Level level, Message message)
{
    Collector& all = collector();
    if (!all.hasSinks) {
        if (all.heldBack.size() == mostHeldBack)
            all.heldBack.pop_front();
        all.heldBack.emplace_back(level, std::move(message));
    } else if (const auto found = all.sinks.find(level); found != all.sinks.end() && found->second) {
        found->second(message());
    }
}
