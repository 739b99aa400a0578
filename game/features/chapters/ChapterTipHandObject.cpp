#include "game/features/chapters/ChapterTipHandObject.h"

#include <cmath>
#include <numbers>

#include "engine/motion/Skeleton.h"
#include "game/map/MapMgr.h"

COMPONENT(ChapterTipHandObject)

void ChapterTipHandObject::InitData(Point start, Point end)
{
    if (sliding.Running() && start == from && end == to) return;
    from = start;
    to = end;
    sliding.Stop();
    Tweens::Kill(skeleton->node);
    node->SetActive(true);
    sliding = Run(Slide(MapMgr::GetWorldPosByPointCenter(start), MapMgr::GetWorldPosByPointCenter(end)));
}

Routine ChapterTipHandObject::Slide(Vec3 start, Vec3 end)
{
    constexpr float natural = 2.0f / 7;  // the line's length at scale 1
    Vec3 way = end - start;
    float length = std::hypot(way.x, way.y);
    float seconds = std::max(std::log(length) * 1.2f * 0.3f, 0.0f);  // long ways take only a little longer
    Node* hand = skeleton->node;
    lineTran->SetAngles({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>});
    auto draw = [this, hand, start] {
        Vec3 done = hand->WorldPosition() - start;
        lineTran->SetWorldPosition(start + done * 0.5f);
        lineTran->SetScale({std::hypot(done.x, done.y) / natural, 1, 1});
    };
    while (true) {
        hand->SetWorldPosition(start);
        draw();
        // The hand presses at the start and lets go at the end, however long the way is.
        skeleton->speed = skeleton->Set(0, "Slide", false).Length() / (seconds + 0.6f);
        co_await Seconds(0.3);
        Tweens::To(hand, engine::WorldPosition, end, seconds).Ease(Ease::Linear).OnUpdate(this, draw);
        co_await Seconds(seconds + 0.3);
    }
}
