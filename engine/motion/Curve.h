#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A smooth line through keys, for eases and for values that change over time. The line is level at each key unless the
// key has slopes. Before the first key and after the last one, the value does not change. Templates write time:value
// for each key, "0:0;0.25:2;1:0", and time:value:slopeIn:slopeOut for one with slopes, "0.5:1:-2:2".
class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float slopeIn = 0, slopeOut = 0;  // how steep the line is before and after the key
    };

    Curve() = default;
    Curve(std::initializer_list<Key> keys) : Curve(std::vector<Key>(keys)) {}
    explicit Curve(std::vector<Key> keys);  // in any order

    float At(float time) const;
    const std::vector<Key>& Keys() const { return keys; }
    bool Empty() const { return keys.empty(); }

private:
    std::vector<Key> keys;
};

bool ReadField(std::string_view text, Curve& value);
std::string WriteField(const Curve& value);

}  // namespace engine
