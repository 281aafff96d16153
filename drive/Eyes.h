#pragma once

#include "engine/display/Screen.h"

#include <map>
#include <string>
#include <vector>

// Finds on the screen what a player would see and touch.
class Eyes {
public:
    // The pack says which words are painted into which pictures.
    explicit Eyes(const std::string& packFolder);

    struct Seen {
        std::string name; // of a picture, or the text itself
        bool isText;
        Rectangle area; // the visible part, in stage pixels
        bool touchable; // a finger on its middle reaches it

        Point middle() const { return {area.x + area.width / 2, area.y + area.height / 2}; }
    };
    // Everything in sight, topmost first.
    std::vector<Seen> look(Screen& screen) const;

    // A name means the picture; in quotes it means a text, or the words on a picture.
    bool means(const Seen& seen, const std::string& wanted) const;
    // What can be seen, in words, for the report of a failed step.
    std::string describe(Screen& screen) const;

private:
    std::map<std::string, std::string> _captions;
};
