#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Owner.h"

namespace engine {

// Something switched on for a while by several at once: a slower clock, a mask over the input. Each holder's wish
// counts until it is let go or the holder's life ends, so nothing can stay switched on by mistake.
template <class T>
class Holds {
public:
    uint32_t Add(const Owner* owner, T value)
    {
        std::erase_if(all, [](const One& one) { return !one.life.Lasts(); });
        all.push_back({Life(owner), ++last, std::move(value)});
        return last;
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
    uint32_t last = 0;
};

}  // namespace engine
