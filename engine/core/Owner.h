#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {

class Routine;
class RoutineHandle;

// The base class of everything that owns event handlers, callbacks, routines or tweens, or that a Ref points to. An
// owner's life ends when it is destroyed, when it returns to its pool and when CancelAll is called. Its handlers,
// callbacks, routines and tweens then stop by themselves, and every Ref to it becomes empty.
// How this works: each owner has a slot in one table, which holds the number of its current life. A handler or Ref
// remembers the number that it found there, and compares the two before it does anything.
class Owner {
public:
    Owner() : slot(TakeSlot()) {}
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;
    virtual ~Owner();

    // Ends the current life and begins the next one.
    void CancelAll() { ++lives[slot]; }

    // Runs the routine up to its first wait, and from then on one step a frame until this life ends.
    RoutineHandle Run(Routine routine);

    // The number of the life that the slot's owner is in now.
    static uint32_t LifeNumber(uint32_t slot) { return lives[slot]; }

    const uint32_t slot;

private:
    static uint32_t TakeSlot();

    // Handlers and the like without an owner use slot 0, whose life never ends.
    static inline std::vector<uint32_t> lives{0};
    static inline std::vector<uint32_t> freeSlots;
};

// Remembers the current life of an owner and tells later whether it still lasts. Without an owner it lasts forever.
struct Life {
    uint32_t slot = 0;
    uint32_t number = 0;

    Life() = default;
    explicit Life(const Owner* owner) : slot(owner ? owner->slot : 0), number(Owner::LifeNumber(slot)) {}
    bool Lasts() const { return Owner::LifeNumber(slot) == number; }
    bool operator==(const Life&) const = default;
};

// Thrown when an empty Ref is used.
struct Gone : std::runtime_error {
    using runtime_error::runtime_error;
};

// A reference that becomes empty when the life of its object ends, which for a pooled object is its return to the pool.
// It takes no more room than two pointers. Comparison and hash do not change when it becomes empty, so it can serve as
// a key.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(T* object) : object(object), life(object) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : object(other.object), life(other.life)
    {
    }

    T* Get() const { return object && life.Lasts() ? object : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (T* alive = Get()) return *alive;
        throw Gone("an empty reference was used");
    }
    bool operator==(const Ref&) const = default;

private:
    template <class U>
    friend class Ref;
    friend struct std::hash<Ref<T>>;

    T* object = nullptr;
    Life life;
};

// Wraps a callback so that it does nothing once the owner's current life has ended.
template <class F>
auto Alive(const Owner* owner, F callback)
{
    return [life = Life(owner), callback = std::move(callback)](auto&&... args) mutable {
        if (life.Lasts()) callback(std::forward<decltype(args)>(args)...);
    };
}

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const noexcept
    {
        return std::hash<const void*>()(ref.object) ^ (size_t(ref.life.number) * 0x9E3779B97F4A7C15u);
    }
};
