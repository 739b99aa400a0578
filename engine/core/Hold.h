#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Owner.h"

namespace engine {

// Values that several owners can ask for at the same time, such as a slower clock or a mask over the input. Each value
// counts until it is released or its owner's life ends, so nothing stays switched on by mistake.
template <class T>
class Holds {
public:
    // Returns the id for Release.
    uint32_t Add(const Owner* owner, T value)
    {
        std::erase_if(all, [](const One& one) { return !one.life.Lasts(); });
        all.push_back({Life(owner), ++lastId, std::move(value)});
        return lastId;
    }
    void Release(uint32_t id)
    {
        std::erase_if(all, [id](const One& one) { return one.id == id; });
    }
    bool Any() const
    {
        for (const One& one : all) {
            if (one.life.Lasts()) return true;
        }
        return false;
    }
    // Calls f with every value that still counts, in the order in which they came.
    template <class F>
    void Each(F f) const
    {
        for (const One& one : all) {
            if (one.life.Lasts()) f(one.value);
        }
    }

private:
    struct One {
        Life life;
        uint32_t id;
        T value;
    };
    std::vector<One> all;
    uint32_t lastId = 0;
};

}  // namespace engine
