#include "engine/platform/Application.h"

#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/Worker.h"
#include "engine/net/Http.h"
#include "engine/net/Socket.h"
#include "engine/platform/NativeText.h"
#include "engine/sound/Mixer.h"

#include <SDL.h>
#include <chrono>
#include <thread>

namespace {

constexpr int MouseFinger = -1;
constexpr double LongestPause = 0.25; // seconds that are caught up after the machine was busy

double secondsOf(Uint64 ticks)
{
    return static_cast<double>(ticks) / SDL_GetPerformanceFrequency();
}

} // namespace

void Application::build()
{
    // Touches come as fingers, mice as mice; neither pretends to be the other.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    _context = std::make_unique<DrawingContext>(_options.title, _options.width, _options.height, _options.offscreen);
    if (!error().empty())
        return;
    SDL_DisableScreenSaver();
    _painter = std::make_unique<GlPainter>();
    _screen = make<Screen>(_context->width(), _context->height());
    _screen->addChild(Ref<DisplayObject>(&NativeText::layer()));
}

void Application::disposing()
{
    stopWorker();
    if (_screen) {
        _screen->removeChild(&NativeText::layer());
        _screen->dispose();
    }
    _painter.reset();
    _context.reset();
    EventDispatcher::disposing();
}

void Application::addRoot(Ref<DisplayObject> root)
{
    _screen->addChildAt(std::move(root), _screen->childCount() - 1);
}

int Application::run()
{
    double time = secondsOf(SDL_GetPerformanceCounter()), due = 0;
    while (true) {
        SDL_Event event;
        while (_running && (_active ? SDL_PollEvent(&event) : SDL_WaitEvent(&event)))
            handle(event);
        if (!_running) {
            goToBackground();
            return 0;
        }

        const double passed = secondsOf(SDL_GetPerformanceCounter()) - time;
        time += passed;
        due = std::min(due + passed, LongestPause);
        if (due < StepTime) {
            std::this_thread::sleep_for(std::chrono::duration<double>(StepTime - due));
            continue;
        }
        for (; due >= StepTime; due -= StepTime)
            step();
        show();
    }
}

void Application::deliver()
{
    stepHttp();
    stepSockets();
    stepMixer();
    stepWorker();
}

// What has arrived during a pause comes before the timers that ran out meanwhile: a good reply is
// not lost to its time-out.
void Application::step()
{
    if (!_active)
        return;
    advanceClock(StepTime);
    for (const auto& [finger, position] : std::exchange(_moved, {}))
        _screen->fingerMoved(finger, position, now());
    deliver();
    stepTimers();
    scheduler().advance(StepTime);
    _screen->step();
}

bool Application::show()
{
    TextureSheet::sendNext();
    const bool differs = paint();
    if (differs)
        _context->swap();
    return differs;
}

bool Application::paint()
{
    _painter->begin(_context->width(), _context->height(), Black);
    _screen->paint(*_painter);
    return _painter->end();
}

Bitmap Application::picture()
{
    _painter->drawAgain();
    paint();
    _painter->drawAgain(); // the window hasn't shown it
    return _context->picture();
}

void Application::goToBackground()
{
    if (!std::exchange(_active, false))
        return;
    _moved.clear();
    _screen->cancelTouches();
    holdMixer(true);
    send("deactivate");
    sendWaitingHttp();
}

void Application::returnFromBackground()
{
    if (std::exchange(_active, true))
        return;
    holdMixer(false);
    _painter->drawAgain();
    send("activate");
}

void Application::fingerDown(int finger, Point position)
{
    _moved.erase(finger);
    _screen->fingerDown(finger, position, now());
}

// A mouse may report a thousand places a second, and lists take each for the way of a whole step.
void Application::fingerMoved(int finger, Point position)
{
    _moved[finger] = position;
}

// A drawn button acts first; only then does a text field lose its focus.
void Application::fingerUp(int finger, Point position)
{
    if (const auto moved = _moved.extract(finger))
        _screen->fingerMoved(finger, moved.mapped(), now());
    if (_screen->fingerUp(finger, position, now()))
        NativeText::touchEnded();
}

Point Application::inPixels(double partOfWidth, double partOfHeight) const
{
    return {partOfWidth * _context->width(), partOfHeight * _context->height()};
}

// The system counts in points, of which a dense screen has several pixels each.
Point Application::mousePosition(int x, int y) const
{
    int width = 1, height = 1;
    SDL_GetWindowSize(_context->window(), &width, &height);
    return inPixels(static_cast<double>(x) / width, static_cast<double>(y) / height);
}

void Application::handle(const SDL_Event& event)
{
    const auto finger = [&] { return static_cast<int>(event.tfinger.fingerId); };
    const auto fingerPlace = [&] { return inPixels(event.tfinger.x, event.tfinger.y); };
    switch (event.type) {
    case SDL_QUIT:
        quit();
        break;
    case SDL_FINGERDOWN:
        fingerDown(finger(), fingerPlace());
        break;
    case SDL_FINGERMOTION:
        fingerMoved(finger(), fingerPlace());
        break;
    case SDL_FINGERUP:
        fingerUp(finger(), fingerPlace());
        break;
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
            fingerDown(MouseFinger, mousePosition(event.button.x, event.button.y));
        break;
    case SDL_MOUSEMOTION:
        if (event.motion.state & SDL_BUTTON_LMASK)
            fingerMoved(MouseFinger, mousePosition(event.motion.x, event.motion.y));
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            fingerUp(MouseFinger, mousePosition(event.button.x, event.button.y));
        break;
    case SDL_TEXTINPUT:
        if (NativeText* field = NativeText::focused())
            field->type(event.text.text);
        break;
    case SDL_KEYDOWN:
        handleKey(event.key.keysym.sym);
        break;
    case SDL_APP_WILLENTERBACKGROUND:
        goToBackground();
        break;
    case SDL_APP_DIDENTERFOREGROUND:
        returnFromBackground();
        break;
    case SDL_RENDER_DEVICE_RESET:
        _context->loseAndRestore();
        break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
            _screen->resize(_context->width(), _context->height());
        else if (event.window.event == SDL_WINDOWEVENT_EXPOSED)
            _painter->drawAgain();
        else if (event.window.event == SDL_WINDOWEVENT_MINIMIZED)
            goToBackground();
        else if (event.window.event == SDL_WINDOWEVENT_RESTORED)
            returnFromBackground();
        break;
    default:
        break;
    }
}

void Application::handleKey(int key)
{
    if (key == SDLK_AC_BACK || key == SDLK_ESCAPE) {
        send("back");
        return;
    }
    using Key = NativeText::Key;
    constexpr std::pair<int, Key> keys[] = {{SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete},
        {SDLK_LEFT, Key::Left}, {SDLK_RIGHT, Key::Right}, {SDLK_HOME, Key::Home}, {SDLK_END, Key::End},
        {SDLK_RETURN, Key::Return}, {SDLK_KP_ENTER, Key::Return}};
    if (NativeText* field = NativeText::focused())
        for (const auto& [code, meaning] : keys)
            if (code == key) {
                field->press(meaning);
                return;
            }
}
