#include "game/map/input/SceneObjectGestureMgr.h"

#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/scene/HitBox.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/ClickObjectMgr.h"
#include "game/map/input/DoubleClickMgr.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/MapBuild.h"
#include "game/map/merge/MergePreview.h"
#include "game/map/widgets/TapConfirmTip.h"
#include "game/tables/MapObjectRows.h"

using engine::Clamp, engine::Gesture, engine::Input;

COMPONENT(SceneObjectGestureMgr)

namespace {

constexpr float PRESS_UP_TIME = 1;   // a shorter touch is a tap
constexpr double pinchBegins = 0.3;  // seconds; when the second finger follows sooner, the player wants to zoom

PerGame<Touch> S;

// A mouse can leave the window. What it drags stays at the window's edge, or a loot ball could end up beyond the map.
Vec2 WorldPlace(const Gesture& gesture)
{
    const Camera& camera = *CameraGestureMgr::Instance()->gameCamera;
    Vec2 screen = camera.PixelSize();
    return camera.ScreenToWorld({Clamp(gesture.place.x, 0, screen.x), Clamp(gesture.place.y, 0, screen.y)}).XY();
}

bool IsFreeToMove(const MapObject& object)
{
    StatusName status = object.CurrentStatus();
    return object.BasicData().canDrag && object.currentMergeState != MergeState::MergeAnimation &&
           !object.IsUnderAttack() && status != StatusName::AttackFront && status != StatusName::AttackAnimation &&
           status != StatusName::ShootWait;
}

// Marks an object as selected or not. Evil monsters are never marked. Neither are dragons in a raid: a marked one stops
// its work, and there no tap on the land sets it free again.
void Mark(MapObject* object, bool selected)
{
    if (!object || object->IsZombies() || (InRaid() && object->IsMonster())) return;
    if (object->IsSelected() != selected) object->SetSelected(selected);
}

// Ends a drag. The object is dropped at the finger's place or, without one, returns to where it was.
void EndDrag(MapObject& object, std::optional<Vec2> finger)
{
    object.SetDraged(false);
    ClickObjectMgr::ClickObject({}, nullptr);
    finger ? DragObjectMgr::DragEnd(*finger) : DragObjectMgr::PutBack();
    SceneObjectGestureMgr::SetLastTouch({});  // a dragon that was attacking when the drag began is still selected
}

}  // namespace

const Touch& SceneObjectGestureMgr::LastTouch() { return S(); }
MapObject* SceneObjectGestureMgr::SelectMapObject() { return S().object.Get(); }

void SceneObjectGestureMgr::SetLastTouch(const Touch& touch)
{
    Mark(SelectMapObject(), false);
    S() = touch;
}

void SceneObjectGestureMgr::Created()
{
    FingerMgr::Event_FingerDown().Add(this, &SceneObjectGestureMgr::OnFingerDown);
    FingerMgr::Event_FingerUp().Add(this, &SceneObjectGestureMgr::OnFingerUp);
    FingerMgr::Event_Drag().Add(this, &SceneObjectGestureMgr::OnDrag);
    FingerMgr::Event_Pinch().Add(this, [](FingerMgrOperation, const Gesture& gesture) {
        if (gesture.fingers > 1) S().canSend = false;  // the wheel only zooms
    });
    MapBuild::Event_MapInitialzeLoadFinish().Add(this, [] { S().canSend = false; });
    Input::Event_PutBack().Add(this, [](bool& isUsed) { isUsed |= PutDown(true); });
}

// ---- touches

void SceneObjectGestureMgr::OnFingerDown(FingerMgrOperation operation, const Gesture& gesture)
{
    TapConfirmTip::Hide();
    if (gesture.fingers == 1) firstTouch = Time::RealTime();
    PutDown(Time::RealTime() - firstTouch < pinchBegins);  // what another finger holds
    if (operation != FingerMgrOperation::OperationObject) return ClickLand(gesture);

    MapObject* object = FingerMgr::ObjectOf(gesture);
    if (!object) return Debug::Log("Plunder", "当前选择的物体没有MapObject");
    const bool isOnTip = Canvas::Of(*gesture.hit->node);  // or on the sign over a stall
    const bool isAttacked = object->IsUnderAttack();
    const bool byDragons = object->GetDestructType() == DestructType::DestroyedByAlly;
    const bool isSpared = ClickObjectMgr::SpareUncovered(*gesture.hit, WorldPlace(gesture));
    SetLastTouch({.object = object,
                  .canDrag = !isOnTip && !isAttacked && (!InRaid() || object->IsMonster()),
                  .canTap = !isSpared && !InRaid() && (!isAttacked || byDragons),
                  .canSend = !isSpared && !isOnTip,
                  .began = Time::GameTime()});
    if (isSpared) return;
    // Most things need several taps, so a tip that is tapped itself stays for the next ones.
    if (!object->IsSpilledHeap()) isOnTip ? object->tip.HideTipSoon() : object->tip.HideTip();
    if (!isAttacked) Mark(object, true);  // only a dragon that is not selected can be called to the fight
    ClickObjectMgr::ClickObject(WorldPlace(gesture), object);
    S().canSend &= ClickObjectMgr::ChoiceMapObject() == object;  // a second touch releases the object
    DoubleClickMgr::DoubleClick(*object);
}

