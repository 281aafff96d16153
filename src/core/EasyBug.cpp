#include "core/EasyBug.h"

#include <deque>

namespace {

constexpr std::size_t mostHeldBack = 60; // some ten requests
constexpr std::size_t mostBytesHeldBack = 1 << 20;

struct Collector {
    std::map<EasyBug::Level, EasyBug::Sink> sinks;
    bool hasSinks = false;
    struct HeldBack {
        EasyBug::Level level;
        EasyBug::Message message;
        std::size_t bytes;
    };
    std::deque<HeldBack> heldBack;
    std::size_t bytes = 0; // of all that is held back

    void holdBack(HeldBack held)
    {
        if (held.bytes > mostBytesHeldBack)
            return;
        bytes += held.bytes;
        heldBack.push_back(std::move(held));
        while (heldBack.size() > mostHeldBack || bytes > mostBytesHeldBack) {
            bytes -= heldBack.front().bytes;
            heldBack.pop_front();
        }
    }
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
    collector().bytes = 0;
    for (auto& [level, message, bytes] : std::exchange(collector().heldBack, {}))
        collect(level, std::move(message), bytes);
}

void EasyBug::collect(Level level, Message message, std::size_t bytes)
{
    Collector& all = collector();
    if (!all.hasSinks) {
        all.holdBack({level, std::move(message), bytes});
    } else if (const auto found = all.sinks.find(level); found != all.sinks.end() && found->second) {
        found->second(message());
    }
}
