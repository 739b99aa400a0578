#include "game/map/widgets/CollectBall.h"

#include "game/map/entities/MapObject.h"
#include "game/ui/UIUtil.h"

FIELDS(CollectBall, ObjectWidget, mapObjectIcon)

namespace {
constexpr int32_t iconSize = 50, uiHeight = 750;
constexpr float cameraSize = 5;
}  // namespace

Ref<CollectBall> CollectBall::Show(MapObject& monster, int32_t id)
{
    auto* ball = Over<CollectBall>(monster, "CollectBall");
    SpriteView* icon = ball->mapObjectIcon;
    icon->sprite = Sprites::Find(std::to_string(id));
    UIUtil::ScaleSprite(icon, iconSize, iconSize, uiHeight, cameraSize);
    icon->node->SetPosition(icon->LocalBounds().Middle() * -icon->node->Scale().x);  // sprites stand on their feet
    Tweens::To(ball->node, Scale, 1, 0.3f).From(0).Ease(Ease::OutBack);
    return ball;
}

void CollectBall::UnloadingMapObject()
{
    if (object) object->SwitchStatusToIdle();
}
