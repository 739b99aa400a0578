#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {

class Routine;
class RoutineHandle;

// The base of everything that others hold, wait for or start things from. Each owner has a place in one table of lives;
// whatever was added in its name (handlers, callbacks, routines, tweens) notes the life of that moment and falls silent
// when the life ends, be it by destruction, by return to a pool or by Renew.
class Owner {
public:
    Owner() : slot(TakeSlot()) {}
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;
    virtual ~Owner();

    // Ends the present life and begins the next one.
    void Renew() { ++lives[slot]; }

    // Runs the routine up to its first wait, and from then on one step a frame until this life ends.
    RoutineHandle Run(Routine routine);

    static uint32_t Life(uint32_t slot) { return lives[slot]; }

    const uint32_t slot;

private:
    static uint32_t TakeSlot();

    // Slot 0 belongs to nobody and its life never ends: things without an owner carry it.
    static inline std::vector<uint32_t> lives{0};
    static inline std::vector<uint32_t> freeSlots;
};

// A moment in an owner's existence, to be asked later whether it still lasts.
struct Life {
    uint32_t slot = 0;
    uint32_t number = 0;

    Life() = default;
    explicit Life(const Owner* owner) : slot(owner ? owner->slot : 0), number(Owner::Life(slot)) {}
    bool Lasts() const { return Owner::Life(slot) == number; }
    bool operator==(const Life&) const = default;
};

struct Gone : std::runtime_error {
    using runtime_error::runtime_error;
};

// A reference that reads as empty once the thing is destroyed or, for pooled things, the life in which it was taken has
// ended. It costs a pointer and a number, and goes on comparing and hashing by what it once meant, so it serves as a
// key.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(T* object) : object(object), life(object) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : object(other.object), life(other.life) {}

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

// Wraps a callback so that it does nothing once the owner's present life has ended.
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