bool SceneObjectGestureMgr::PutDown(bool whereItWas)
{
    MapObject* held = DragObjectMgr::DragObject();
    const bool isDragged = held && held->IsDraged();
    if (isDragged) {
        Debug::Log("Plunder", "多手指操作 放到当前位置");
        EndDrag(*held, whereItWas ? std::nullopt : std::optional(held->node->Position().XY()));
    }
    S().canDrag = false;
    return isDragged;
}

void SceneObjectGestureMgr::ClickLand(const Gesture& gesture)
{
    if (InRaid()) return;                  // what the player has selected stays selected
    if (gesture.hit) S().canSend = false;  // a bubble that is gone when the finger is lifted is no free land
    ClickObjectMgr::ClickUnlockButNotCuredObject(WorldPlace(gesture));
    ClickObjectMgr::ClickObject({}, nullptr);
    Mark(SelectMapObject(), false);
}

void SceneObjectGestureMgr::OnFingerUp(FingerMgrOperation operation, const Gesture& gesture)
{
    if (operation != FingerMgrOperation::OperationObject) return MoveChosenObject(operation, gesture);
    const Touch touch = S();
    if (!touch.object) return;
    const bool isFree = touch.object->BasicData().detachGrid;
    const bool isTap = touch.canTap && Time::GameTime() - touch.began < PRESS_UP_TIME;
    if (isTap && !(isFree && touch.object->IsUnderAttack())) {
        ClickObjectMgr::ClickObjectInPeriodTimeLiftUp(WorldPlace(gesture), *touch.object);
    }
    // A cloud or a gift drifts on, unless the tap has used it up.
    if (isFree && touch.object && !touch.object->IsMonster()) Mark(touch.object.Get(), false);
}

// The player tapped the map: the object that was touched before moves there.
void SceneObjectGestureMgr::MoveChosenObject(FingerMgrOperation operation, const Gesture& gesture)
{
    if (operation != FingerMgrOperation::OperationMap) return;
    MapObject* chosen = ClickObjectMgr::ChoiceMoveMapObject();
    if (chosen && IsFreeToMove(*chosen) && !gesture.hit && !InRaid()) {
        ClickObjectMgr::ClickToMoveObject(WorldPlace(gesture), nullptr);
    }
    S().canSend = false;
}

void SceneObjectGestureMgr::OnDrag(FingerMgrOperation operation, const Gesture& gesture)
{
    S().canSend = false;
    if (InRaid() && !DragObjectMgr::DragObject()) return;  // FingerMgr lets the map move instead
    MapObject* selected = SelectMapObject();
    const bool isFree = selected && IsFreeToMove(*selected);
    S().canTap = false;
    S().canDrag &= isFree;
    if (!isFree || operation != FingerMgrOperation::OperationObject) return;

    if (gesture.phase == Gesture::Phase::Ended) {
        // Behind a button or bar, the player does not see where the object lands, only what it would merge with.
        const bool isHidden = FingerMgr::ReturnIsTouchOnUGUI(true, gesture.place) && !MergePreview::IsShown();
        return EndDrag(*selected, isHidden ? std::nullopt : std::optional(WorldPlace(gesture)));
    }
    if (gesture.phase == Gesture::Phase::Started) {
        // From the tip over an object, the finger drags the map.
        if (!S().canDrag) return FingerMgr::SetFingerMgrOperation(FingerMgrOperation::OperationMap);
        Mark(selected, false);
        selected->SetDraged(true);
        ClickObjectMgr::ClickObject({}, nullptr);
        DragObjectMgr::DragStart(WorldPlace({.place = gesture.place - gesture.moved}));
    }
    if (S().canDrag) DragObjectMgr::DragMove(WorldPlace(gesture));
}
