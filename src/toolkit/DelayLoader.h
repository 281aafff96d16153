#pragma once

#include "engine/Object.h"

#include <functional>
#include <string>
#include <vector>

// Brings the large background of a screen while the wait sign shows, then has the screen drawn: at
// once when the background is there already. One loader works at a time; of those that wait, the
// last one made comes next, as its screen is the one on top.
//
// The screen frees its sets itself, with removeTextureAtlas.
class DelayLoader : public Object {
public:
    DelayLoader(std::vector<std::string> sets, std::function<void()> callback)
        : _sets(std::move(sets)), _callback(std::move(callback))
    {
    }

    void commit();

protected:
    void build() override; // takes a place in the queue

private:
    void load();
    void complete();

    std::vector<std::string> _sets;
    std::function<void()> _callback;
};
