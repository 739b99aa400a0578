#pragma once
#include <functional>

#include "engine/Names.h"

// Marks a node that Escape taps to leave something, where the node's name does not say so ("close", "back"): the area
// around a small window, an arrow that leads out. When the component is switched off, Escape never taps the node,
// whatever its name is.
class WayBack : public Component {
public:
    void Bind(Binder& binder) override;

    std::function<void()> call;  // if set, Escape calls this instead of tapping the node
};
