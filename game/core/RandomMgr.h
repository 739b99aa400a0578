#pragma once
#include <cstdint>
#include <deque>

namespace GameProto {
class Random_data;
enum Random_action : int;
enum Random_result : int;
}  // namespace GameProto

// A linear congruential generator with the constants of Numerical Recipes: the same seed gives the same game.
class SimpleRandom {
public:
    explicit SimpleRandom(uint32_t seed) : previous(seed) {}

    uint32_t Previous() const { return previous; }
    void SetPrevious(uint32_t value) { previous = value; }

    uint32_t Next();
    uint32_t Next(uint32_t maximum) { return Next(0, maximum); }
    uint32_t Next(uint32_t minimum, uint32_t maximum);  // both possible, in either order

private:
    uint32_t previous;
};

// The dice of the game's own rules: what merging, tapping and harvesting yields. Draws are written down, so that it can
// be seen what lay behind a result. Everything else uses engine::Random.
class RandomMgr {
public:
    static constexpr uint32_t MAX_VALUE = 10000;  // rates are out of this

    static SimpleRandom& Random();  // for draws that are not written down
    static void SetSetPrevious(int32_t seed);

    // RandomRange and RandTime may give one more than their end, RandMount may not.
    static int32_t RandomRange(int32_t start, int32_t end, GameProto::Random_action action,
                               GameProto::Random_result result);
    static int32_t RandMount(int32_t start, int32_t end, GameProto::Random_action action);
    static int32_t RandTime(int32_t start, int32_t end, GameProto::Random_action action);

    static void StartRandom();                                     // begins a new record
    static const std::deque<GameProto::Random_data>& GetResult();  // the latest draws, oldest first
};
