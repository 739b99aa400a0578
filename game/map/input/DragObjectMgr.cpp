#include "game/map/input/DragObjectMgr.h"

#include "engine/core/Game.h"
#include "engine/motion/Property.h"
#include "engine/scene/Fields.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/entities/MonsterWork.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/input/DragOutline.h"
#include "game/map/input/SceneObjectGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/loot/TrophyBallSpacing.h"
#include "game/map/MapRules.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"

COMPONENT(DragObjectMgr)

namespace {

// The distance that a free object moves before its cell is looked up again, and the finger before it moves another one.
constexpr float CHECK_DISTANCE = 0.35f;
constexpr float slideTime = 0.3f;
constexpr int32_t aboveObjects = 2;

struct State {
    bool startResponse = false;
    Vec3 takenFrom;              // where the object was when the drag started
    Vec2 fingerOffset;           // from the object to the finger
    std::optional<Vec2> finger;  // where it was the last time; empty until an object on cells is moved
    Vec2 cellCheckedAt;          // where a free object's cell was last looked up
    // The cell chosen with the finger, even if the object does not fit there. Null until the player chooses one.
    MapGrid* moveMapGrid = nullptr;
    Point changeMapGrid;  // the cell where the object is
    DragOutlines mapObjectOutLine, mapGridOutLine;
    Ref<MapObject> workPlace;  // the object at which the dragged dragon could work
    Ref<ClickToCollectTip> dragMapObjectTip;
};
PerGame<State> S;

void ClearWorkPlace()
{
    State& s = S();
    s.mapGridOutLine.Clear();
    s.workPlace = {};
    if (s.dragMapObjectTip) s.dragMapObjectTip->Hide();
    s.dragMapObjectTip = {};
}

void ClearOutlines()
{
    S().mapObjectOutLine.Clear();
    ClearWorkPlace();
}

// The cells that the dragged object covers now.
std::vector<MapGrid*> TentativeCells(const MapObject& object)
{
    return MapSearch::IsLegalMovement(S().moveMapGrid->point, object.Area());
}

// Puts red frames on the cells where the object must not stay.
void DrawMapGridOutLine(const MapObject& object)
{
    for (const MapGrid* cell : TentativeCells(object)) {
        const MapObject* occupant = cell->entity.Get();
        bool blocked = occupant && occupant != &object && (!occupant->IsPurified() || !occupant->BasicData().canDrag);
        if (cell->Status() == MapGridState::UnlockButDead || blocked) {
            S().mapGridOutLine.Add(*cell, DragOutline::NO_PLACE, aboveObjects);
        }
    }
}

// The object goes to the cell below the finger. Where it does not fit, it only takes one step towards it, or stays.
void DragOverCells(MapObject& object, Vec2 finger)
{
    State& s = S();
    if (std::exchange(s.finger, finger) == finger) return;  // the finger rests
    const Point cell = MapRules::Here().DragTarget(MapCells::GetPointByWorldPos(Vec3(finger)));
    MapGrid* below = MapCells::GetMapGridData(cell);
    const Point area = object.Area();
    if (!below || !MapCells::CheckAreaIntheBoundary(below->point, area)) return;
    if (!MapRules::Here().CanDrag(below->point)) return;
    // A tap that slips must not push aside or merge what stands on the next cell.
    const bool slips = (finger - s.takenFrom.XY() - s.fingerOffset).Length() < CHECK_DISTANCE;
    const Point chosen = s.moveMapGrid ? s.moveMapGrid->point : object.StaticPos();
    if (slips && chosen == object.StaticPos() && below->point != chosen) return;
    auto place = MapSearch::IsLegalMovement(below->point, area);
    if (place.empty()) place = MapSearch::IsLegalMovementOptimization(below->point, s.changeMapGrid, area);
    MapGrid* next = place.empty() ? below : place.front();
    if (next == s.moveMapGrid) return;
    if (s.moveMapGrid) ObjectDrop::DragEndChangePosition();
    s.moveMapGrid = next;
    if (place.empty()) return;
    s.changeMapGrid = next->point;
    object.SlideTo(Vec3(MapCells::GetWorldPosByPoint(next->point).XY()), slideTime);
    s.mapGridOutLine.Clear();
    ObjectDrop::DragStartChangePosition(object, s.moveMapGrid);
    DrawMapGridOutLine(object);
}

void DrawDragTipOutLine(Vec2 finger)
{
    State& s = S();
    const MapGrid* cell = MapCells::GetMapGridData(Vec3(finger));
    MapObject* place = cell ? cell->entity.Get() : nullptr;
    int32_t text = place ? MonsterWork::OrderText(*place) : 0;
    if (text == 0) place = nullptr;
    if (place == s.workPlace.Get()) return;
    ClearWorkPlace();
    s.workPlace = place;
    if (!place) return;
    for (const MapGrid* covered : place->staticMapGridList) s.mapGridOutLine.Add(*covered, DragOutline::TIP);
    s.dragMapObjectTip = ClickToCollectTip::Show(*place, L10NMgr::GetText(text), SenceTipEnum::TextAndIcon);
}

void DragFreely(MapObject& object, Vec2 finger)
{
    State& s = S();
    object.StopSliding();
    if (object.IsMonster()) DrawDragTipOutLine(finger);
    Vec2 place = finger - s.fingerOffset;
    object.node->SetPosition(Vec3(place, object.node->Position().z));
    if ((place - s.cellCheckedAt).Length() < CHECK_DISTANCE) return;
    s.cellCheckedAt = place;
    ObjectDrop::DragEndChangePosition();
    if (MapGrid* cell = MapCells::GetMapGridData(Vec3(finger))) ObjectDrop::DragStartChangePosition(object, cell);
}

}  // namespace

