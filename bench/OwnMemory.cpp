#include "bench/OwnMemory.h"

#include <array>
#include <atomic>
#include <cstdlib>
#include <malloc.h>
#include <new>
#include <numeric>

namespace {

// Each thread counts for itself: one counter for all would slow down what the other figures measure, static data most
// of all. Threads free what others have taken, so only the sum says something.
struct alignas(64) Counter {
    std::atomic<std::size_t> held = 0;

    void add(std::size_t bytes) { held.store(held.load(std::memory_order_relaxed) + bytes, std::memory_order_relaxed); }
};
std::array<Counter, 256> counters; // more than there are threads

Counter& ownCounter()
{
    static std::atomic<std::size_t> threads = 0;
    static thread_local Counter* own = nullptr;
    if (!own)
        own = &counters[threads++ % counters.size()];
    return *own;
}

}

std::size_t ownMemory()
{
    return std::accumulate(counters.begin(), counters.end(), std::size_t(0),
        [](std::size_t sum, const Counter& counter) { return sum + counter.held; });
}

void* operator new(std::size_t size)
{
    void* const memory = std::malloc(size);
    if (!memory)
        throw std::bad_alloc();
    ownCounter().add(malloc_usable_size(memory));
    return memory;
}

void operator delete(void* memory) noexcept
{
    ownCounter().add(-malloc_usable_size(memory));
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept
{
    operator delete(memory);
}
