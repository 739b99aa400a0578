#include "game/map/input/FingerMgr.h"

#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/scene/HitBox.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/ClickObjectMgr.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/input/FingerLog.h"
#include "game/map/MapBuild.h"
#include "game/map/MapRules.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/map/widgets/CollectBall.h"
#include "game/map/widgets/HotSpot.h"
#include "game/tables/MapObjectRows.h"

using engine::Gesture, engine::Gestures, engine::Graphic, engine::Input, engine::NodeLayers, engine::Pointers;
using Operation = FingerMgrOperation;

COMPONENT(FingerMgr)

namespace {

struct State {
    Operation operation = Operation::None;
    Ref<HotSpot> hotSpot;  // on which the finger went down
    bool draging = false;
};
PerGame<State> S;

constexpr float scrollPause = 1;  // seconds between two scrolls while a finger rests at the edge

std::string_view LayerOf(const Gesture& gesture)
{
    return gesture.hit ? std::string_view(NodeLayers().Name(gesture.hit->node->Layer())) : std::string_view();
}

// The distance to the nearest edge of the screen, in canvas units.
float FromEdge(Vec2 place)
{
    const Vec2 screen = CameraGestureMgr::Instance()->gameCamera->PixelSize();
    const float distance = std::min({place.x, place.y, screen.x - place.x, screen.y - place.y});
    return distance * Canvas::reference.y / screen.y;
}

void LogTouch(GuideLog_FingerType what)
{
    using Target = GuideLog_TargetType;
    if (S().operation == Operation::None) return FingerLog::GuideLogFinger(what, Target::UI);
    const MapObject* held = DragObjectMgr::DragObject();
    FingerLog::GuideLogFinger(what, held ? Target::MapObject : Target::Map, held ? held->Id() : 0);
}

}  // namespace

Operation FingerMgr::GetFingerMgrOperation() { return S().operation; }
void FingerMgr::SetFingerMgrOperation(Operation operation) { S().operation = operation; }
bool FingerMgr::Draging() { return S().draging; }

void FingerMgr::Created()
{
    Gestures::Event_FingerDown().Add(this, &FingerMgr::OnFingerDown);
    Gestures::Event_FingerUp().Add(this, &FingerMgr::OnFingerUp);
    Gestures::Event_Drag().Add(this, &FingerMgr::OnDrag);
    Gestures::Event_Pinch().Add(this, &FingerMgr::OnPinch);
    Gestures::Event_LongPress().Add(this, &FingerMgr::OnLongPress);
}

bool FingerMgr::ReturnIsTouchOnUGUI(bool isDragging) { return ReturnIsTouchOnUGUI(isDragging, Input::PointerPlace()); }

bool FingerMgr::ReturnIsTouchOnUGUI(bool isDragging, Vec2 place)
{
    for (const Graphic* hit : Pointers::Hits(place)) {
        if (!isDragging || NodeLayers().Name(hit->node->Layer()) != "UIInGame") return true;
    }
    return false;
}

MapObject* FingerMgr::ObjectOf(const Gesture& gesture)
{
    std::string_view layer = LayerOf(gesture);
    if (layer != "DragObject" && layer != "Cloud") return nullptr;
    const auto* tip = gesture.hit->node->GetAbove<ClickToCollectTip>();
    return tip ? tip->Object() : gesture.hit->node->GetAbove<MapObject>();
}

bool FingerMgr::JugeObjectStateInGrid(const MapObject& object)
{
    if (!MapRules::Here().CanUseObjects()) return false;
    if (object.BasicData().area.empty()) return true;
    return std::all_of(object.staticMapGridList.begin(), object.staticMapGridList.end(),
                       [](const MapGrid* cell) { return cell->Status() == MapGridState::UnlockAndCured; });
}

// ---- touches

void FingerMgr::OnFingerDown(const Gesture& gesture)
{
    State& s = S();
    s.hotSpot = {};
    const bool stopsMap = CameraGestureMgr::Instance()->StopGlide();
    // A second finger ends a drag, even if it touches a panel.
    bool putsDown = gesture.fingers > 1 && DragObjectMgr::StartResponse();
    // The right mouse button moves the map also where a sign stands on it, and the wheel zooms there.
    if (!putsDown && (disableGesture || ReturnIsTouchOnUGUI(Input::IsButtonHeld(2)))) {
        s.operation = Operation::None;
        if (!disableGesture) FingerLog::GuideLogFinger(GuideLog_FingerType::Tap, GuideLog_TargetType::UI);
        return;
    }
    s.operation = stopsMap ? Operation::OperationMap : Judge(gesture);
    Event_FingerDown().Raise(s.operation, gesture);
    if (s.operation != Operation::OperationMap) return;
    FingerLog::GuideLogFinger(GuideLog_FingerType::Tap, GuideLog_TargetType::Map);
}

