#include "engine/Worker.h"

#include <algorithm>
#include <array>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {

struct Job {
    std::function<std::function<void()>()> work;
    std::function<void()> result;
    bool isDone = false;
};

struct Workers {
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::shared_ptr<Job>> jobs; // in the order of the calls, until their results have run
    std::deque<std::shared_ptr<Job>> waiting; // those that nobody has begun
    bool stopping = false;
    std::array<std::thread, 3> threads;

    ~Workers() { stop(); }

    void start()
    {
        if (!threads[0].joinable())
            for (std::thread& thread : threads)
                thread = std::thread([this] { run(); });
    }

    void stop()
    {
        {
            const std::scoped_lock lock(mutex);
            stopping = true;
        }
        wake.notify_all();
        for (std::thread& thread : threads)
            if (thread.joinable())
                thread.join();
        waiting.clear();
        jobs.clear();
        stopping = false;
    }

    void run()
    {
        std::unique_lock lock(mutex);
        while (true) {
            wake.wait(lock, [this] { return stopping || !waiting.empty(); });
            if (stopping)
                return;
            const std::shared_ptr<Job> job = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            job->result = job->work();
            job->work = nullptr;
            lock.lock();
            job->isDone = true;
        }
    }

    std::size_t finished() const
    {
        return std::ranges::find(jobs, false, [](const auto& job) { return job->isDone; }) - jobs.begin();
    }
};

Workers& workers()
{
    static Workers all;
    return all;
}

}

void runInBackground(std::function<std::function<void()>()> work)
{
    Workers& all = workers();
    {
        const std::scoped_lock lock(all.mutex);
        all.waiting.push_back(std::make_shared<Job>(Job{std::move(work)}));
        all.jobs.push_back(all.waiting.back());
    }
    all.start();
    all.wake.notify_one();
}

void stepWorker()
{
    Workers& all = workers();
    std::unique_lock lock(all.mutex);
    for (std::size_t left = all.finished(); left > 0 && !all.jobs.empty(); --left) {
        const std::shared_ptr<Job> job = std::move(all.jobs.front());
        all.jobs.pop_front();
        lock.unlock();
        if (job->result)
            job->result();
        lock.lock();
    }
}

bool workerIsBusy()
{
    Workers& all = workers();
    const std::scoped_lock lock(all.mutex);
    return !all.jobs.empty();
}

void stopWorker()
{
    workers().stop();
}
