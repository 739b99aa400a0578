#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <random>

#include "engine/core/Math.h"

namespace engine {

// The engine's random source for what need not be replayed. Series of their own are instances of their own; the shared
// one is Random::Shared(). Tests seed it or queue its next answers.
class Random {
public:
    explicit Random(uint64_t seed) : generator(seed) {}
    static Random& Shared();

    // What every series begins with: a number that nobody knows. Tests say from which one on they follow each other.
    static uint64_t FreshSeed();
    static void SteerSeeds(uint64_t first);

    void Seed(uint64_t seed) { generator.seed(seed); }

    int32_t Int(int32_t from, int32_t below);  // never `below` itself; `from` when there is no room
    float Float(float from, float to);         // both ends possible
    Vec2 InDisc();                             // within one unit of the origin

    // The place of one of them, each as likely as its weight says; -1 when none has any.
    template <class List, class Weight>
    int32_t Pick(const List& list, Weight weight)
    {
        int32_t sum = 0, place = 0;
        for (const auto& one : list) sum += int32_t(std::invoke(weight, one));
        if (sum < 1) return -1;
        int32_t drawn = Int(0, sum);
        for (const auto& one : list) {
            drawn -= int32_t(std::invoke(weight, one));
            if (drawn < 0) break;
            place++;
        }
        return place;
    }

    // The next draws answer these, in this order and as they are, before the series goes on. InDisc takes two: x and y.
    void Queue(std::initializer_list<double> answers) { queued.insert(queued.end(), answers); }

private:
    std::optional<double> Queued();

    std::mt19937_64 generator;
    std::deque<double> queued;
};

}  // namespace engine
