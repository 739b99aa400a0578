#include "game/map/merge/ObjectDrop.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "engine/motion/Property.h"
#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/merge/MergeMgr.h"
#include "game/map/merge/MergePreview.h"
#include "game/map/merge/MergeRun.h"
#include "game/map/records/ObjectReport.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/MapObjectRows.h"

namespace {

constexpr float moveTime = 0.3f, nudgeTime = 0.2f;
constexpr int32_t trophyBallLimit = 103;  // id of the row of ClientValueData with the limit, see CanMakeRoom
constexpr int32_t noRoomText = 22900028;

struct State {
    std::vector<Ref<MapObject>> nudged;  // objects that were moved aside a little for the dragged one
};
PerGame<State> S;

bool Contains(const std::vector<MapGrid*>& cells, const MapGrid* cell)
{
    return std::find(cells.begin(), cells.end(), cell) != cells.end();
}

std::vector<MapGrid*> Footprint(const MapObject& object, const MapGrid& anchor)
{
    return MapCells::GetContainMapGridDatas(anchor.point, object.Area());
}

// The other objects on the cells, each once.
std::vector<MapObject*> Occupants(const std::vector<MapGrid*>& cells, const MapObject& except)
{
    std::vector<MapObject*> all;
    for (const MapGrid* cell : cells) {
        MapObject* one = cell->entity.Get();
        if (one && one != &except && std::find(all.begin(), all.end(), one) == all.end()) all.push_back(one);
    }
    return all;
}

// The largest first, for they find room less easily.
void SortBySize(std::vector<MapObject*>& objects)
{
    auto size = [](const MapObject* one) { return one->Area().x + one->Area().y; };
    std::stable_sort(objects.begin(), objects.end(), [&](auto* a, auto* b) { return size(a) > size(b); });
}

// Moves the objects below the dragged one a little to the left, if all of them can be pushed aside.
void NudgeAside(const MapObject& object, const MapGrid& grid)
{
    std::vector<MapGrid*> cells = Footprint(object, grid);
    std::vector<MapObject*> occupants = Occupants(cells, object);
    bool free =
        std::all_of(cells.begin(), cells.end(), [](auto* c) { return c->Status() == MapGridState::UnlockAndCured; });
    free = free && std::all_of(occupants.begin(), occupants.end(), [](const MapObject* one) {
               return one->IsPurified() && one->BasicData().canDrag && !one->IsUnderAttack();
           });
    if (!free) return;
    for (MapObject* one : occupants) {
        Vec3 home = MapCells::GetWorldPosByPoint(one->StaticPos());
        Vec3 west = MapCells::GetWorldPosByPoint(one->StaticPos().Left());
        one->SlideTo(home - (home - west) / 3, nudgeTime);
        S().nudged.push_back(one);
    }
}

// Whether the objects below the dropped one can make room. While there are few loot balls on the island, those without
// a free cell may go into new ones. With more balls, all must find free cells.
bool CanMakeRoom(const MapObject& object, const MapGrid& anchor)
{
    int32_t allowed = ConstValueMgr::ClientValue(trophyBallLimit);
    if (int32_t(TrophyBallMgr::BaseCampTrophyBallList().size()) <= allowed) return true;

    std::vector<MapGrid*> taken = Footprint(object, anchor), free = object.staticMapGridList;
    std::vector<MapObject*> occupants = Occupants(taken, object);
    for (const MapObject* one : occupants) {
        free.insert(free.end(), one->staticMapGridList.begin(), one->staticMapGridList.end());
    }
    std::erase_if(free, [&](const MapGrid* cell) { return Contains(taken, cell); });
    Debug::LogFormat("挤气泡 日志排查 lastEffectiveArea{0}", anchor.point.ToString());
    for (const MapGrid* cell : free) {
        Debug::LogFormat("挤气泡 日志排查 此格子设置为可占用{0}", cell->point.ToString());
    }
    Debug::LogFormat("挤气泡 日志排查 格子数量{0}", free.size());
    SortBySize(occupants);
    for (const MapObject* one : occupants) {
        std::vector<MapGrid*> room = MapSearch::GetPlacableGrids(one->StaticPos(), one->BasicData(), taken, free);
        if (room.empty()) return false;
        taken.insert(taken.end(), room.begin(), room.end());
        std::erase_if(free, [&](const MapGrid* cell) { return Contains(room, cell); });
    }
    return true;
}

void Refuse(MapObject& object, const MapGrid& anchor)
{
    AnimMgr::PlayThirdLevelTip(noRoomText);
    for (MapObject* other : Occupants(Footprint(object, anchor), object)) ObjectDrop::ReturnToCell(*other);
    ObjectDrop::ReturnToCell(object);
}

void Slide(MapObject& object, Vec3 from)
{
    AnimMgr::PlayMoveAnimation(object, from, object.node->Position(), moveTime, AnimMgr::CheckMerge::Yes);
}

// Puts an object that is off the grid onto a free place near a point, or into a loot ball.
void PlaceNear(MapObject& object, Point point, Vec3 from, ObjectReport& report)
{
    std::vector<MapGrid*> room = MapSearch::GetPlacableGrids(point, object.BasicData());
    if (!room.empty()) {
        MapPlacing::SetMapObjectEntity(room[0]->point, object);
        ObjectDrop::FollowLarge(object);
        Slide(object, from);
        report.Add(object);
    } else {
        report.AddFloating(TrophyBallMgr::AddTrophyBall(from, object));
        MapRegistry::RecycleEntityMapObject(&object);
    }
}

void PlaceOver(MapObject& object, MapGrid& anchor, Vec3 from, Point before)
{
    ObjectReport report;
    std::vector<MapObject*> occupants = Occupants(Footprint(object, anchor), object);
    std::vector<std::pair<MapObject*, Vec3>> pushed;
    for (MapObject* one : occupants) report.Remove(*one);
    SortBySize(occupants);
    for (MapObject* one : occupants) {
        pushed.emplace_back(one, one->node->Position());
        MapPlacing::TakeOutMapObjectEntity(*one);
    }
    if (before == anchor.point) {
        if (occupants.empty()) {
            MapPlacing::SetMapObjectEntity(before, object);
            return Slide(object, from);
        }
        Debug::LogError("向原位一动时，原位置存在物体");
    }
    report.Remove(before, object.Id());
    MapPlacing::SetMapObjectEntity(anchor.point, object);
    Slide(object, from);
    for (auto [one, place] : pushed) {
        ObjectDrop::BeingSqueezeAwayClearAssociation(*one);
        PlaceNear(*one, anchor.point, place, report);
    }
    report.Add(object);
    report.Send(GameProto::OBJECT_ACT_TYPE_MOVE);
}

void PutDown(MapObject& object, MapGrid* lastEffectiveArea, bool canPutInto)
{
    Vec3 from = object.node->Position();
    Point before = object.StaticPos();
    MapPlacing::TakeOutMapObjectEntity(object);
    if (canPutInto && lastEffectiveArea) return PlaceOver(object, *lastEffectiveArea, from, before);

    Point below = MapCells::GetPointByWorldPos(from);
    std::vector<MapGrid*> room = MapSearch::GetPlacableGrids(below, object.BasicData());
    if (!room.empty() && room[0]->point == before) {
        MapPlacing::SetMapObjectEntity(before, object);
        return Slide(object, from);
    }
    ObjectReport report;
    report.Remove(before, object.Id());
    PlaceNear(object, below, from, report);
    report.Send(GameProto::OBJECT_ACT_TYPE_MOVE);
}

}  // namespace

