#include "engine/scene/Layers.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace engine {

int LayerNames::Number(std::string_view name) const
{
    for (size_t i = 0; i < names.size(); i++) {
        if (names[i] == name) return int(i);
    }
    Log::Error("There is no layer \"" + std::string(name) + "\"");
    return 0;
}

const std::string& LayerNames::Name(int number) const
{
    return names[number >= 0 && number < Count() ? size_t(number) : 0];
}

LayerNames& NodeLayers()
{
    static LayerNames names;
    return names;
}

LayerNames& SortingLayers()
{
    static LayerNames names;
    return names;
}

bool ReadField(std::string_view text, SortingLayerId& value)
{
    value = SortingLayerId(SortingLayers().Number(text));
    return true;
}

std::string WriteField(SortingLayerId value) { return SortingLayers().Name(int(value)); }

bool ReadField(std::string_view text, LayerMask& value)
{
    value = 0;
    for (const std::string& name : text::Split(text, ',')) value.bits |= LayerBit(NodeLayers().Number(name));
    return true;
}

std::string WriteField(const LayerMask& value)
{
    std::string names;
    for (int layer = 0; layer < NodeLayers().Count(); layer++) {
        if (value & LayerBit(layer)) names += (names.empty() ? "" : ",") + NodeLayers().Name(layer);
    }
    return names;
}

}  // namespace engine
