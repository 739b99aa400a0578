#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The names of one kind of layers, given once at the start of the program. Unknown names are layer 0, with a log line.
class LayerNames {
public:
    void Set(std::vector<std::string> names) { this->names = std::move(names); }
    int Number(std::string_view name) const;
    const std::string& Name(int number) const;
    int Count() const { return int(names.size()); }

private:
    std::vector<std::string> names{"Default"};
};

// Node layers divide the nodes into up to 32 groups. Each camera draws some of them, and Pick searches some of them.
LayerNames& NodeLayers();
// Sorting layers decide which drawings cover others. They are listed from the back to the front.
LayerNames& SortingLayers();

// The type of fields that hold a sorting layer. Templates give its name.
enum class SortingLayerId : int32_t {};
bool ReadField(std::string_view text, SortingLayerId& value);
std::string WriteField(SortingLayerId value);

inline uint32_t LayerBit(int layer) { return 1u << layer; }

// Several node layers together. Templates name them: mask=Default,UI
struct LayerMask {
    uint32_t bits = 0xFFFFFFFF;

    LayerMask() = default;
    LayerMask(uint32_t bits) : bits(bits) {}
    operator uint32_t() const { return bits; }
};
bool ReadField(std::string_view text, LayerMask& value);
std::string WriteField(const LayerMask& value);

}  // namespace engine
