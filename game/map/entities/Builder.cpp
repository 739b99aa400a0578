#include "game/map/entities/Builder.h"

#include "engine/core/Random.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/entities/MonsterWork.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/SharedLooks.h"

// Dragons of the type Builder always go to a building site, all others only three times in ten.
bool Builder::LookForWork(MapObject& monster)
{
    const MonsterAttributesData* attributes = monster.worker.Attributes();
    bool isBuilder = attributes && MonsterType(attributes->type) == MonsterType::Builder;
    if (MapRegistry::FoundationList().empty()) return false;
    if (!isBuilder && engine::Random::Shared().Int(0, 100) >= 30) return false;
    if (MapObject* site = MonsterWork::GetOneMapObjectToBuild()) GoTo(monster, *site);
    return true;
}

void Builder::GoTo(MapObject& monster, MapObject& site)
{
    monster.walk.targetObject = &site;
    monster.SwitchStatus(StatusName::MoveToBuild);
}

void Builder::MoveToBuildStatusEnter(MapObject& monster)
{
    if (monster.walk.targetObject) monster.walk.targetObject->foundation.IncreaseBuilder(monster);
}

void Builder::MoveToBuildStatusUpdate(MapObject& monster)
{
    if (!monster.walk.targetObject) return monster.SwitchStatus(StatusName::Idle);
    if (monster.walk.CalculateDistance() >= 1) return monster.walk.Move();
    bool isHeld = monster.walk.targetObject->CurrentStatus() == StatusName::Drag;
    monster.SwitchStatus(isHeld ? StatusName::Idle : StatusName::Build);
}

void Builder::MoveToBuildStatusQuit(MapObject& monster)
{
    if (monster.walk.targetObject) monster.walk.targetObject->foundation.RemoveOneBuilder(monster);
}

void Builder::BuildStatusEnter(MapObject& monster)
{
    if (!monster.walk.targetObject) return;
    MapObject& site = *monster.walk.targetObject;
    site.foundation.BeBuild(monster);
    monster.animation.PlayCollectAnimation();
}

void Builder::BuildStatusQuit(MapObject& monster)
{
    monster.animation.EndCollectAnimation();
    MoveToBuildStatusQuit(monster);
}
