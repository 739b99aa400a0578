#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/input/Gestures.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Camera.h"

enum class FingerMgrOperation;

// Owns the camera that shows the map. Fingers pan and zoom it, a flick lets it glide, and features bring things into
// view. The view stays within the map's range; a pinch may go a little beyond the limits and springs back.
class CameraGestureMgr : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

    static CameraGestureMgr* Instance();

    // While one answers no, fingers neither move the camera nor scroll it at the edges.
    static engine::Event<bool()>& Event_CheckTutorailOver();
    static engine::Event<engine::Vec3>& Event_CameraMoved();  // by how much
    static engine::Event<float>& Event_CameraScaled();        // by how much its size grew

    static constexpr float ENTER_GAME_ORTHOGRAPHIC_SIZE = 6.5f;  // outside the island

    // What the map allows: the closest view, the rectangle that the view must not leave, and sights of which it always
    // keeps one, for a rectangle around an island has corners with nothing but sea.
    void Init(float minSize, const engine::Rect& range, std::vector<engine::Vec2> sights = {});
    engine::Vec3 CorrectPosition(engine::Vec3 position) const;
    float CorrectScale(float size) const;

    float OrthographicSize() const { return gameCamera->size; }
    void SetOrthographicSize(float size);
    engine::Vec3 CameraPosition() const { return gameCamera->node->Position(); }
    void SetCameraPosition(engine::Vec3 position);
    float CameraOrthoHalfHeight() const { return gameCamera->size; }
    float CameraOrthoHalfWidth() const;
    float PixelToOrthographicSizeRatio() const;
    float CanvasUnit() const;  // the scale for what stands on the map and is drawn in the units of panels
    // The scale for signs over the map. From near they are as large as on a panel; when the map is farther away than at
    // the start they shrink with it, down to what can still be read.
    float SignScale() const;
    // Where words over a thing on the map can be read: behind neither the counters above nor the buttons at the sides.
    static engine::Vec3 BelowCounters(engine::Vec3 words, float width = 0);
    const engine::Rect& ViewRange() const { return viewRange; }
    engine::Vec3 ReturnLeftUpPos() const { return {viewRange.x, viewRange.y + viewRange.height}; }
    engine::Vec3 ReturnRightDownPos() const { return {viewRange.x + viewRange.width, viewRange.y}; }

    void MoveCameraInstant(engine::Vec3 position) { SetCameraPosition(CorrectPosition(position)); }
    // Short ways are quicker than asked. Without a time the camera is there at once, and `onEnd` is not called.
    void MoveCamera(engine::Vec3 target, float time, std::function<void()> onEnd = {},
                    engine::Ease ease = engine::Ease::OutQuad);
    void ScaleCameraInstant(float size) { SetOrthographicSize(CorrectScale(size)); }
    bool IsCameraMoving() const { return isCameraMoving; }
    // Does nothing while another one is under way.
    void ScaleCamera(float size, float duration, std::function<void()> onEnd = {});
    void ReplyPerspective(float duration);
    void ShakeCamera(float duration, engine::Vec2 strength, int vibrato, float randomness);

    // Called while an object is dragged: scrolls half way to the pointer when that is near the edge of the view, and at
    // first less, lest the place run away that somebody aims at there.
    void MoveCameraToIncludePosition();
    void MoveCameraToIncludePosition(engine::Vec3 position);
    void MoveCameraToIncludePosition(const engine::Node& object, float time);
    // Whether the pointer is over one of the zones along the screen's edges, and where that zone lies.
    static bool CheckCanMoveCamer(engine::Vec3& zone);

    bool DisableGestureFunction(FingerMgrOperation operation) const;
    void OnDrag(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnPinch(FingerMgrOperation operation, const engine::Gesture& gesture);

    engine::Camera* gameCamera = nullptr;
    engine::Camera* uiCamera = nullptr;
    float maxOrthographicSize = 6, minOrthographicSize = 2;            // where a pinch springs back to
    float maxOrthographicSizeLimit = 5, minOrthographicSizeLimit = 1;  // beyond which it cannot go
    float pinchSpeed = 0.5f;
    float correctOrthographicSizeTime = 0.25f, correctPosTime = 0.3f;
    float moveLerpStrenth = 5;

private:
    void Glide();
    void StopGlide();
    void ReturnFromOutside();
    engine::Vec2 NearSights(engine::Vec2 position) const;

    engine::Rect viewRange;
    engine::Vec2 screen;  // in pixels, in the last frame
    std::vector<engine::Vec2> viewSights;
    engine::Vec2 dragEndDeltaMove;  // pixels a frame
    double dragMovedTime = 0;
    double awayFromEdgeTime = 0;  // when what is carried was last there
    engine::Tween sizeReturn;
    bool shouldMoveAfterDragEnd = false;
    bool isCameraMoving = false, isCameraScaling = false;
};
