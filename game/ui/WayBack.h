#pragma once
#include "engine/Names.h"

// Marks what the way back (Escape) touches where no button says so by its name: the area around a small window, an
// arrow that leads out.
class WayBack : public Component {
public:
    void Bind(Binder& binder) override;
};
