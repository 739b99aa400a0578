#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <random>

#include "engine/core/Math.h"

namespace engine {

// Random numbers for everything that need not be replayed. Most code draws from Random::Shared(); code that needs a
// series of its own makes an instance. Tests seed an instance or queue the next numbers that it returns.
class Random {
public:
    explicit Random(uint64_t seed) : generator(seed) {}
    static Random& Shared();

    // A number that nobody can predict, for example to seed a series with.
    static uint64_t FreshSeed();
    // For tests: from now on FreshSeed returns a series that depends only on `first`.
    static void SteerSeeds(uint64_t first);

    void Seed(uint64_t seed) { generator.seed(seed); }

    int32_t Int(int32_t from, int32_t below);  // never `below` itself; `from` when `below` is not larger
    float Float(float from, float to);         // may return either end
    Vec2 InDisc();                             // a point at a distance of up to 1 from the origin

    // The index of a random element, each as likely as its weight; -1 when all weights are 0.
    template <class List, class Weight>
    int32_t Pick(const List& list, Weight weight)
    {
        int32_t sum = 0, index = 0;
        for (const auto& one : list) sum += int32_t(std::invoke(weight, one));
        if (sum < 1) return -1;
        int32_t drawn = Int(0, sum);
        for (const auto& one : list) {
            drawn -= int32_t(std::invoke(weight, one));
            if (drawn < 0) break;
            index++;
        }
        return index;
    }

    // The next draws return these numbers, in this order and unchanged; random ones follow again after them. InDisc
    // takes two: x and y.
    void Queue(std::initializer_list<double> answers) { queued.insert(queued.end(), answers); }

private:
    std::optional<double> Queued();

    std::mt19937_64 generator;
    std::deque<double> queued;
};

}  // namespace engine