Operation FingerMgr::Judge(const Gesture& gesture)
{
    State& s = S();
    // Two fingers or the right mouse button always control the map, even over an object.
    if (!gesture.hit || gesture.fingers > 1 || Input::IsButtonHeld(2)) return Operation::OperationMap;
    const Vec3 place = CameraGestureMgr::Instance()->gameCamera->ScreenToWorld(gesture.place);
    MapObject* object = ObjectOf(gesture);
    // An uncovered object can be dragged at once, so SceneObjectGestureMgr only ignores taps on it.
    if (!object && ClickObjectMgr::SpareUncovered(*gesture.hit, place.XY())) return Operation::OperationMap;
    std::string_view layer = LayerOf(gesture);
    if (layer == "UIInGame") {
        s.hotSpot = gesture.hit->node->Get<HotSpot>();
        // Anything else on this layer leaves the operation as it is, normally None since the last touch.
        return s.hotSpot ? Operation::OperationMap : s.operation;
    }
    if (layer == "CollectBall") {
        Event_CloseMoreFeatures().Raise();
        if (auto* ball = gesture.hit->node->GetAbove<CollectBall>()) ball->UnloadingMapObject();
        return Operation::OperationMap;
    }
    if (!object || !object->isCanBeSelected || !JugeObjectStateInGrid(*object)) return Operation::OperationMap;
    Event_CloseMoreFeatures().Raise();
    return Operation::OperationObject;
}

void FingerMgr::OnFingerUp(const Gesture& gesture)
{
    if (disableGesture) return;
    State& s = S();
    if (s.hotSpot && gesture.hit && gesture.hit->node == s.hotSpot->node) s.hotSpot->Tapped();
    Event_FingerUp().Raise(s.operation, gesture);
    if (!s.draging && gesture.fingers == 0) s.operation = Operation::None;  // fingers that stay can still drag the map
}

void FingerMgr::OnDrag(const Gesture& gesture)
{
    State& s = S();
    bool ended = gesture.phase == Gesture::Phase::Ended;
    s.hotSpot = {};
    if (s.operation != Operation::None) Event_CloseMoreFeatures().Raise();  // not if the finger slipped on a button
    if (InRaid() && s.operation != Operation::OperationMap && !DragObjectMgr::DragObject() &&
        !ReturnIsTouchOnUGUI(false)) {
        // In a raid only dragons can be dragged. With any other object below the finger, the map moves.
        const engine::Camera& camera = *CameraGestureMgr::Instance()->gameCamera;
        const MapObject* object = ObjectOf({.hit = engine::Pick(camera, gesture.place, camera.mask)});
        if (object && !object->IsMonster()) s.operation = Operation::OperationMap;
    }
    // A running drag always ends, also when gestures have been switched off meanwhile.
    if (disableGesture && !ended) return;
    bool started = gesture.phase == Gesture::Phase::Started;
    if (started) {
        s.draging = true;
        dragPlace = gesture.place - gesture.moved;
        furthestFromEdge = FromEdge(dragPlace);
    }
    if (ended) LogTouch(GuideLog_FingerType::DragEnd);
    // A finger on its way back from the edge scrolls nothing, or the map would run on while the player stops it.
    const bool returns = FromEdge(gesture.place) > FromEdge(dragPlace);
    dragPlace = gesture.place;
    restTime = 0;
    furthestFromEdge = std::max(furthestFromEdge, FromEdge(dragPlace));
    if (!ended && !returns) ScrollAtEdge();
    Event_Drag().Raise(s.operation, gesture);
    if (started) LogTouch(GuideLog_FingerType::DragStart);  // an object that cannot be dragged has been let go by now
    if (ended) s.draging = false;
}

// Scrolls the map when the finger has come nearer to the edge. An object that is only picked up there must not slide
// away with its land.
void FingerMgr::ScrollAtEdge()
{
    constexpr float nearer = 10;  // canvas units
    if (!DragObjectMgr::StartResponse()) return;
    if (FromEdge(dragPlace) > furthestFromEdge - nearer) return;
    CameraGestureMgr::Instance()->MoveCameraToIncludePosition();
}

// While a finger rests at the edge of the screen, the map keeps scrolling, and the dragged object stays below the
// finger.
void FingerMgr::Update()
{
    if (!S().draging || disableGesture || !DragObjectMgr::StartResponse()) return;
    restTime += Time::Delta();
    if (restTime >= scrollPause) {
        restTime = 0;
        ScrollAtEdge();
    }
    Event_Drag().Raise(S().operation, {.phase = Gesture::Phase::Updated, .fingers = 1, .place = dragPlace});
}

void FingerMgr::OnPinch(const Gesture& gesture)
{
    State& s = S();
    constexpr int32_t withoutZoom = 2;  // the chapter whose map fits the screen
    if (MapBuild::CurrentChapterIndex() == withoutZoom) {
        if (!DragObjectMgr::StartResponse()) s.operation = Operation::None;
        return;
    }
    s.hotSpot = {};
    Event_CloseMoreFeatures().Raise();
    const bool isWheel = gesture.fingers < 2;
    const bool isOnMap = !disableGesture && !ReturnIsTouchOnUGUI(isWheel);
    // The mouse wheel also zooms while an object is dragged. The drag has to go on then.
    if (!DragObjectMgr::StartResponse()) s.operation = isOnMap ? Operation::OperationMap : Operation::None;
    if (gesture.phase == Gesture::Phase::Started) LogTouch(GuideLog_FingerType::Zoom_Out);
    // The end always counts, or the map would stay too large after a pinch that ends over a panel.
    if (isOnMap || gesture.phase == Gesture::Phase::Ended) Event_Pinch().Raise(Operation::OperationMap, gesture);
}

void FingerMgr::OnLongPress(const Gesture& gesture)
{
    if (disableGesture) return;
    Event_LongPress().Raise(S().operation, gesture);
    LogTouch(GuideLog_FingerType::LongTap);
}
