#include "engine/motion/SkeletonRandomTrackTime.h"

#include "engine/core/Random.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Fields.h"

namespace engine {

FIELDS(SkeletonRandomTrackTime, Component)

void SkeletonRandomTrackTime::Started()
{
    const auto* skeleton = node->Get<Skeleton>();
    if (!skeleton) return;
    if (Skeleton::Play* play = skeleton->Track(0)) play->SetTime(play->Length() * Random::Shared().Float(0, 1));
}

}  // namespace engine
