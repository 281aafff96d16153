#include "engine/Event.h"

#include <algorithm>
#include <iterator>

struct EventDispatcher::Entry {
    ListenerId id;
    std::string type;
    Listener listener;
    bool once;
    bool gone = false;
};

EventDispatcher::ListenerId EventDispatcher::addListener(std::string_view type, Listener listener, bool once)
{
    if (disposed())
        return 0;
    _listeners.push_back(std::make_shared<Entry>(++_lastId, std::string(type), std::move(listener), once));
    listenerAdded(type);
    return _lastId;
}

void EventDispatcher::off(ListenerId id)
{
    const auto found = std::ranges::find(_listeners, id, &Entry::id);
    if (found == _listeners.end())
        return;
    // What the listener holds may reach for this object when it goes: first out, then away.
    const std::shared_ptr<Entry> ended = std::move(*found);
    _listeners.erase(found);
    ended->gone = true;
}

void EventDispatcher::off(std::string_view type)
{
    const auto stays = [&](const auto& entry) { return entry->type != type; };
    const auto ended = std::ranges::stable_partition(_listeners, stays);
    const std::vector<std::shared_ptr<Entry>> away(std::move_iterator(ended.begin()), std::move_iterator(ended.end()));
    _listeners.erase(ended.begin(), ended.end());
    for (const auto& entry : away)
        entry->gone = true;
}

bool EventDispatcher::hasListener(std::string_view type) const
{
    return std::ranges::any_of(_listeners, [&](const auto& entry) { return entry->type == type; });
}

void EventDispatcher::send(std::string_view type, Value data)
{
    if (disposed())
        return;
    std::vector<std::shared_ptr<Entry>> listeners;
    const auto hears = [&](const auto& entry) { return entry->type == type; };
    std::ranges::copy_if(_listeners, std::back_inserter(listeners), hears);
    if (listeners.empty())
        return;

    const Ref<EventDispatcher> alive(this);
    const Event event{type, *this, std::move(data)};
    for (const auto& entry : listeners) {
        if (entry->gone)
            continue;
        if (entry->once)
            off(entry->id);
        entry->listener(event);
    }
}

void EventDispatcher::disposing()
{
    const auto ended = std::exchange(_listeners, {});
    for (const auto& entry : ended)
        entry->gone = true;
}
