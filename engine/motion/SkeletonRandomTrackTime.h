#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Lets a skeleton begin somewhere within what it plays, so that copies are out of step.
class SkeletonRandomTrackTime : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;
};

}  // namespace engine
