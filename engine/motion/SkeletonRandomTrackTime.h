#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Lets a skeleton begin at a random time of its move, so that several copies do not move in step.
class SkeletonRandomTrackTime : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;
};

}  // namespace engine
