#pragma once

#include "engine/Object.h"
#include "engine/data/Value.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class EventDispatcher;

struct Event {
    std::string_view type;
    EventDispatcher& sender;
    Value data;
};

// Sends named events to listeners. Sending returns when all of them have run, in the order in
// which they were added. Listeners may come and go meanwhile: a removed one is not called any
// more, a new one hears the next event.
class EventDispatcher : public Object {
public:
    using Listener = std::function<void(const Event&)>;
    using ListenerId = unsigned;

    // A handler takes the event or nothing: on("complete", [this] { ... }).
    template <class Handler>
    ListenerId on(std::string_view type, Handler handler)
    {
        return addListener(type, wrap(std::move(handler)), false);
    }
    // Heard once, then forgotten.
    template <class Handler>
    ListenerId once(std::string_view type, Handler handler)
    {
        return addListener(type, wrap(std::move(handler)), true);
    }
    void off(ListenerId id);
    void off(std::string_view type);
    bool hasListener(std::string_view type) const;
    void send(std::string_view type, Value data = {});

protected:
    // Someone began to listen for this type.
    virtual void listenerAdded(std::string_view) { }
    void disposing() override;

private:
    struct Entry;

    template <class Handler>
    static Listener wrap(Handler handler)
    {
        if constexpr (std::is_invocable_v<Handler&, const Event&>)
            return Listener(std::move(handler));
        else
            return [handler = std::move(handler)](const Event&) mutable { handler(); };
    }
    ListenerId addListener(std::string_view type, Listener listener, bool once);

    std::vector<std::shared_ptr<Entry>> _listeners;
    ListenerId _lastId = 0;
};
