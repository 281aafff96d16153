#pragma once

#include "engine/Scheduler.h"
#include "engine/display/QuadBatch.h"

#include <vector>

// Draws a list of moving images in one go. The images are on no stage: tweens move them, and the
// batch takes them over anew with each step. It takes no touches.
class QuadBatchManager : public QuadBatch, public Steppable {
public:
    std::vector<Ref<DisplayObject>> items; // in drawing order: images, quads and other batches

    // Both count from the next step.
    void addItem(Ref<DisplayObject> object) { _added.push_back(std::move(object)); }
    void removeItem(Ref<DisplayObject> object) { _removed.push_back(std::move(object)); }

    void start() { scheduler().add(this); } // done once it is made
    void stop() { scheduler().remove(this); }
    void release(); // forgets all images; the last picture stays

    void advance(double seconds) override;

protected:
    void build() override;

private:
    std::vector<Ref<DisplayObject>> _added, _removed;
};
