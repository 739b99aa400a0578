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
    SimpleRandom();  // seeded by the clock
    explicit SimpleRandom(uint32_t seed) : previous(seed) {}

    uint32_t Previous() const { return previous; }
    void SetPrevious(uint32_t value) { previous = value; }

    uint32_t Next();
    uint32_t Next(uint32_t maximum) { return Next(0, maximum); }
    uint32_t Next(uint32_t minimum, uint32_t maximum);  // both bounds are possible results, in either order

private:
    uint32_t previous;
};

// Random numbers for the rules of the game: which objects merging, tapping and harvesting yield. The latest draws with
// an action are recorded, so that developers can see what led to a result. Nearly all other draws use engine::Random,
// even most rates and amounts of these rules.
class RandomMgr {
public:
    static constexpr uint32_t MAX_VALUE = 10000;  // a rate of 10000 is certain

    static SimpleRandom& Random();  // for draws that are not recorded
    static void SetSetPrevious(int32_t seed);

    // RandomRange and RandTime return a number from `start` to `end` + 1, RandMount one from `start` to `end`, both
    // inclusive.
    static int32_t RandomRange(int32_t start, int32_t end, GameProto::Random_action action,
                               GameProto::Random_result result);
    static int32_t RandMount(int32_t start, int32_t end, GameProto::Random_action action);
    static int32_t RandTime(int32_t start, int32_t end, GameProto::Random_action action);

    // A draw from 0 to `maximum` as the record keeps it, for a result that comes from elsewhere. It is not recorded.
    static GameProto::Random_data GetRandomData(int32_t maximum, GameProto::Random_action action,
                                                GameProto::Random_result result, int32_t resultValue);

    static void StartRandom();                                     // begins a new record
    static const std::deque<GameProto::Random_data>& GetResult();  // the latest draws, oldest first
};
