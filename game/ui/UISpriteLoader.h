#pragma once
#include "engine/Names.h"

// Gives the images below its node the sprites that an update has brought. Only panels that are made before the update
// has ended need this component.
class UISpriteLoader : public Component {
public:
    void Created() override;

    void Refresh();

    bool FIELD(loadFromLocal) = false;  // refreshes the images without waiting for the update
};
