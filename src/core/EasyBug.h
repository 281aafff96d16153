#pragma once

#include "engine/data/Value.h"

#include <functional>
#include <map>
#include <vector>

// Collects what developers may want to see. Each message goes to the function that is set for its
// level, and is dropped when there is none; it is only made when somebody takes it. Messages from
// before the first setFunc are held back for it: the latest ones, as far as a little memory goes.
class EasyBug {
public:
    enum class Level { Debug, Info, Log, Warn, Error, Data };
    using Message = std::function<std::vector<Value>()>;
    using Sink = std::function<void(const std::vector<Value>&)>;

    static void setFunc(const std::map<Level, Sink>& sinks);

    static void debug(Message message) { collect(Level::Debug, std::move(message)); }
    static void log(Message message) { collect(Level::Log, std::move(message)); }
    // `bytes` says how much a large message holds.
    static void showData(Message message, std::size_t bytes = 0) { collect(Level::Data, std::move(message), bytes); }

private:
    static void collect(Level level, Message message, std::size_t bytes = 0);
};
