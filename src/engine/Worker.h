#pragma once

#include <functional>

// The one thread beside the main thread. It reads and decodes files; everything that touches
// objects, callbacks included, runs on the main thread.
//
// `work` runs there, in the order of the calls; what it returns runs on the main thread, on a
// later step. Capture plain data only, no Ref.
void runInBackground(std::function<std::function<void()>()> work);
void stepWorker();              // runs what has come back; called once a step
bool workerIsBusy();            // something is on its way
void stopWorker();              // drops what waits and joins the thread
