#include "engine/Trace.h"

#include <cstdio>
#include <mutex>
#include <set>
#include <string>

void trace(std::string_view line)
{
    static std::mutex mutex;
    static std::set<std::string, std::less<>> said;
    constexpr std::size_t mostLines = 1000; // nothing here may grow without bounds

    const std::scoped_lock lock(mutex);
    if (said.size() >= mostLines || !said.emplace(line).second)
        return;
    std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
}
