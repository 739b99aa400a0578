#include "tests/game/map/CarelessHands.h"

#include <algorithm>
#include <optional>

#include "game/map/entities/MapObject.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/merge/MergeGroup.h"
#include "game/tables/MapObjectRows.h"

namespace {

using Things = std::vector<MapObject*>;
using Cells = std::vector<MapGrid*>;

std::optional<std::pair<MapObject*, MapGrid*>> FindMerge(const Things& things, const Cells& land)
{
    for (MapObject* thing : things) {
        for (MapGrid* cell : land) {
            if (MergeGroup::Find(*thing, cell)) return std::pair(thing, cell);
        }
    }
    return {};
}

}  // namespace

void CarelessHands::DropSomethingSomewhere()
{
    Things things;
    Cells land;
    for (MapGrid* cell : MapMgr::MapGrids()) {
        if (cell->Status() != MapGridState::UnlockAndCured) continue;
        land.push_back(cell);
        if (cell->entity && cell->entity->isCanBeSelected && cell->entity->BasicData().canDrag) {
            things.push_back(cell->entity.Get());
        }
    }
    if (things.empty()) return;
    std::shuffle(things.begin(), things.end(), random);
    std::shuffle(land.begin(), land.end(), random);
    MapObject* thing = things[0];
    MapGrid* target = land[0];
    if (random() % 2) std::tie(thing, target) = FindMerge(things, land).value_or(std::pair(thing, target));
    engine::Vec2 from = MapMgr::GetWorldPosByPointCenter(thing->StaticPos()).XY();
    engine::Vec2 to = MapMgr::GetWorldPosByPointCenter(target->point).XY();
    DragObjectMgr::SetDragObject(thing);
    DragObjectMgr::DragStart(from);
    DragObjectMgr::DragMove(to);
    DragObjectMgr::DragEnd(to);
    DragObjectMgr::SetDragObject(nullptr);
}

void CarelessHands::TapSomething()
{
    Things things;
    for (const MapGrid* cell : MapMgr::MapGrids()) {
        MapObject* thing = cell->Status() == MapGridState::UnlockAndCured ? cell->entity.Get() : nullptr;
        // Such an object cannot be tapped until it is paid for.
        bool isLocked = thing && thing->mapObjectStatus == MAP_OBJECT_STATUS::Lock;
        if (thing && !isLocked && thing->isCanBeSelected && thing->BasicData().canClick) things.push_back(thing);
    }
    if (things.empty()) return;
    engine::Ref<MapObject> thing = things[random() % things.size()];
    int32_t left = thing->tap.ClickOutPutCurrentMount();
    thing->tap.ClickOutPut();
    taps += !thing || thing->tap.ClickOutPutCurrentMount() < left;
}
