#include "engine/core/Random.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Fields.h"

namespace engine {

// Lets a skeleton begin at a random time of its move, so that several copies do not move in step.
class SkeletonRandomTrackTime : public Component {
public:
    void Started() override;
};
COMPONENT(SkeletonRandomTrackTime)

void SkeletonRandomTrackTime::Started()
{
    const auto* skeleton = node->Get<Skeleton>();
    if (!skeleton) return;
    if (Skeleton::Play* play = skeleton->Track(0)) play->SetTime(play->Length() * Random::Shared().Float(0, 1));
}

}  // namespace engine
