#pragma once
#include "engine/scene/Component.h"

// A place over the map that can be tapped like a button. Its node is on the layer "UIInGame". Touches beside it control
// the map.
class HotSpot : public engine::Component {
public:
    virtual void Tapped() = 0;
};
