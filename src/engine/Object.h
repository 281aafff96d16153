#pragma once

#include <cassert>
#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

template <class T>
class Ref;

// The base of everything that screens, replies and effects share: display objects, controllers,
// records. Counted references (Ref) keep an object; the last one to go disposes it first.
//
// Disposing is not deleting: it ends what the object started (tweens, timers, loads, listeners)
// without calling back. A disposed object accepts every call and does nothing, so a button may
// destroy its own screen while the touch is still on its way to the list behind.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // May be called twice and at any time, also from the object's own handler.
    void dispose();
    bool disposed() const { return _disposed; }

    // How many objects are in memory. What a screen leaves behind shows here.
    static int living() { return _living; }

protected:
    Object() { ++_living; }
    virtual ~Object();

    // Runs once, right after the constructor. Constructors only keep their arguments; whatever a
    // subclass may replace happens here. An override calls its base first.
    virtual void build() { }

    // Runs first, while the object is still whole and can speak. It may dispose the object itself.
    virtual void beforeDisposing() { }

    // What dispose() does, once. An override calls its base last.
    virtual void disposing() { }

private:
    template <class T>
    friend class Ref;
    template <class T>
    friend class Weak;
    template <class T, class... Arguments>
    friend Ref<T> make(Arguments&&...);

    // Outlives the object for as long as somebody may still ask whether it is alive.
    struct Life {
        Object* object;
        int watchers;
    };

    void keep() { ++_references; }
    void letGo();
    Life* watch();
    static void unwatch(Life* life);

    static inline int _living = 0;

    int _references = 0;
    bool _disposed = false;
    Life* _life = nullptr;
};

// A counted reference. Parents hold their children with it; children point upward with plain
// pointers, and no closure holds a Ref to its own owner.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) { }
    Ref(T* object) : _object(object)
    {
        if (_object)
            base()->keep();
    }
    Ref(const Ref& other) : Ref(other._object) { }
    Ref(Ref&& other) noexcept : _object(std::exchange(other._object, nullptr)) { }
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get()))
    {
    }
    ~Ref() { reset(); }

    Ref& operator=(Ref other) noexcept
    {
        std::swap(_object, other._object);
        return *this;
    }
    void reset()
    {
        if (Object* object = base()) {
            _object = nullptr;
            object->letGo();
        }
    }

    T* get() const { return _object; }
    T* operator->() const { return _object; }
    T& operator*() const { return *_object; }
    explicit operator bool() const { return _object != nullptr; }
    friend bool operator==(const Ref& a, const Ref& b) { return a._object == b._object; }
    friend bool operator==(const Ref& a, const T* b) { return a._object == b; }

private:
    // A header may hold a Ref to a class that it only names. So this does not ask for the way from
    // T to Object: it relies on Object being the first base of all, which make() checks.
    Object* base() const { return reinterpret_cast<Object*>(const_cast<std::remove_const_t<T>*>(_object)); }

    T* _object = nullptr;
};

// Points to an object without keeping it; empty once the object is disposed.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(T* object) : _life(object ? static_cast<Object*>(object)->watch() : nullptr) { }
    Weak(const Ref<T>& object) : Weak(object.get()) { }
    Weak(const Weak& other) : _life(other._life)
    {
        if (_life)
            ++_life->watchers;
    }
    Weak(Weak&& other) noexcept : _life(std::exchange(other._life, nullptr)) { }
    ~Weak() { Object::unwatch(_life); }
    Weak& operator=(Weak other) noexcept
    {
        std::swap(_life, other._life);
        return *this;
    }

    T* get() const { return _life && _life->object ? static_cast<T*>(_life->object) : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }

private:
    Object::Life* _life = nullptr;
};

// Makes an object and lets it build itself: make<GameText>(200, 30, "Hello").
template <class T, class... Arguments>
Ref<T> make(Arguments&&... arguments)
{
    Ref<T> object(new T(std::forward<Arguments>(arguments)...));
    assert(static_cast<void*>(static_cast<Object*>(object.get())) == static_cast<void*>(object.get()));
    static_cast<Object*>(object.get())->build();
    return object;
}

// A callback that is bound to its owner; see whileAlive.
template <class T, class Function>
struct BoundCallback {
    Weak<T> owner;
    mutable Function function;

    template <class... Arguments>
    void operator()(Arguments&&... arguments) const
    {
        const Ref<T> alive = owner.get();
        if (!alive)
            return;
        if constexpr (std::is_invocable_v<Function&, Arguments...>)
            function(std::forward<Arguments>(arguments)...);
        else
            function(); // it does not care for the arguments
    }
};

// Binds a callback to its owner: once the owner is disposed, calling it does nothing. The owner
// stays in memory while the callback runs.
template <class T, class Function>
BoundCallback<T, Function> whileAlive(T* owner, Function function)
{
    return {Weak<T>(owner), std::move(function)};
}
