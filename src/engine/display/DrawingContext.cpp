#include "engine/display/DrawingContext.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <string_view>

namespace {

const DrawingContext* current = nullptr;
int contexts = 0;
bool hasAstc = false;

} // namespace

DrawingContext::DrawingContext(const std::string& title, int width, int height, bool offscreen)
{
    if (offscreen)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        _error = SDL_GetError();
        return;
    }
    // Where there is no display, SDL goes on with a driver that shows nothing.
    if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
        _error = "there is no display";
        return;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
    _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
        SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI);
    makeContext();
}

DrawingContext::~DrawingContext()
{
    current = nullptr;
    TextureSheet::forgetUploads();
    if (_context)
        SDL_GL_DeleteContext(_context);
    if (_window)
        SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void DrawingContext::makeContext()
{
    _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
    if (!_context) {
        _error = SDL_GetError();
        return;
    }
    ++contexts;
    current = this;
    const auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    hasAstc = extensions
        && std::string_view(extensions).find("GL_KHR_texture_compression_astc_ldr") != std::string_view::npos;
}

bool DrawingContext::exists()
{
    return current != nullptr;
}

int DrawingContext::generation()
{
    return contexts;
}

bool DrawingContext::takesAstc()
{
    return exists() && hasAstc;
}

int DrawingContext::width() const
{
    int width = 0;
    SDL_GL_GetDrawableSize(_window, &width, nullptr);
    return width;
}

int DrawingContext::height() const
{
    int height = 0;
    SDL_GL_GetDrawableSize(_window, nullptr, &height);
    return height;
}

void DrawingContext::swap()
{
    SDL_GL_SwapWindow(_window);
}

Bitmap DrawingContext::picture() const
{
    Bitmap picture{width(), height(), {}, true};
    const std::size_t row = std::size_t(4) * picture.width;
    picture.rgba.resize(row * picture.height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.rgba.data());
    // OpenGL counts rows from below. The window has no transparent places.
    for (int y = 0; y < picture.height / 2; ++y)
        std::swap_ranges(
            &picture.rgba[y * row], &picture.rgba[y * row] + row, &picture.rgba[(picture.height - 1 - y) * row]);
    for (std::size_t alpha = 3; alpha < picture.rgba.size(); alpha += 4)
        picture.rgba[alpha] = 255;
    return picture;
}

void DrawingContext::loseAndRestore()
{
    SDL_GL_DeleteContext(_context);
    current = nullptr;
    TextureSheet::forgetUploads();
    makeContext();
}
