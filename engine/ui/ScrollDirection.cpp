#include "engine/ui/ScrollDirection.h"

#include <algorithm>

namespace engine {
namespace {

constexpr std::string_view names[] = {"right", "left", "up", "down"};

}  // namespace

bool ReadField(std::string_view text, ScrollDirection& value)
{
    auto at = std::find(std::begin(names), std::end(names), text);
    if (at == std::end(names)) return false;
    value = ScrollDirection(at - std::begin(names));
    return true;
}

std::string WriteField(ScrollDirection value) { return std::string(names[size_t(value)]); }

}  // namespace engine
