#include "game/map/widgets/CollectBall.h"

#include "game/map/entities/MapObject.h"
#include "game/ui/UIUtil.h"

COMPONENT(CollectBall)

Ref<CollectBall> CollectBall::Show(MapObject& monster, int32_t id)
{
    auto* ball = Over<CollectBall>(monster, "CollectBall");
    ball->mapObjectIcon->SetSprite(Sprites::Get(std::to_string(id)));
    UIUtil::FitIntoSquare(*ball->mapObjectIcon, 60);
    Tweens::To(ball->node, Scale, 1, 0.3f).From(0).Ease(Ease::OutBack);
    return ball;
}

void CollectBall::UnloadingMapObject()
{
    if (object) object->SwitchStatusToIdle();
}
