#pragma once
#include <string_view>

// Names of sorting layers, which decide what is drawn over what.
struct SortingLayerDef {
    static constexpr std::string_view Object = "Object";
    static constexpr std::string_view MAP_EFFECT = "MapEffect";
    static constexpr std::string_view UI = "UI";
    static constexpr std::string_view UI_EFFECT = "UIEffect";
};

// Names of node layers, which decide which camera draws a node.
struct GameobjectLayerDef {
    static constexpr std::string_view MAP_EFFECT = "UIInGame";
    static constexpr std::string_view UI = "UI";
    static constexpr std::string_view UI_EFFECT = "UIParticle";
};

// Another name for GameobjectLayerDef::UI_EFFECT.
struct LayerNameDef {
    static constexpr std::string_view UI_PARTICLE = "UIParticle";
};
