#include "engine/Worker.h"
#include "engine/Object.h"

#include <gtest/gtest.h>

#include <chrono>
#include <string>
#include <thread>

namespace {

void finishWork()
{
    while (workerIsBusy()) {
        stepWorker();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

struct Screenful : Object { };

}

TEST(Worker, bringsResultsBackInOrderButNotToTheDisposed)
{
    std::string heard;
    const Ref<Screenful> shown = make<Screenful>(), left = make<Screenful>();
    runInBackground([] { return 'a'; }, whileAlive(shown.get(), [&](char result) { heard += result; }));
    runInBackground([] { return 1; }, whileAlive(left.get(), [&](int) { heard += 'x'; }));
    runInBackground([] { return 'b'; }, whileAlive(shown.get(), [&](char result) {
        heard += result;
        runInBackground([] { return 2; }, [&](int) { heard += 'c'; });
    }));
    left->dispose();
    EXPECT_EQ(heard, "");
    finishWork();
    EXPECT_EQ(heard, "abc");
}

TEST(Worker, dropsWhatWaitsWhenItStopsAndStartsAgain)
{
    std::string heard;
    runInBackground([] { return 1; }, [&](int) { heard += 'x'; });
    stopWorker();
    EXPECT_FALSE(workerIsBusy());
    runInBackground([] { return 1; }, [&](int) { heard += 'a'; });
    finishWork();
    EXPECT_EQ(heard, "a");
}