MapObject* DragObjectMgr::DragObject()
{
    const Touch& touch = SceneObjectGestureMgr::LastTouch();
    return touch.canDrag ? touch.object.Get() : nullptr;
}

void DragObjectMgr::SetDragObject(MapObject* object)
{
    SceneObjectGestureMgr::SetLastTouch({.object = object, .canDrag = object != nullptr});
}

bool DragObjectMgr::StartResponse() { return S().startResponse && DragObject(); }

void DragObjectMgr::Created()
{
    MapRegistry::Event_MapObjectRemove().Add(this, [](MapObject* removed) {
        if (removed != DragObject()) return;
        ObjectDrop::DragEndChangePosition();
        S().startResponse = false;
        ClearOutlines();
    });
    PolluteTarget::Event_CellDies().Add(this, BecomesDeathTrapCauseDragEnd);
    ClickToCollectTip::Event_IsInTheWay().Add(this, [] { return StartResponse() && DragObject()->IsGroundObject(); });
}

void DragObjectMgr::DragStart(Vec2 finger)
{
    State& s = S();
    MapObject* object = DragObject();
    if (!object) return;
    ClearOutlines();
    s.startResponse = true;
    s.moveMapGrid = nullptr;
    s.changeMapGrid = object->StaticPos();
    s.finger.reset();
    s.takenFrom = object->node->Position();
    s.fingerOffset = finger - s.takenFrom.XY();
    s.cellCheckedAt = s.takenFrom.XY();
    s.mapObjectOutLine.AddAround(*object);
}

void DragObjectMgr::DragMove(Vec2 finger)
{
    MapObject* object = DragObject();
    if (!object || !S().startResponse) return SetDragObject(nullptr);
    if (object->BasicData().detachGrid) {
        DragFreely(*object, finger);
    } else {
        DragOverCells(*object, finger);
    }
}

void DragObjectMgr::DragEnd(Vec2 finger)
{
    State& s = S();
    MapObject* object = DragObject();
    bool started = std::exchange(s.startResponse, false);
    ClearOutlines();
    if (!object || !started) return;
    object->StopSliding();
    if (object->BasicData().detachGrid) {
        MapGrid* cell = MapCells::GetMapGridData(Vec3(finger));
        if (!TrophyBallMgr::IsTrophyBall(object->Id())) {
            if (ObjectDrop::Merge(*object, cell)) return;  // before the preview ends, because its members join
            ObjectDrop::DragEndChangePosition();
            if (cell) MonsterWork::DropMonster(*object, *cell);
            return;
        }
        TrophyBallSpacing::AdjustTrophyBallPosition(*object);
        return TrophyBallMgr::RecordBallPos();
    }
    // The object may have been sliding when it was taken, and its land may have died since.
    if (!s.moveMapGrid && object->IsPurified()) return ObjectDrop::ReturnToCell(*object);
    bool canPutInto = s.moveMapGrid && ObjectDrop::CheckCanBePlace(*object, s.moveMapGrid->point);
    if (!canPutInto) {
        Debug::Log("无效区域");
        // The search for room begins below the object, which may still be sliding to its cell.
        object->node->SetPosition(MapCells::GetWorldPosByPoint(s.changeMapGrid));
    }
    ObjectDrop::DragEnd(*object, s.moveMapGrid, canPutInto ? s.moveMapGrid : nullptr, canPutInto);
}

void DragObjectMgr::PutBack()
{
    State& s = S();
    MapObject* object = DragObject();
    if (!object || !s.startResponse) return;
    ObjectDrop::DragEndChangePosition();
    s.moveMapGrid = nullptr;
    if (!object->BasicData().detachGrid) return DragEnd({});
    s.startResponse = false;
    ClearOutlines();
    object->SlideTo(s.takenFrom, slideTime);
}

void DragObjectMgr::BecomesDeathTrapCauseDragEnd(const MapGrid& dying)
{
    State& s = S();
    MapObject* object = DragObject();
    if (!EvilMonstersRoam()) return;
    if (!object || !s.startResponse || object->BasicData().detachGrid || !s.moveMapGrid) return;
    if (object->CurrentStatus() != StatusName::Drag) return;

    std::vector<MapGrid*> cells = TentativeCells(*object);
    if (std::find(cells.begin(), cells.end(), &dying) == cells.end()) return;
    bool free = std::all_of(cells.begin(), cells.end(),
                            [&](const MapGrid* cell) { return !cell->entity || cell->entity.Get() == object; });
    ObjectDrop::DragEndChangePosition();
    if (!free) {
        ObjectDrop::DragStartChangePosition(*object, s.moveMapGrid);
        object->node->SetPosition(MapCells::GetWorldPosByPoint(s.moveMapGrid->point));
        return;
    }
    object->StopSliding();
    MapPlacing::TakeOutMapObjectEntity(*object);
    MapPlacing::SetMapObjectEntity(s.moveMapGrid->point, *object);
    object->SetDraged(false);
    object->SwitchStatus(StatusName::Idle);
    SetDragObject(nullptr);
    s.startResponse = false;
    ClearOutlines();
}
