#pragma once

#include "core/JsonConnection.h"
#include "engine/Event.h"

#include <initializer_list>

// Speaks with the game server for one feature. Anyone may listen to how its requests end (see
// GameEvent).
class Controller : public EventDispatcher {
public:
    // Sends the feature's main command, where it has one.
    virtual void start(const Value& = {}) { }
};

// Each operation of a controller sends one command. It may be dropped right after the call: it lives
// until its request has ended.
class BaseController : public Controller {
public:
    using Result = std::function<void(const Value& data)>;
    using Error = std::function<void(const ErrorObject& error)>;
    using Action = std::function<void()>;

    // How the request ended, once its spinner has gone. Both may be set after the call:
    //
    //     const auto shop = make<ShopController>();
    //     shop->failed = whileAlive(this, [this] { _buy->setTouchable(true); });
    //     shop->buy(id);
    Result callback; // well
    // The server refused, the connection was lost, or no reply came in time: give back what was locked or
    // shown early for the request. The player reads why in a box that comes by itself, but for a time-out.
    Action failed;
    // Shows a spinner while the request is on its way, and a box that says why it failed. False, set before the call,
    // for what the player never asked for.
    bool tellsPlayer = true;

    // `params` gets the fields that every command carries. Without `error`, `fault` or `overtime` the
    // controller sends an event instead.
    void call(const std::string& command, Result result, Value params = {}, Error error = {}, Action fault = {},
        Action overtime = {});

    // A reply is being applied: a screen that opens now, with a value, is about what the server has told.
    static inline bool isAnswering = false;

    // For a result that finds nothing done: the server may refuse in a reply that counts as a success, with false, an
    // empty list or nothing where the outcome would stand. Then `failed` runs instead of `callback`.
    static void endAsRefused() { isRefused = true; }
    static inline bool isRefused = false; // by the result that has just run
    // Whether a reply may be such a refusal. A success may leave much out: so each of `fields` is without an outcome,
    // and the player's own record unchanged, which holds what he pays and gets in silver, gems or points.
    static bool tellsNothing(const Value& reply, std::initializer_list<const char*> fields);

protected:
    // A command of the way in, where nobody else says what went wrong: this does, and then `failed`
    // gives the screen back.
    void callOnTheWayIn(const std::string& command, Result result, Value params, Action failed);
    void disposing() override;

    Value sendObject = Value::object(); // the command's own fields
};
