#include "game/map/merge/MergeGroup.h"

#include "engine/scene/Node.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/merge/MergeMgr.h"
#include "game/tables/MapObjectRows.h"

using engine::Ref;

namespace {

// Whether an object starts a group at all.
bool MayStart(const MapObject& object)
{
    if (object.currentMergeState == MergeState::MergeAnimation || object.IsVanishing()) return false;
    if (InRaid()) return false;
    return object.Id() != MapObject::OBJECT_ID_SPECIAL_BALL && object.BasicData().canMerge &&
           !MergeMgr::IsLevelMax(object.Id()) && object.ObjectType() != MapObject::OBJECT_TYPE_TROPHY_BALL;
}

bool MayJoin(const MapObject& object, const MapObject& ori)
{
    if (object.currentMergeState == MergeState::MergeAnimation || object.IsVanishing()) return false;
    if (object.IsFoughtOver()) return false;
    if (object.Id() == MapObject::OBJECT_ID_SPECIAL_BALL) return false;
    return MergeMgr::CanMerge(&ori, &object) && MergeMgr::CanMerge(ori.Id(), object.Id());
}

// Nothing can be put down on its twin on dead land. It comes to rest beside it, and there they merge.
MapGrid* PlaceOfMerge(const MapObject& object, MapGrid* below)
{
    const MapObject* twin = below->entity.Get();
    if (!twin || twin == &object || twin->Id() != object.Id() || twin->IsPurified()) return below;
    auto room = MapSearch::GetPlacableGrids(below->point, object.BasicData(), {}, object.staticMapGridList);
    return room.empty() ? below : room[0];
}

}  // namespace

bool MergeGroup::Has(const MapObject* object) const
{
    return std::any_of(members.begin(), members.end(), [object](const auto& one) { return one.Get() == object; });
}

std::optional<MergeGroup> MergeGroup::Find(MapObject& object, MapGrid* grid)
{
    if (!grid || !MayStart(object)) return {};
    if (object.BasicData().detachGrid) return FindFree(object, grid);

    std::vector<MapGrid*> covered = MapCells::GetContainMapGridDatas(grid->point, object.Area());
    if (MergeMgr::IsOverlappingMerge() && !MergeMgr::IsExistSameTypeObject(covered, &object)) return {};
    MergeGroup group;
    group.target = PlaceOfMerge(object, grid);
    std::vector<MapGrid*> footprint = MapCells::GetMapGridDatas(group.target->point, object.Area());
    if (MergeMgr::CoverAreaNotValid(footprint)) return {};
    group.members.push_back(&object);
    group.FourDirFindTile(footprint, object, {});
    if (group.members.size() < MergeMgr::MERGE_NEED_COUNT) return {};
    // The nearest free place may be far from the twin, among others like it.
    if (MergeMgr::IsOverlappingMerge() && group.target != grid && !group.Has(grid->entity.Get())) return {};

    for (const MapGrid* cell : footprint) {
        MapObject* occupant = cell->entity.Get();
        if (!occupant || group.Has(occupant) || occupant->Id() == object.Id()) continue;
        if (std::find(group.inTheWay.begin(), group.inTheWay.end(), Ref(occupant)) != group.inTheWay.end()) continue;
        if (MergeMgr::CoverAreaNotValid(occupant->staticMapGridList)) return {};
        group.inTheWay.push_back(occupant);
    }
    return group;
}

// Free things group by their distance to the one that is dragged, not to one another.
std::optional<MergeGroup> MergeGroup::FindFree(MapObject& object, MapGrid* grid)
{
    MergeGroup group;
    group.target = grid;
    group.members.push_back(&object);
    engine::Vec2 place = object.node->WorldPosition().XY();
    auto consider = [&](const std::vector<MapObject*>& all) {
        for (MapObject* other : all) {
            if (other->Id() != object.Id() || group.Has(other)) continue;
            if (other->currentMergeState != MergeState::CanMerge || other->IsVanishing()) continue;
            float distance = (other->node->WorldPosition().XY() - place).Length();
            if (distance < MergeMgr::FLOATING_MERGE_DISTANCE) group.members.push_back(other);
        }
    };
    if (object.IsMonster()) {
        consider(MapRegistry::ActiveMonsterList());
    } else if (const auto* alike = MapRegistry::GetMapObjectEntityListByID(object.Id())) {
        consider(*alike);
    }
    return group.members.size() < MergeMgr::MERGE_NEED_COUNT ? std::nullopt : std::optional(std::move(group));
}

std::optional<MergeGroup> MergeGroup::FindNext(const std::vector<Ref<MapObject>>& made,
                                               const std::vector<MapGrid*>& lastMoveGridList)
{
    MergeGroup group;
    const MapObject& first = *made.front();
    // Leftovers of its own chain go along and gain by it. Whatever else the merge gave would be lost.
    std::ranges::copy_if(made, std::back_inserter(group.members), [&first](const Ref<MapObject>& one) {
        return one && one->ObjectType() == first.ObjectType() && one->Level() <= first.Level();
    });
    size_t own = group.members.size();
    group.FourDirFindTile(first.staticMapGridList, first, lastMoveGridList);
    bool forms = group.members.size() >= MergeMgr::MERGE_NEED_COUNT && group.members.size() >= own + 2;
    if (!forms) return {};
    group.target = group.members[0]->staticMapGridList[0];
    return group;
}

// ---- from neighbour to neighbour

void MergeGroup::FourDirFindTile(const std::vector<MapGrid*>& grids, const MapObject& ori,
                                 const std::vector<MapGrid*>& lastMoveGridList)
{
    for (const MapGrid* cell : grids) {
        for (Point next : {cell->point.Left(), cell->point.Down(), cell->point.Right(), cell->point.Up()}) {
            AddMapObjectToDeletList(MapCells::GetMapGridData(next), ori, lastMoveGridList);
        }
    }
}

void MergeGroup::AddMapObjectToDeletList(MapGrid* cell, const MapObject& ori,
                                         const std::vector<MapGrid*>& lastMoveGridList)
{
    if (!cell || cell->Status() == MapGridState::Locked) return;
    if (std::find(lastMoveGridList.begin(), lastMoveGridList.end(), cell) != lastMoveGridList.end()) return;
    MapObject* occupant = cell->entity.Get();
    if (!occupant || Has(occupant) || !MayJoin(*occupant, ori)) return;
    members.push_back(occupant);
    std::vector<MapGrid*> cells = occupant->staticMapGridList;
    FourDirFindTile(cells, ori, lastMoveGridList);
}
