#include "game/map/widgets/CollectBall.h"

#include "game/core/ComponentPool.h"
#include "game/map/entities/MapObject.h"
#include "game/ui/UIUtil.h"

FIELDS(CollectBall, Component, mapObjectIcon)

namespace {

constexpr int32_t iconSize = 50, uiHeight = 750;
constexpr float cameraSize = 5;
const Vec3 height{0, 0.45f};

struct State {
    ComponentPool<CollectBall> pool{"CollectBall"};
};
PerGame<State> S;

}  // namespace

Ref<CollectBall> CollectBall::Show(MapObject& monster, int32_t id)
{
    CollectBall* ball = S().pool.GetInstance();
    ball->monsterObject = &monster;
    SpriteView* icon = ball->mapObjectIcon;
    icon->sprite = Sprites::Find(std::to_string(id));
    UIUtil::ScaleSprite(icon, iconSize, iconSize, uiHeight, cameraSize);
    icon->node->SetPosition(icon->LocalBounds().Middle() * -icon->node->Scale().x);  // sprites stand on their feet
    ball->LateUpdate();
    Tweens::To(ball->node, Scale, 1, 0.3f).From(0).Ease(Ease::OutBack);
    return ball;
}

void CollectBall::LateUpdate()
{
    if (!monsterObject) return Hide();
    node->SetPosition(monsterObject->TipPosition() + height);
}

void CollectBall::UnloadingMapObject()
{
    if (monsterObject) monsterObject->SwitchStatusToIdle();
}

void CollectBall::Hide() { S().pool.RecycleInstance(this); }
