#include "game/map/widgets/AttackSight.h"

#include "game/map/entities/MapObject.h"
#include "game/presentation/AnimMgr.h"

COMPONENT(AttackSight)

void AttackSight::Show(MapObject& target)
{
    auto* sight = Over<AttackSight>(target, "DoubleClicSight");
    AnimMgr::PlaySightAnimation(sight->node->GetWithin<SpriteView>(), Alive(sight, [sight] { sight->Hide(); }));
}

// The template raises the crosshair from the object's foot to its middle.
void AttackSight::Refresh()
{
    Vec2 foot = object->EntityNode()->WorldPosition().XY();
    node->SetPosition({foot.x, foot.y, 0});
}
