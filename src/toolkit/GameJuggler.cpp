#include "toolkit/GameJuggler.h"

#include "core/BattleSpeed.h"
#include "engine/Scheduler.h"
#include "engine/display/DisplayObject.h"

#include <numbers>
#include <optional>
#include <random>

namespace {

constexpr double mostAlpha = 0.99;

// Where a movement leads; what is not named stays as it is.
struct Goal {
    std::optional<Point> place = {};
    std::optional<Point> scale = {};
    std::optional<double> degrees = {};
    std::optional<double> alpha = {};
};

// The running step of a screen shake, and where its object belongs.
struct Quake {
    Weak<Tween> step;
    Weak<DisplayObject> object;
    Point home;
};
Quake runningQuake;

double shortened(double time)
{
    return time * battleSpeed().speed;
}

Tween& tween(DisplayObject* obj, double time, const std::string& type, const Goal& goal, GameJuggler::Action then)
{
    Tween& tween = scheduler().tween(obj, time, type);
    if (goal.place)
        tween.moveTo(goal.place->x, goal.place->y);
    if (goal.scale)
        tween.scaleTo(goal.scale->x, goal.scale->y);
    if (goal.degrees)
        tween.rotateTo(*goal.degrees * std::numbers::pi / 180);
    if (goal.alpha)
        tween.fadeTo(std::min(*goal.alpha, mostAlpha));
    return tween.onComplete([obj, then = std::move(then)] {
        scheduler().removeTweens(obj);
        if (then)
            then();
    });
}

void pingPong(DisplayObject* obj, double time, const std::string& type, const Goal& there, const Goal& back)
{
    tween(obj, time, type, there, [=] { pingPong(obj, time, type, back, there); });
}

void endUpright(DisplayObject* obj, const GameJuggler::Action& callback)
{
    obj->setRotation(0);
    if (callback)
        callback();
}

// A jump within the range and with the factors of a shake.
Point randomJump(const Value& para)
{
    static std::minstd_rand random;
    const double low = para["randQuake"][0].toNumber(), high = para["randQuake"][1].toNumber();
    const auto draw = [&] { return low + std::uniform_real_distribution<double>()(random) * (high - low); };
    const double x = draw() * para["waveQuakeX"].toInt();
    return {x, draw() * para["waveQuakeY"].toInt()};
}

}

void GameJuggler::addEaseFunc()
{
    registerTransition(AVERAGE, [](double r) { return r; });
    registerTransition(FRONT_RETURN, [](double r) { return 4 * r - 4 * r * r; });
    registerTransition(BACK_RETURN, [](double r) { return 4 * r * r - 4 * r; });
    registerTransition(SP, [](double r) {
        if (r <= 0.4)
            return -37.5 * r * r + 17.5 * r;
        return r <= 0.6 ? 1 : -2.5 * r + 2.5;
    });
}

void GameJuggler::delay(Object* owner, double time, Action callback)
{
    scheduler().callLater(owner, shortened(time), std::move(callback));
}

void GameJuggler::changeAlpha(
    DisplayObject* obj, double time, double alphaValue, Action callback, const std::string& type)
{
    tween(obj, shortened(time), type, {.alpha = alphaValue}, std::move(callback));
}

void GameJuggler::move(DisplayObject* obj, double time, double x, double y, double alphaValue, Action callback,
    const std::string& type, double delay)
{
    tween(obj, shortened(time), type, {.place = Point{x, y}, .alpha = alphaValue}, std::move(callback)).delay(delay);
}

void GameJuggler::zoom(DisplayObject* obj, double time, double scaleX, double scaleY, double alphaValue,
    Action callback, const std::string& type)
{
    normalZoom(obj, shortened(time), scaleX, scaleY, alphaValue, std::move(callback), type);
}

void GameJuggler::normalZoom(DisplayObject* obj, double time, double scaleX, double scaleY, double alphaValue,
    Action callback, const std::string& type)
{
    tween(obj, time, type, {.scale = Point{scaleX, scaleY}, .alpha = alphaValue}, std::move(callback));
}

void GameJuggler::zoomMove(DisplayObject* obj, double time, double scaleX, double scaleY, double x, double y,
    double alphaValue, Action callback, const std::string& type, double deg)
{
    const Goal goal{.place = Point{x, y}, .scale = Point{scaleX, scaleY}, .degrees = deg, .alpha = alphaValue};
    tween(obj, shortened(time), type, goal, std::move(callback));
}

void GameJuggler::shock(
    DisplayObject* obj, int count, double deg, double time, Action callback, const std::string& type)
{
    if (count <= 0)
        return endUpright(obj, callback);
    const int angle = static_cast<int>(count % 2 == 0 ? deg : -deg);
    tween(obj, shortened(time), type, {.degrees = angle}, [=] { shock(obj, count - 1, deg, time, callback, type); });
}

void GameJuggler::round(
    DisplayObject* obj, int count, double deg, double time, Action callback, const std::string& type)
{
    if (count == 0)
        return endUpright(obj, callback);
    tween(obj, shortened(time), type, {.degrees = deg}, [=] { round(obj, count - 1, deg, time, callback, type); });
}

void GameJuggler::quake(
    DisplayObject* obj, int count, const Value& para, double time, Action callback, const std::string& type)
{
    if (isQuakeing())
        return;
    if (count <= 0) {
        if (callback)
            callback();
        return;
    }
    const Point home{obj->x(), obj->y()}, jump = randomJump(para);
    Tween& step = tween(obj, shortened(time), type, {.place = Point{home.x + jump.x, home.y + jump.y}}, [=] {
        stopQuake();
        quake(obj, count - 1, para, time, callback, type);
    });
    runningQuake = {&step, obj, home};
}

// A step that was removed together with other tweens of its object holds up no later shake.
bool GameJuggler::isQuakeing()
{
    return runningQuake.step && runningQuake.object;
}

void GameJuggler::stopQuake(const DisplayObject* obj)
{
    if (obj && runningQuake.object.get() != obj)
        return;
    const Quake ended = std::exchange(runningQuake, {});
    if (!ended.step || !ended.object)
        return;
    scheduler().remove(ended.step.get());
    ended.object->moveTo(ended.home.x, ended.home.y);
}

void GameJuggler::zoomAimation(DisplayObject* obj, double scaleX, double scaleY, double time, const std::string& type)
{
    pingPong(obj, time, type, {.scale = Point{scaleX, scaleY}}, {.scale = Point{obj->scaleX(), obj->scaleY()}});
}

void GameJuggler::PointZoom(
    DisplayObject* obj, double time, double scaleX, double scaleY, double alphaValue, const std::string& type)
{
    pingPong(obj, time, type, {.scale = Point{scaleX, scaleY}, .alpha = alphaValue},
        {.scale = Point{obj->scaleX(), obj->scaleY()}, .alpha = obj->alpha()});
}

void GameJuggler::loopMove(DisplayObject* obj, double time, double x, double y, double alphaValue)
{
    pingPong(obj, time, "easeInOut", {.place = Point{x, y}, .alpha = alphaValue},
        {.place = Point{obj->x(), obj->y()}, .alpha = alphaValue});
}
