#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A line through keys, for eases and for values that change over a life. It is level at each key unless the key says
// otherwise, and keeps its first and last value outside them. Templates write it as "0:0;0.25:2;1:0", a key with its
// slopes as "0.5:1:-2:2".
class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float slopeIn = 0, slopeOut = 0;  // as it arrives and as it leaves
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
