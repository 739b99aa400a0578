#include "game/map/input/CameraGestureMgr.h"

#include "engine/core/Numbers.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Fields.h"
#include "engine/scene/HitBox.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/GlobalVariable.h"
#include "game/map/input/FingerMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/ui/UIMgr.h"

using engine::Clamp, engine::Gesture, engine::Gestures, engine::HitBox, engine::Input, engine::Key, engine::NodeLayers,
    engine::Property, engine::RoundToInt;

COMPONENT(CameraGestureMgr)

namespace {

constexpr float MAX_SIZE_EXCEED = 1, MIN_SIZE_EXCEED = 0.5f;
constexpr float depth = -10;
constexpr float nearEdge = 0.5f;
constexpr double restTime = 0.1;  // seconds; a finger that rested longer before it was lifted does not flick the map
constexpr double liftTime = 0.2;  // seconds in which the last finger is lifted after a pinch; it still moves a little

bool TutorialHoldsTheCamera() { return !CameraGestureMgr::Event_CheckTutorailOver().Raise().value_or(true); }

// The share of the remaining distance that a spring covers in this time, independent of the frame rate.
float SpringLerp(float strength, float seconds)
{
    int steps = RoundToInt(std::min(seconds, 1.f) * 1000);
    return 1 - std::pow(1 - strength * 0.001f, float(steps));
}

// The allowed place of the view along one axis. `half` is half the size of the view. A view larger than the range stays
// in the middle of the range.
float Within(float place, float half, float min, float max)
{
    return min + half > max - half ? (min + max) / 2 : Clamp(place, min + half, max - half);
}

}  // namespace

CameraGestureMgr* CameraGestureMgr::Instance() { return static_cast<CameraGestureMgr*>(MapCamera::Instance()); }

bool CameraGestureMgr::IsFree()
{
    const bool showsRewards = CommonObjectMgr::GetObjectCtrl()->node->IsActive();
    return UIMgr::IsMapInSight() && !showsRewards && !FingerMgr::Draging() && !Instance()->IsCameraMoving();
}

void CameraGestureMgr::Created()
{
    MapCamera::Created();
    if (!gameCamera) gameCamera = Scene::Find<Camera>();
    gameCamera->node->SetPosition({0, 0, depth});
    if (!OnIsland()) gameCamera->size = ENTER_GAME_ORTHOGRAPHIC_SIZE;
    Gestures::LookThrough(gameCamera, gameCamera->mask);
    FingerMgr::Event_Drag().Add(this, &CameraGestureMgr::OnDrag);
    FingerMgr::Event_Pinch().Add(this, &CameraGestureMgr::OnPinch);
}

// ---- limits

void CameraGestureMgr::Init(float minSize, const Rect& range)
{
    journey.Kill();  // it leads to a place on the last map
    maxOrthographicSize = range.height / 2;
    minOrthographicSize = std::min(minSize, maxOrthographicSize);
    maxOrthographicSizeLimit = maxOrthographicSize + MAX_SIZE_EXCEED;
    minOrthographicSizeLimit = minSize - MIN_SIZE_EXCEED;
    viewRange = range;
}

Vec3 CameraGestureMgr::CorrectPosition(Vec3 position) const
{
    Vec2 min = viewRange.Min(), max = viewRange.Max();
    return {Within(position.x, CameraOrthoHalfWidth(), min.x, max.x),
            Within(position.y, CameraOrthoHalfHeight(), min.y, max.y), depth};
}

float CameraGestureMgr::CorrectScale(float size) const
{
    return Clamp(size, minOrthographicSizeLimit, maxOrthographicSizeLimit);
}

void CameraGestureMgr::SetOrthographicSize(float size)
{
    float before = std::exchange(gameCamera->size, size);
    Event_CameraScaled().Raise(size - before);
}

void CameraGestureMgr::SetCameraPosition(Vec3 position)
{
    Vec3 before = CameraPosition();
    gameCamera->node->SetPosition(position);
    Event_CameraMoved().Raise(position - before);
}

float CameraGestureMgr::CameraOrthoHalfWidth() const
{
    Vec2 pixels = gameCamera->PixelSize();
    return gameCamera->size * pixels.x / pixels.y;
}

float CameraGestureMgr::PixelToOrthographicSizeRatio() const
{
    return 2 * gameCamera->size / gameCamera->PixelSize().y;
}

// ---- fingers

bool CameraGestureMgr::DisableGestureFunction(FingerMgrOperation operation) const
{
    if (isPlayingCameraScaleIn || operation != FingerMgrOperation::OperationMap || isCameraMoving) return true;
    if (maxOrthographicSize < minOrthographicSize || maxOrthographicSizeLimit < minOrthographicSizeLimit) {
        Debug::LogWarning("Orthographic值设置错误");
        return true;
    }
    return TutorialHoldsTheCamera();
}