// ---- while it is dragged

void ObjectDrop::DragStartChangePosition(MapObject& object, MapGrid* grid)
{
    bool merges = MergePreview::Show(object, grid);
    if (object.BasicData().detachGrid || !grid) return;
    const MapObject* covered = grid->entity.Get();
    bool isTwin = merges && covered && covered->Id() == object.Id();
    if (!isTwin) NudgeAside(object, *grid);
}

void ObjectDrop::DragEndChangePosition()
{
    MergePreview::CancelMoveAnimation();
    for (const Ref<MapObject>& one : std::exchange(S().nudged, {})) {
        if (one) ReturnToCell(*one);
    }
}

void ObjectDrop::ReturnToCell(MapObject& object)
{
    if (object.staticMapGridList.empty()) return;
    object.SlideTo(MapCells::GetWorldPosByPoint(object.StaticPos()), nudgeTime);
}

void ObjectDrop::FollowLarge(const MapObject& object)
{
    const std::vector<MapGrid*>& cells = object.staticMapGridList;
    if (cells.size() < 2) return;
    CameraGestureMgr::Instance()->BringIntoView(MapCells::GetWorldPosByPoint(cells.back()->point), 0.5f);
}

// ---- when it is dropped

bool ObjectDrop::CheckCanBePlace(const MapObject& object, Point anchor)
{
    std::vector<MapGrid*> cells = MapSearch::IsLegalMovement(anchor, object.Area());
    return !cells.empty() && std::all_of(cells.begin(), cells.end(), [&](const MapGrid* cell) {
        const MapObject* occupant = cell->entity.Get();
        if (cell->Status() != MapGridState::UnlockAndCured) return false;
        return !occupant || occupant == &object ||
               (occupant->IsPurified() && occupant->BasicData().canDrag && !occupant->IsUnderAttack() &&
                occupant->currentMergeState != MergeState::MergeAnimation);
    });
}

void ObjectDrop::DragEnd(MapObject& object, MapGrid* targetGrid, MapGrid* lastEffectiveArea, bool canPutInto)
{
    DragEndChangePosition();
    if (lastEffectiveArea && !CanMakeRoom(object, *lastEffectiveArea)) return Refuse(object, *lastEffectiveArea);
    if (Merge(object, targetGrid)) return;
    PutDown(object, lastEffectiveArea, canPutInto);
}

void ObjectDrop::MoveEnd(MapObject& object, MapGrid* targetGrid) { DragEnd(object, targetGrid, targetGrid, true); }

bool ObjectDrop::Merge(MapObject& object, MapGrid* grid)
{
    MergeMgr::BeginChain(object);
    auto group = MergeGroup::Find(object, grid);
    if (!group) return false;
    MergePreview::CancelMoveAnimation();
    MergeRun::Start(std::move(*group));
    return true;
}

void ObjectDrop::MergeFromAfar(const std::vector<Ref<MapObject>>& mergeList)
{
    const MapObject& first = *mergeList.front();
    if (first.currentMergeState == MergeState::MergeAnimation) return;
    // The new dragon lands on the map, also if the first one is out at sea.
    const Vec3 place = first.node->WorldPosition();
    if (!MapCells::GetMapGridData(place)) {
        first.node->SetWorldPosition(MapCells::GetWorldPosByPoint(MapCells::NearestCell(place)));
    }
    MergeRun::Start({.members = mergeList, .inTheWay = {}});
    CameraGestureMgr::Instance()->MoveCameraInstant(first.node->WorldPosition());
}

void ObjectDrop::AnimationOverCheckMerge(MapObject& object)
{
    if (!object.staticMapGridList.empty()) Merge(object, object.staticMapGridList[0]);
}

void ObjectDrop::BeingSqueezeAwayClearAssociation(MapObject& object)
{
    object.foundation.ClearBuilder();
    object.harvest.CollectInterrupt(true);
}
