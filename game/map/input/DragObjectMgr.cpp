#include "game/map/input/DragObjectMgr.h"

#include "engine/core/Game.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/entities/MonsterWork.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/DragOutline.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/loot/TrophyBallSpacing.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace engine;

FIELDS(DragObjectMgr, Component)

namespace {

constexpr float CHECK_DISTANCE = 0.35f;  // that a free object moves before its cell is looked up again
constexpr float slip = 16;               // canvas units that the finger may move over another cell than the object's
constexpr float slideTime = 0.3f;
constexpr int32_t aboveObjects = 2;

struct State {
    Ref<MapObject> dragObject;
    bool startResponse = false;
    Vec2 offsetposition;                   // from the object to the finger
    Vec2 dragEndPostion;                   // where a free object's cell was last looked up
    std::optional<Vec2> takenAt;           // where the finger took a thing by its head, until it does more than slip
    MapGrid* moveMapGrid = nullptr;        // the anchor below the finger
    MapGrid* changeMapGrid = nullptr;      // the last one to which the object slid
    MapGrid* lastEffectiveArea = nullptr;  // the last one at which it could stay
    bool isOffLand = false;                // the finger, while the object follows it along the shore
    DragOutlines ofObject, ofCells;
    Ref<MapObject> workPlace;  // where the monster in the player's hand could do something
    Ref<ClickToCollectTip> dragMapObjectTip;
};
PerGame<State> S;

void ClearWorkPlace()
{
    State& s = S();
    s.ofCells.Clear();
    s.workPlace = {};
    if (s.dragMapObjectTip) s.dragMapObjectTip->Hide();
    s.dragMapObjectTip = {};
}

void ClearOutlines()
{
    S().ofObject.Clear();
    ClearWorkPlace();
}

// Where it would stand now; no cells when it does not fit there.
std::vector<MapGrid*> TentativeCells(const MapObject& object)
{
    const MapGrid* anchor = S().moveMapGrid;
    return anchor ? MapSearch::IsLegalMovement(anchor->point, object.Area()) : std::vector<MapGrid*>();
}

// Things make room where the player points, but not for what falls into the sea.
bool CanStay(const MapObject& object)
{
    const State& s = S();
    return s.moveMapGrid && !s.isOffLand && ObjectDrop::CheckCanBePlace(object, s.moveMapGrid->point);
}

// Red frames where the object may not stay.
void DrawMapGridOutLine(const MapObject& object)
{
    for (const MapGrid* cell : TentativeCells(object)) {
        const MapObject* occupant = cell->entity.Get();
        bool blocked = occupant && occupant != &object && (!occupant->IsPurified() || !occupant->BasicData().canDrag);
        if (cell->Status() == MapGridState::UnlockButDead || blocked) {
            S().ofCells.Add(*cell, DragOutline::NO_PLACE, aboveObjects);
        }
    }
}

// The finger's cell, or where the object does not fit there one cell towards it, so it never jumps over a gap.
MapGrid* PlaceFor(const MapObject& object, MapGrid& finger)
{
    const MapGrid* from = S().changeMapGrid;
    if (!MapSearch::IsLegalMovement(finger.point, object.Area()).empty()) return &finger;
    auto step = from ? MapSearch::IsLegalMovementOptimization(finger.point, from->point, object.Area())
                     : std::vector<MapGrid*>();
    return step.empty() ? nullptr : step[0];
}

void SlideTo(MapObject& object, const MapGrid& anchor)
{
    object.SlideTo(Vec3(MapCells::GetWorldPosByPoint(anchor.point).XY()), slideTime);
    S().changeMapGrid = S().moveMapGrid;
}

void DragOverCells(MapObject& object, Vec2 finger)
{
    State& s = S();
    if (s.takenAt && (finger - *s.takenAt).Length() < slip * CameraGestureMgr::Instance()->CanvasUnit()) return;
    s.takenAt.reset();
    MapGrid* cell = MapCells::GetMapGridData(Vec3(finger));
    if (cell) cell = MapCells::GetMapGridData(TutorialMgr::DragTarget(cell->point));
    s.isOffLand = !cell || MapSearch::IsLegalMovement(cell->point, Point::one).empty();
    if (!cell || cell == s.moveMapGrid || !MapCells::CheckAreaIntheBoundary(cell->point, object.Area())) return;
    MapGrid* place = PlaceFor(object, *cell);
    if (place && place == s.moveMapGrid) return;  // the finger is beyond, and the object there or on its way
    if (s.moveMapGrid) ObjectDrop::DragEndChangePosition();
    if (!TutorialMgr::CanDrag(cell->point)) return;
    s.moveMapGrid = place ? place : cell;
    if (!place) return;
    if (CanStay(object)) s.lastEffectiveArea = place;
    SlideTo(object, *s.moveMapGrid);
    s.ofCells.Clear();
    if (!ObjectDrop::DragStartChangePosition(object, s.moveMapGrid)) DrawMapGridOutLine(object);
}

void DrawDragTipOutLine(Vec2 finger)
{
    State& s = S();
    const MapGrid* cell = MapCells::GetMapGridData(Vec3(finger));
    MapObject* place = cell ? cell->entity.Get() : nullptr;
    int32_t text = place ? MonsterWork::OrderFor(*place) : 0;
    if (text == 0) place = nullptr;
    if (place == s.workPlace.Get()) return;
    ClearWorkPlace();
    s.workPlace = place;
    if (!place) return;
    for (const MapGrid* covered : place->staticMapGridList) s.ofCells.Add(*covered, DragOutline::TIP);
    constexpr int32_t nothingLeftText = 22900014;
    bool isEmpty = place->harvest.CanCollected() == CanNoBeCollectedReasonEnum::MountNotEnough;
    s.dragMapObjectTip = ClickToCollectTip::Show(*place, L10NMgr::GetText(isEmpty ? nothingLeftText : text),
                                                 isEmpty ? SenceTipEnum::Text : SenceTipEnum::TextAndIcon);
}

void DragFreely(MapObject& object, Vec2 finger)
{
    State& s = S();
    object.StopSliding();
    if (object.IsMonster()) DrawDragTipOutLine(finger);
    Vec2 place = finger - s.offsetposition;
    object.node->SetPosition(Vec3(place, object.node->Position().z));
    if ((place - s.dragEndPostion).Length() < CHECK_DISTANCE) return;
    s.dragEndPostion = place;
    ObjectDrop::DragEndChangePosition();
    if (MapGrid* cell = MapCells::GetMapGridData(Vec3(finger))) {
        s.moveMapGrid = cell;
        ObjectDrop::DragStartChangePosition(object, cell);
    }
}

}  // namespace

