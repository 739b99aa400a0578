#include "game/core/RandomMgr.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "engine/core/Time.h"

using namespace GameProto;

namespace {

constexpr size_t longestRecord = 1000;

struct State {
    SimpleRandom random;
    std::deque<Random_data> randList;
};
engine::PerGame<State> S;

int32_t Record(int32_t start, int32_t end, Random_action action, Random_result result, uint32_t value)
{
    auto& list = S().randList;
    if (list.size() == longestRecord) list.pop_front();
    list.push_back(RandomMgr::GetRandomData(end, action, result, int32_t(value)));
    list.back().set_random_min_value(uint32_t(start));
    return int32_t(value);
}

}  // namespace

SimpleRandom::SimpleRandom() : previous(uint32_t(engine::Time::LocalMilliseconds())) {}

uint32_t SimpleRandom::Next() { return previous = 1664525 * previous + 1013904223; }

uint32_t SimpleRandom::Next(uint32_t minimum, uint32_t maximum)
{
    if (minimum == maximum) return minimum;
    auto [low, high] = std::minmax(minimum, maximum);
    return uint32_t(low + Next() % (uint64_t(high) - low + 1));
}

SimpleRandom& RandomMgr::Random() { return S().random; }

void RandomMgr::SetSetPrevious(int32_t seed) { S().random.SetPrevious(uint32_t(seed)); }

int32_t RandomMgr::RandomRange(int32_t start, int32_t end, Random_action action, Random_result result)
{
    return Record(start, end, action, result, Random().Next(uint32_t(start), uint32_t(end + 1)));
}

int32_t RandomMgr::RandMount(int32_t start, int32_t end, Random_action action)
{
    return Record(start, end, action, RANDOM_RESULT_OBJECT_COUNT, Random().Next(uint32_t(start), uint32_t(end)));
}

int32_t RandomMgr::RandTime(int32_t start, int32_t end, Random_action action)
{
    return RandomRange(start, end, action, RANDOM_RESULT_TIME);
}

Random_data RandomMgr::GetRandomData(int32_t maximum, Random_action action, Random_result result, int32_t resultValue)
{
    Random_data data;
    data.set_random_max_value(uint32_t(maximum));
    data.set_random_action(action);
    data.set_random_result(result);
    data.set_random_result_value(uint32_t(resultValue));
    return data;
}

void RandomMgr::StartRandom() { S().randList.clear(); }

const std::deque<Random_data>& RandomMgr::GetResult() { return S().randList; }
