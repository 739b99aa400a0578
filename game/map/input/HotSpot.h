#pragma once
#include "engine/scene/Component.h"

// Something over the map, on the layer "UIInGame", that is tapped like a button while all around it is the map's.
class HotSpot : public engine::Component {
public:
    virtual void Tapped() = 0;
};
