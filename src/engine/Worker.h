#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

// The threads beside the main thread. They read and decode files; everything that touches objects,
// callbacks included, runs on the main thread.
//
// `work` runs there, a few calls at a time; what it returns runs on the main thread, on a later step
// and in the order of the calls. Capture plain data only, no Ref, no whileAlive, and no Value that
// another call has too.
void runInBackground(std::function<std::function<void()>()> work);
void stepWorker(); // runs what has come back; called once a step
bool workerIsBusy(); // something is on its way
void stopWorker(); // drops what waits and joins the thread

// The same with a callback for what `work` returns. The callback never leaves the main thread, so
// it may be bound to an object with whileAlive.
template <class Work, class Done>
void runInBackground(Work work, Done done)
{
    struct Job {
        std::optional<Done> done;
        std::optional<std::invoke_result_t<Work&>> result;
    };
    const auto job = std::make_shared<Job>();
    job->done.emplace(std::move(done));
    runInBackground([job, work = std::move(work)]() mutable -> std::function<void()> {
        job->result.emplace(work());
        return [job] {
            Done callback = std::move(*job->done);
            job->done.reset();
            callback(std::move(*job->result));
        };
    });
}
