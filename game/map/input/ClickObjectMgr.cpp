#include "game/map/input/ClickObjectMgr.h"

#include "engine/Names.h"
#include "engine/scene/HitBox.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/DragOutline.h"
#include "game/map/input/FingerLog.h"
#include "game/map/input/TapResponse.h"
#include "game/map/widgets/CompletelyDeadTip.h"
#include "game/map/widgets/PurifyProgressbar.h"
#include "game/map/widgets/TapConfirmTip.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

COMPONENT(ClickObjectMgr)

namespace {

const Vec3 tipHeight{0, 2, 0};

struct State {
    Ref<MapObject> choiceMapObject;
    Ref<MapObject> tappedObject;  // the last one
    Vec2 tappedAt;                // where the finger was then
    double tappedWhen = -1;       // in real time
    double sparedWhen = -1;       // the last touch for which SpareUncovered was true
    DragOutlines outlines;
    Ref<CompletelyDeadTip> superDeadLandTip;
};
PerGame<State> S;

}  // namespace

MapObject* ClickObjectMgr::ChoiceMapObject() { return S().choiceMapObject.Get(); }
void ClickObjectMgr::RecycleInstanceAllOutLine() { S().outlines.Clear(); }

void ClickObjectMgr::Created()
{
    MapRegistry::Event_MapObjectRemove().Add(this, [](MapObject* removed) {
        if (removed == ChoiceMapObject()) RecycleInstanceAllOutLine();
    });
}

void ClickObjectMgr::ClickObject(Vec2 place, MapObject* object)
{
    State& s = S();
    RecycleInstanceAllOutLine();
    if (object) {
        ClickToMoveObject(place, object);
        FingerLog::GuideLogFinger(GuideLog_FingerType::Tap, GuideLog_TargetType::MapObject, object->Id());
    }
    s.choiceMapObject = object == ChoiceMapObject() ? nullptr : object;
    if (s.choiceMapObject) s.outlines.AddAround(*s.choiceMapObject);
    Event_ClickObject().Raise(place, ChoiceMapObject());
}

void ClickObjectMgr::ClickObjectInPeriodTimeLiftUp(Vec2 place, MapObject& object)
{
    State& s = S();
    s.tappedObject = &object;
    s.tappedAt = place;
    s.tappedWhen = Time::RealTime();
    Event_ClickObjectInPeriodTimeLiftUp().Raise(place, &object);
    const TapEventData* row = TableDataMgr::GetSingleTapEventData(object.Id());
    bool asksFirst = row && row->showTip && GlobalVariable::IsConfirmClick() && OnIsland();
    if (asksFirst) {
        TapConfirmTip::ShowClickConfirmButton(object, TapResponse::ClickInPeriodTimeLiftUp);
    } else {
        TapResponse::ClickInPeriodTimeLiftUp(object);
    }
}

bool ClickObjectMgr::SpareUncovered(const engine::HitBox& hit, Vec2 place)
{
    State& s = S();
    const double now = Time::RealTime();
    // For most of the first second, light hides what fell out of a chest. A player who taps on quickly means the chest
    // for another second. After that, he means what he taps.
    const double reaction = now - s.sparedWhen < 0.5 ? 2 : 1;
    // The festival only hides a light that is handed in, and removes it when the server has answered.
    const bool isStillThere = s.tappedObject && s.tappedObject->node->IsActive();
    if (isStillThere || now - s.tappedWhen >= reaction) return false;
    // The last tap may also have hit a corner of a neighbour's box.
    const bool isBeside = hit.HasInCorner(s.tappedAt) && !hit.HasInCorner(place);
    if (isBeside || !hit.Contains(s.tappedAt)) return false;
    s.sparedWhen = now;
    return true;
}

void ClickObjectMgr::ClickUnlockButNotCuredObject(Vec2 place)
{
    const MapGrid* cell = MapCells::GetMapGridData(Vec3(place));
    if (!cell || cell->Status() != MapGridState::UnlockButDead || !cell->deadLandData) return;
    if (!cell->deadLandData->ignorePure) {
        int32_t points = cell->CurPurificationValue();
        return PurifyProgressbar::Show(*cell, points, points, cell->deadLandData->pureNeed1);
    }
    Ref<CompletelyDeadTip>& tip = S().superDeadLandTip;
    if (!tip) tip = Templates::Make("CompletelyDeadTip", Scene::Root())->Get<CompletelyDeadTip>();
    tip->node->SetPosition(MapCells::GetWorldPosByPoint(cell->point) + tipHeight);
    tip->ShowTip();
}

void ClickObjectMgr::HideSuperDeadLandDes()
{
    if (S().superDeadLandTip) S().superDeadLandTip->HideTip();
}
