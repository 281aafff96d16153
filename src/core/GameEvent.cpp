#include "core/GameEvent.h"

#include "engine/Trace.h"

void EventBus::dispatchGameEvent(std::string_view type, Value data)
{
    if (type.empty()) {
        trace("The event bus was handed an event without a name.");
        return;
    }
    send(type, std::move(data));
}

EventBus& eventBus()
{
    // Never destroyed: its listeners may reach for objects that are gone at the program's end.
    static const auto& bus = *new Ref<EventBus>(make<EventBus>());
    return *bus;
}
