#include "engine/motion/Curve.h"

#include <algorithm>

namespace engine {

Curve::Curve(std::vector<Key> keys) : keys(std::move(keys))
{
    std::stable_sort(this->keys.begin(), this->keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

float Curve::At(float time) const
{
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    auto right = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    const Key &a = right[-1], &b = *right;
    const float length = b.time - a.time, x = (time - a.time) / length;
    const float leaves = a.slopeOut * length, arrives = b.slopeIn * length, change = b.value - a.value;
    return a.value + x * (leaves + x * (3 * change - 2 * leaves - arrives + x * (leaves + arrives - 2 * change)));
}

}  // namespace engine
