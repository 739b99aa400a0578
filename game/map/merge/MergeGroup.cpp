#include "game/map/merge/MergeGroup.h"

#include "engine/scene/Node.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/merge/MergeMgr.h"
#include "game/tables/MapObjectRows.h"

using engine::Ref;

namespace {

// Whether a group can form around this object at all.
bool MayStart(const MapObject& object)
{
    if (object.currentMergeState == MergeState::MergeAnimation || object.IsVanishing()) return false;
    if (InRaid()) return false;
    return !object.IsSpecialBall() && object.BasicData().canMerge && !MergeMgr::IsLevelMax(object.Id()) &&
           object.ObjectType() != MapObject::OBJECT_TYPE_TROPHY_BALL;
}

bool MayJoin(const MapObject& object, const MapObject& first)
{
    if (object.currentMergeState == MergeState::MergeAnimation || object.IsVanishing()) return false;
    if (object.IsUnderAttack() || object.IsDraged()) return false;
    if (object.IsSpecialBall()) return false;
    return MergeMgr::CanMerge(&first, &object) && MergeMgr::CanMerge(first.Id(), object.Id());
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

    std::vector<MapGrid*> footprint = MapCells::GetMapGridDatas(grid->point, object.Area());
    if (MergeMgr::CoverAreaNotValid(footprint)) return {};
    if (MergeMgr::IsOverlappingMerge() && !MergeMgr::IsExistSameTypeObject(footprint, &object)) return {};
    MergeGroup group;
    group.target = grid;
    group.members.push_back(&object);
    group.AddNeighbours(footprint, object, {});
    if (group.members.size() < MergeMgr::MERGE_NEED_COUNT) return {};

    for (const MapGrid* cell : footprint) {
        MapObject* occupant = cell->entity.Get();
        if (!occupant || group.Has(occupant)) continue;
        if (occupant->Id() == object.Id()) continue;  // one that cannot merge, such as an opened chest, stays there
        if (std::find(group.inTheWay.begin(), group.inTheWay.end(), Ref(occupant)) != group.inTheWay.end()) continue;
        if (MergeMgr::CoverAreaNotValid(occupant->staticMapGridList)) return {};
        group.inTheWay.push_back(occupant);
    }
    return group;
}

// Free objects join by their distance to the dragged one, not to each other.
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
            // The dragged object may have moved a little since the preview showed which others join.
            bool isInPreview = other->CurrentStatus() == StatusName::MergeAnimationStatus;
            if (isInPreview || distance < MergeMgr::FLOATING_MERGE_DISTANCE) group.members.push_back(other);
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
                                               const std::vector<MapGrid*>& usedCells)
{
    MergeGroup group;
    const MapObject& first = *made.front();
    // Leftovers of the last merge join too, although their level is lower. Its results of other types must not join,
    // because the members of a merge are replaced.
    std::ranges::copy_if(made, std::back_inserter(group.members), [&first](const Ref<MapObject>& one) {
        return one && one->ObjectType() == first.ObjectType() && one->Level() <= first.Level();
    });
    const size_t own = group.members.size();
    group.AddNeighbours(first.staticMapGridList, first, usedCells);
    // However many objects of the last merge join, they count as one member.
    const size_t neighbours = group.members.size() - own;
    if (1 + neighbours < MergeMgr::MERGE_NEED_COUNT) return {};
    group.target = group.members[0]->staticMapGridList[0];
    return group;
}

// ---- from neighbour to neighbour

void MergeGroup::AddNeighbours(const std::vector<MapGrid*>& cells, const MapObject& first,
                               const std::vector<MapGrid*>& usedCells)
{
    for (const MapGrid* cell : cells) {
        for (Point next : {cell->point.Left(), cell->point.Down(), cell->point.Right(), cell->point.Up()}) {
            AddOccupant(MapCells::GetMapGridData(next), first, usedCells);
        }
    }
}

void MergeGroup::AddOccupant(MapGrid* cell, const MapObject& first, const std::vector<MapGrid*>& usedCells)
{
    if (!cell || cell->Status() == MapGridState::Locked) return;
    if (std::find(usedCells.begin(), usedCells.end(), cell) != usedCells.end()) return;
    MapObject* occupant = cell->entity.Get();
    if (!occupant || Has(occupant) || !MayJoin(*occupant, first)) return;
    members.push_back(occupant);
    AddNeighbours(occupant->staticMapGridList, first, usedCells);
}
