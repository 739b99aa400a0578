#pragma once
#include <functional>

#include "engine/Names.h"

// Marks what the way back (Escape) touches where no button says so by its name: the area around a small window, an
// arrow that leads out. Switched off, it marks what leads nowhere, whatever its name says.
class WayBack : public Component {
public:
    void Bind(Binder& binder) override;

    std::function<void()> call;  // in place of the touch
};