void CameraGestureMgr::OnDrag(FingerMgrOperation operation, const Gesture& gesture)
{
    if (DisableGestureFunction(operation)) return;
    if (gesture.phase != Gesture::Phase::Ended) {
        draggedNow += gesture.moved;
        MoveCameraInstant(CameraPosition() - Vec3(gesture.moved * PixelToOrthographicSizeRatio()));
        return;
    }
    draggedNow = {};  // the map glides at the speed of the last whole frame
    const double now = Time::RealTime();
    isGliding = dragSpeed.Length() > 1 && now - dragMovedTime < restTime && now - pinchedTime > liftTime;
    ReturnFromOutside();
}

// Fingers cannot move the camera out of its range, but features may have done so.
void CameraGestureMgr::ReturnFromOutside()
{
    Vec3 place = CameraPosition();
    Vec2 min = viewRange.Min(), max = viewRange.Max();
    auto slide = [&](const Property<Node, float>& axis, float edge) {
        isGliding = false;
        Tweens::To(gameCamera->node, axis, edge, correctPosTime);
    };
    if (place.y < min.y) slide(Position.y, min.y);
    if (place.y > max.y) slide(Position.y, max.y);
    if (place.x < min.x) slide(Position.x, min.x);
    if (place.x > max.x) slide(Position.x, max.x);
}

void CameraGestureMgr::OnPinch(FingerMgrOperation operation, const Gesture& gesture)
{
    if (DisableGestureFunction(operation)) return;
    sizeReturn.Kill();
    if (gesture.phase != Gesture::Phase::Ended) {
        const float speed = pinchSpeed * (Input::IsHeld(Key::Shift) ? 10 : 1);
        float size = OrthographicSize() - gesture.pinched * PixelToOrthographicSizeRatio() * speed;
        Vec3 moved;
        if (gesture.fingers < 2) {  // the mouse wheel: what is below the pointer stays there
            size = Clamp(size, minOrthographicSize, maxOrthographicSize);
            const Vec2 way = gesture.place - gameCamera->PixelSize() / 2;
            moved = Vec3(way * (OrthographicSize() - size) * 2 / gameCamera->PixelSize().y);
        }
        ScaleCameraInstant(size);
        MoveCameraInstant(CameraPosition() + moved);  // a wider view may reach out of the map's range
        dragSpeed = draggedNow = {};                  // fingers that pinch do not flick the map
        return;
    }
    if (gesture.fingers > 1) pinchedTime = Time::RealTime();
    float size = Clamp(OrthographicSize(), minOrthographicSize, maxOrthographicSize);
    if (size == OrthographicSize()) return;
    sizeReturn = Tweens::Value(
        this, [this] { return OrthographicSize(); }, [this](float now) { SetOrthographicSize(now); }, size,
        correctOrthographicSizeTime);
}

void CameraGestureMgr::LateUpdate()
{
    if (draggedNow != Vec2()) {
        dragSpeed = std::exchange(draggedNow, {});
        dragMovedTime = Time::RealTime();
    }
    if (InRaid()) isGliding = false;
    if (isGliding) Glide();
    FollowKeys();
    const Vec2 screenBefore = std::exchange(screen, gameCamera->PixelSize());
    if (screen != screenBefore && !isCameraMoving) MoveCameraInstant(CameraPosition());
    if (GameConfig::Get().DebugEnabled && Input::IsHeld(Key::Control) && Input::WentDown(Key::K)) {
        UIMgr::ShowUI("CameraGestureConfig");
    }
}

void CameraGestureMgr::Glide()
{
    const Vec3 before = CameraPosition();
    dragSpeed = Lerp(dragSpeed, Vec2(), SpringLerp(moveLerpStrenth, Time::Delta()));
    MoveCameraInstant(before - Vec3(dragSpeed * PixelToOrthographicSizeRatio()));
    glided = (CameraPosition() - before).Length();
    if (dragSpeed.Length() >= 1) return;
    isGliding = false;
    dragSpeed = {};
}

// The arrow keys move the map where a finger in the middle of the screen could.
void CameraGestureMgr::FollowKeys()
{
    constexpr float viewsEachSecond = 0.6f;
    const Vec2 way(float(Input::IsHeld(Key::Right)) - float(Input::IsHeld(Key::Left)),
                   float(Input::IsHeld(Key::Up)) - float(Input::IsHeld(Key::Down)));
    if (way == Vec2() || InputField::Focused() || DisableGestureFunction(FingerMgrOperation::OperationMap)) return;
    if (FingerMgr::ReturnIsTouchOnUGUI(true, gameCamera->PixelSize() / 2)) return;
    MoveCameraInstant(CameraPosition() + Vec3(way * (2 * OrthographicSize() * viewsEachSecond * Time::Delta())));
}

