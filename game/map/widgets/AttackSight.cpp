#include "game/map/widgets/AttackSight.h"

#include "game/map/entities/MapObject.h"
#include "game/presentation/AnimMgr.h"

FIELDS(AttackSight, ObjectWidget)

void AttackSight::Show(MapObject& target)
{
    auto* sight = Over<AttackSight>(target, "DoubleClickSight");
    AnimMgr::PlaySightAnimation(sight->node->Get<SpriteView>(), Alive(sight, [sight] { sight->Hide(); }));
}

void AttackSight::Refresh() { node->SetPosition(object->body.HitPosition()); }
