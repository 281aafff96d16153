#pragma once

#include "engine/Event.h"
#include "engine/display/DrawingContext.h"
#include "engine/display/GlPainter.h"
#include "engine/display/Screen.h"

#include <map>
#include <memory>
#include <string>

union SDL_Event;

// The window, the loop and what comes from outside. The logic runs at 60 steps a second whatever
// the screen does; drawing happens once a shown frame, and only where that differs from the last one.
//
// Sends "back" for the back key, which never closes the application by itself, "deactivate" when it
// goes to the background, where nothing moves, or ends, and "activate" when it returns. Commands that are sent at
// "deactivate" still leave.
class Application : public EventDispatcher {
public:
    struct Options {
        std::string title;
        int width = 640;
        int height = 960;
        bool offscreen = false;
    };

    explicit Application(Options options) : _options(std::move(options)) { }

    // Why there is no window; "" when there is one.
    const std::string& error() const { return _context->error(); }
    Screen& screen() const { return *_screen; }
    void addRoot(Ref<DisplayObject> root); // below the native text fields

    int run(); // until somebody calls quit()
    void quit() { _running = false; }

    // --- By hand, for tests.
    void step(); // a sixtieth of a second; nothing in the background
    void deliver(); // what has come over the network and from files
    bool show(); // false: the screen shows this frame already
    const GlPainter& painter() const { return *_painter; }
    Bitmap picture(); // what the player sees now
    void goToBackground();
    void returnFromBackground();
    bool isActive() const { return _active; }
    void fingerDown(int finger, Point position);
    void fingerMoved(int finger, Point position); // told with the next step, or before its release
    void fingerUp(int finger, Point position);

protected:
    void build() override;
    void disposing() override;

private:
    bool paint();
    void handle(const SDL_Event& event);
    void handleKey(int key);
    Point inPixels(double partOfWidth, double partOfHeight) const;
    Point mousePosition(int x, int y) const;

    Options _options;
    std::unique_ptr<DrawingContext> _context;
    std::unique_ptr<GlPainter> _painter;
    Ref<Screen> _screen;
    std::map<int, Point> _moved; // fingers that have moved since the last step, with their last place
    bool _running = true, _active = true;
};
