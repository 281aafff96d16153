#pragma once

#include "engine/Event.h"

// Names of the events by which the parts of the client tell each other that something is done.
namespace GameEvent {

// How a request ended, sent by the controller that made it. The outcome always comes later than the
// call, so listening may begin after it.
inline constexpr std::string_view Complete = "gameevent_conmplete"; // data: the reply's data
inline constexpr std::string_view Error = "gameevent_error"; // data: the refusal
inline constexpr std::string_view ConnectionError = "gameevent_connection_error";

// Sent on the event bus.
inline constexpr std::string_view InnerServerError = "gameevent_inner_server_error"; // data: the refusal
inline constexpr std::string_view ConnectionStart = "connection_start"; // the status of a response is there

// Battles, sent by the record holder and the battle player.
inline constexpr std::string_view DataLoaded = "data_loaded"; // the pictures of the record are there
inline constexpr std::string_view InitEnemyFinish = "init_enemy_finish"; // the enemy's places are set up
inline constexpr std::string_view TurnFinish = "turn_finish"; // every actor of the turn has finished

}

// Carries what concerns the whole application and no single controller.
class EventBus : public EventDispatcher {
public:
    // An event without a name is a mistake of the caller: it is reported and not sent.
    void dispatchGameEvent(std::string_view type, Value data = {});
};

EventBus& eventBus();