MapObject* DragObjectMgr::DragObject() { return S().dragObject.Get(); }
void DragObjectMgr::SetDragObject(MapObject* object) { S().dragObject = object; }
bool DragObjectMgr::StartResponse() { return S().startResponse && DragObject(); }

void DragObjectMgr::Created()
{
    MapRegistry::Event_MapObjectRemove().Add(this, [](MapObject* removed) {
        if (removed != DragObject()) return;
        ObjectDrop::DragEndChangePosition();
        SetDragObject(nullptr);
        S().startResponse = false;
        ClearOutlines();
    });
}

void DragObjectMgr::DragStart(Vec2 finger)
{
    State& s = S();
    MapObject* object = s.dragObject.Get();
    if (!object) return;
    ClearOutlines();
    s.startResponse = true;
    SoundMgr::PlayPickUp(object->IsMonster());
    s.moveMapGrid = nullptr;
    s.isOffLand = false;
    s.offsetposition = finger - object->node->Position().XY();
    s.dragEndPostion = object->node->Position().XY();

    s.ofObject.AddAround(*object);
    if (object->BasicData().detachGrid) return;
    // Where it stands now is where it can stay, until the finger finds better.
    s.changeMapGrid = s.lastEffectiveArea = object->staticMapGridList.empty() ? nullptr : object->staticMapGridList[0];
    // The head of a tall thing lies over other cells, and it must not jump there when the finger only slips.
    const MapGrid* below = MapCells::GetMapGridData(Vec3(finger));
    s.takenAt = below && below->entity.Get() != object ? std::optional(finger) : std::nullopt;
}

void DragObjectMgr::DragMove(Vec2 finger)
{
    MapObject* object = S().dragObject.Get();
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
    MapObject* object = s.dragObject.Get();
    bool started = std::exchange(s.startResponse, false);
    ClearOutlines();
    if (!object || !started) return;
    object->StopSliding();
    if (object->BasicData().detachGrid) {
        MapGrid* cell = MapCells::GetMapGridData(Vec3(finger));
        ObjectDrop::DragEndChangePosition();
        if (!TrophyBallMgr::IsTrophyBall(object->Id())) {
            if (!ObjectDrop::Merge(*object, cell) && cell) MonsterWork::DropMonster(*object, *cell);
            return;
        }
        TrophyBallSpacing::AdjustTrophyBallPosition(*object);
        return TrophyBallMgr::RecordBallPos();
    }
    if (!s.moveMapGrid) return ObjectDrop::ReturnToCell(*object);  // it was nowhere, but may have been on its way
    bool canPutInto = CanStay(*object);
    if (!canPutInto) Debug::Log("无效区域");
    ObjectDrop::DragEnd(*object, s.moveMapGrid, canPutInto ? s.moveMapGrid : s.lastEffectiveArea, canPutInto);
}

void DragObjectMgr::BecomesDeathTrapCauseDragEnd(const MapGrid& dying)
{
    State& s = S();
    MapObject* object = s.dragObject.Get();
    if (!InChapter() && !InFestival()) return;
    if (!object || !s.startResponse || object->BasicData().detachGrid || !s.moveMapGrid) return;
    if (object->CurrentStatus() != StatusName::Drag) return;

    std::vector<MapGrid*> cells = TentativeCells(*object);
    if (std::find(cells.begin(), cells.end(), &dying) == cells.end()) return;
    bool free = std::all_of(cells.begin(), cells.end(),
                            [&](const MapGrid* cell) { return !cell->entity || cell->entity.Get() == object; });
    ObjectDrop::DragEndChangePosition();
    if (!free) {
        if (CanStay(*object)) s.lastEffectiveArea = s.moveMapGrid;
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
