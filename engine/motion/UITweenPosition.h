#pragma once
#include "engine/motion/UITweenBase.h"

namespace engine {

// Lets its node move to and fro: an arrow that points, a boat that rocks.
//     img arrow 0 80 40 40 sprite=arrow class=UITweenPosition start=0,80,0 end=0,96,0 isLocal=true ease=InOutSine
class UITweenPosition : public UITweenBase {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Disabled() override;

    Vec3 start, end;
    bool isLocal = false;  // start and end are relative to the parent; otherwise places in the world
};

}  // namespace engine
