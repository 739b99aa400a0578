#include "engine/core/Random.h"

#include <cmath>
#include <numbers>

#include "engine/core/Game.h"

namespace engine {
namespace {

struct Shared {
    Random random{Random::FreshSeed()};
};
PerGame<Shared> S;

std::optional<std::mt19937_64> steered;  // makes the seeds once SteerSeeds was called

}  // namespace

uint64_t Random::FreshSeed()
{
    if (steered) return (*steered)();
    std::random_device device;
    return uint64_t(device()) << 32 | device();
}

void Random::SteerSeeds(uint64_t first) { steered.emplace(first); }

Random& Random::Shared() { return S().random; }

std::optional<double> Random::Queued()
{
    if (queued.empty()) return {};
    double answer = queued.front();
    queued.pop_front();
    return answer;
}

int32_t Random::Int(int32_t from, int32_t below)
{
    if (below <= from) return from;
    if (auto answer = Queued()) return int32_t(*answer);
    uint64_t room = uint64_t(int64_t(below) - from);
    uint64_t random32 = generator() >> 32;
    return int32_t(from + int64_t(random32 * room >> 32));
}

float Random::Float(float from, float to)
{
    if (auto answer = Queued()) return float(*answer);
    constexpr uint64_t last = (uint64_t(1) << 53) - 1;
    return float(from + (double(to) - from) * (double(generator() >> 11) / last));
}

Vec2 Random::InDisc()
{
    if (auto x = Queued()) return {float(*x), float(Queued().value_or(0))};
    float distance = std::sqrt(Float(0, 1));
    float angle = Float(0, 2 * std::numbers::pi_v<float>);
    return {distance * std::cos(angle), distance * std::sin(angle)};
}

}  // namespace engine
