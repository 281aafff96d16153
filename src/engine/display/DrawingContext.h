#pragma once

#include "engine/display/Texture.h"

#include <string>

struct SDL_Window;

// The window and its OpenGL ES 2 context. Without a display it draws into memory all the same, for
// tests. There is one at a time.
class DrawingContext {
public:
    DrawingContext(const std::string& title, int width, int height, bool offscreen);
    ~DrawingContext();
    DrawingContext(const DrawingContext&) = delete;
    DrawingContext& operator=(const DrawingContext&) = delete;

    static bool exists();
    // Why the last context could not be made; "" when it stands.
    const std::string& error() const { return _error; }

    int width() const; // in pixels
    int height() const;
    SDL_Window* window() const { return _window; }
    void swap(); // shows what was drawn
    Bitmap picture() const; // what was drawn since the last swap

    // Phones take the context away while the application sleeps. Everything that was uploaded goes
    // up again when it is next drawn.
    void loseAndRestore();
    // Whether the chip takes pictures packed as ASTC, and so whether the small files serve.
    static bool takesAstc();
    // Rises with each context, so that shaders and buffers know that they are gone.
    static int generation();

private:
    void makeContext();

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    std::string _error;
};
