#pragma once

#include "engine/Object.h"
#include "toolkit/GameAssetManager.h"

#include <functional>
#include <string>
#include <vector>

class DisplayObject;

// A ground of its own behind a screen, or behind one view of it, and the bars that give way to it. It
// loads what the screen needs, and comes and goes with it, also around battles:
//
//     void CardBookMainPanel::build()
//     {
//         BasePanel::build();
//         _ground = make<Backdrop>(*this, Backdrop::Style{.sets = {"cardbook", "family_bg"},
//                                                         .picture = "family_bg",
//                                                         .hides = Backdrop::NoBar,
//                                                         .shown = [this] { show(); }});
//     }
class Backdrop : public Object {
public:
    enum Bars { NoBar, TopBar, BothBars };

    struct Style {
        std::vector<std::string> sets; // that the screen draws from, also that of the picture
        std::string picture;
        Bars hides = NoBar;
        std::function<void()> shown; // once, when the ground first shows: the screen builds itself, then hears the news
    };

    // `owner` is the screen or the view, and holds the backdrop.
    Backdrop(DisplayObject& owner, Style style) : _owner(&owner), _style(std::move(style)) { }

protected:
    void build() override;
    void disposing() override;

private:
    void show();
    void leave();

    static inline Backdrop* _current = nullptr; // the one that the player sees

    Weak<DisplayObject> _owner;
    Style _style;
    AssetHold _art;
    bool _isLoaded = false;
};
