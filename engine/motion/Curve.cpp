#include "engine/motion/Curve.h"

#include "engine/core/Format.h"
#include "engine/core/Text.h"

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
    // The cubic polynomial that has the values and slopes of both keys.
    const float leaves = a.slopeOut * length, arrives = b.slopeIn * length, change = b.value - a.value;
    return a.value + x * (leaves + x * (3 * change - 2 * leaves - arrives + x * (leaves + arrives - 2 * change)));
}

bool ReadField(std::string_view text, Curve& value)
{
    std::vector<Curve::Key> keys;
    for (const std::string& one : text::Split(text, ';')) {
        std::vector<float> numbers;
        for (const std::string& part : text::Split(one, ':')) {
            auto number = text::ToDouble(part);
            if (!number) return false;
            numbers.push_back(float(*number));
        }
        if (numbers.size() != 2 && numbers.size() != 4) return false;
        numbers.resize(4);
        keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    value = Curve(std::move(keys));
    return true;
}

std::string WriteField(const Curve& value)
{
    std::string text;
    for (const Curve::Key& key : value.Keys()) {
        if (!text.empty()) text += ';';
        text += Format("{0}:{1}", key.time, key.value);
        if (key.slopeIn != 0 || key.slopeOut != 0) text += Format(":{0}:{1}", key.slopeIn, key.slopeOut);
    }
    return text;
}

}  // namespace engine
