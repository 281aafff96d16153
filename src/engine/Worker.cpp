#include "engine/Worker.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {

struct Worker {
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::function<std::function<void()>()>> waiting;
    std::deque<std::function<void()>> done;
    bool working = false, stopping = false;
    std::thread thread;

    ~Worker() { stop(); }

    void start()
    {
        if (!thread.joinable())
            thread = std::thread([this] { run(); });
    }

    void stop()
    {
        {
            const std::scoped_lock lock(mutex);
            stopping = true;
        }
        wake.notify_one();
        if (thread.joinable())
            thread.join();
        waiting.clear();
        done.clear();
        stopping = false;
    }

    void run()
    {
        std::unique_lock lock(mutex);
        while (true) {
            wake.wait(lock, [this] { return stopping || !waiting.empty(); });
            if (stopping)
                return;
            auto work = std::move(waiting.front());
            waiting.pop_front();
            working = true;
            lock.unlock();
            auto result = work();
            work = nullptr;
            lock.lock();
            done.push_back(std::move(result));
            working = false;
        }
    }
};

Worker& worker()
{
    static Worker one;
    return one;
}

}

void runInBackground(std::function<std::function<void()>()> work)
{
    Worker& one = worker();
    {
        const std::scoped_lock lock(one.mutex);
        one.waiting.push_back(std::move(work));
    }
    one.start();
    one.wake.notify_one();
}

void stepWorker()
{
    Worker& one = worker();
    std::unique_lock lock(one.mutex);
    for (std::size_t left = one.done.size(); left > 0 && !one.done.empty(); --left) {
        const std::function<void()> result = std::move(one.done.front());
        one.done.pop_front();
        lock.unlock();
        if (result)
            result();
        lock.lock();
    }
}

bool workerIsBusy()
{
    Worker& one = worker();
    const std::scoped_lock lock(one.mutex);
    return one.working || !one.waiting.empty() || !one.done.empty();
}

void stopWorker()
{
    worker().stop();
}