bool CameraGestureMgr::StopGlide()
{
    constexpr float aimable = 3;  // canvas units a frame
    dragSpeed = {};
    return std::exchange(isGliding, false) && glided > aimable * CanvasUnit();
}

// ---- scripted moves

Tween CameraGestureMgr::MoveCamera(Vec3 target, float time, std::function<void()> onEnd, Ease ease)
{
    target = CorrectPosition(target);
    if (time <= 0) {
        MoveCameraInstant(target);
        return {};
    }
    float distance = (target - CameraPosition()).Length();
    if (distance < OrthographicSize()) time = std::max(0.3f, time * distance / OrthographicSize());
    isCameraMoving = true;
    journey = Tweens::Value(
                  this, [this] { return CameraPosition(); }, [this](Vec3 now) { SetCameraPosition(now); }, target, time)
                  .Ease(ease)
                  .OnEnded(this, [this] { isCameraMoving = false; })
                  .OnComplete(std::move(onEnd));
    return journey;
}

void CameraGestureMgr::BringIntoView(Vec3 place, float time)
{
    constexpr float inner = 0.8f;  // beyond this part of the view, buttons and bars may cover the place
    const Vec2 way = (place - CameraPosition()).XY();
    const bool isInView =
        std::abs(way.x) < CameraOrthoHalfWidth() * inner && std::abs(way.y) < CameraOrthoHalfHeight() * inner;
    if (!isInView) MoveCamera(place, time);
}

void CameraGestureMgr::ScaleCamera(float size, float duration, std::function<void()> onEnd)
{
    if (isCameraScaling) return;
    isCameraScaling = true;
    Tweens::Value(
        this, [this] { return OrthographicSize(); }, [this](float now) { SetOrthographicSize(now); },
        CorrectScale(size), duration)
        .OnEnded(this, [this] { isCameraScaling = false; })
        .OnComplete(std::move(onEnd));
}

void CameraGestureMgr::ReplyPerspective(float duration)
{
    Tweens::Value(
        this, [this] { return OrthographicSize(); }, [this](float now) { SetOrthographicSize(now); },
        ENTER_GAME_ORTHOGRAPHIC_SIZE, duration);
}

void CameraGestureMgr::ShakeCamera(float duration, Vec2 strength, int vibrato, float randomness)
{
    Tweens::Shake(gameCamera->node, duration,
                  {.strength = Vec3(strength), .vibrato = vibrato, .randomness = randomness});
}

// ---- bringing things into view

bool CameraGestureMgr::CheckCanMoveCamer(Vec3& zone)
{
    CameraGestureMgr* self = Instance();
    Vec3 pointer = self->uiCamera->ScreenToWorld(Input::PointerPlace());
    std::vector<HitBox*> zones = Overlap(pointer.XY(), NodeLayers().Number("BoundaryLimit"));
    zone = zones.empty() ? Vec3() : zones[0]->node->WorldPosition();
    return !zones.empty();
}

void CameraGestureMgr::MoveCameraToIncludePosition()
{
    if (TutorialHoldsTheCamera()) return;
    Vec3 way = gameCamera->ScreenToWorld(Input::PointerPlace()) - CameraPosition();
    Vec3 zone;
    if (CheckCanMoveCamer(zone)) {
        way = gameCamera->ScreenToWorld(uiCamera->WorldToScreen(zone)) - CameraPosition();
    } else if (CameraOrthoHalfWidth() - std::abs(way.x) > nearEdge &&
               CameraOrthoHalfHeight() - std::abs(way.y) > nearEdge) {
        return;
    }
    if (!isCameraMoving) MoveCamera(CameraPosition() + Vec3(way.XY() / 2), 0.2f, {}, Ease::Linear);
}

void CameraGestureMgr::MoveCameraToIncludePosition(Vec3 position)
{
    Vec2 way = (position - CameraPosition()).XY();
    bool nearby =
        CameraOrthoHalfWidth() - std::abs(way.x) <= nearEdge || CameraOrthoHalfHeight() - std::abs(way.y) <= nearEdge;
    if (nearby && !isCameraMoving) MoveCamera(CameraPosition() + Vec3(way / 2), 0.2f, {}, Ease::Linear);
}

void CameraGestureMgr::MoveCameraToIncludePosition(const Node& object, float time)
{
    Rect bounds = WorldBounds(object);
    if (bounds.width <= 0 || bounds.height <= 0) return;
    Vec2 way = bounds.Middle() - CameraPosition().XY();
    auto excess = [](float distance, float halfView, float halfObject) {
        return std::copysign(std::max(0.f, std::abs(distance) - (halfView - halfObject)), distance);
    };
    Vec2 move{excess(way.x, CameraOrthoHalfWidth(), bounds.width / 2),
              excess(way.y, CameraOrthoHalfHeight(), bounds.height / 2)};
    MoveCamera(CameraPosition() + Vec3(move), time);
}
