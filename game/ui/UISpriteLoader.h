#pragma once
#include "engine/Names.h"

// Gives the pictures below its node the sprites that an update has brought. Panels that are made before the update has
// ended carry it; all others find the new ones by themselves.
class UISpriteLoader : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Refresh();

    bool loadFromLocal = false;  // does not wait for the update's end
};
