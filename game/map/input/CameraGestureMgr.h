#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "engine/input/Gestures.h"
#include "engine/motion/Tween.h"
#include "game/map/MapCamera.h"

enum class FingerMgrOperation;

// Moves the camera that shows the map. Fingers pan and zoom it, a flick lets it glide, and features use it to bring
// things into view. The view stays within the map's range. A pinch may exceed the limits a little; then the view
// springs back.
class CameraGestureMgr : public MapCamera {
public:
    void Created() override;
    void LateUpdate() override;

    static CameraGestureMgr* Instance();
    // Whether the camera may move to something new: the player sees the map and drags nothing, and the camera rests.
    static bool IsFree();

    // While a handler returns false, fingers cannot move the camera, and it does not scroll at the screen's edges.
    static inline engine::GameEvent<bool()> Event_CheckTutorailOver;
    static inline engine::GameEvent<engine::Vec3> Event_CameraMoved;  // passes the distance
    static inline engine::GameEvent<float> Event_CameraScaled;        // passes the change of the camera's size

    // Sets the limits for a map: the camera's smallest size (the closest view) and the rectangle that the view must not
    // leave.
    void Init(float minSize, const engine::Rect& range);
    engine::Vec3 CorrectPosition(engine::Vec3 position) const;
    float CorrectScale(float size) const;

    float OrthographicSize() const { return gameCamera->size; }
    void SetOrthographicSize(float size);
    void SetCameraPosition(engine::Vec3 position);
    float CameraOrthoHalfHeight() const { return gameCamera->size; }
    float CameraOrthoHalfWidth() const;
    float PixelToOrthographicSizeRatio() const;

    void MoveCameraInstant(engine::Vec3 position) { SetCameraPosition(CorrectPosition(position)); }
    // Short distances take less than `time`, but at least 0.3 seconds. If `time` is 0, the camera is there at once, and
    // `onEnd` is not called.
    engine::Tween MoveCamera(engine::Vec3 target, float time, std::function<void()> onEnd = {},
                             engine::Ease ease = engine::Ease::OutQuad);
    void BringIntoView(engine::Vec3 place, float time);  // moves only if the place is near the edge or out of view
    void ScaleCameraInstant(float size) { SetOrthographicSize(CorrectScale(size)); }
    bool IsCameraMoving() const { return isCameraMoving; }
    // Does nothing while another ScaleCamera is under way.
    void ScaleCamera(float size, float duration, std::function<void()> onEnd = {});
    void ReplyPerspective(float duration);  // zooms back to ENTER_GAME_ORTHOGRAPHIC_SIZE
    void ShakeCamera(float duration, engine::Vec2 strength, int vibrato, float randomness);

    // Called while an object is dragged. If the pointer is near the edge of the view, the map scrolls half way towards
    // it.
    void MoveCameraToIncludePosition();
    // Bring a position near the edge, or a whole object, into view.
    void MoveCameraToIncludePosition(engine::Vec3 position);
    void MoveCameraToIncludePosition(const engine::Node& object, float time);
    // Whether the pointer is over one of the zones along the screen's edges, and where that zone lies.
    static bool CheckCanMoveCamer(engine::Vec3& zone);

    bool DisableGestureFunction(FingerMgrOperation operation) const;
    void OnDrag(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnPinch(FingerMgrOperation operation, const engine::Gesture& gesture);
    bool StopGlide();  // returns whether the map glided too fast for the player to aim at anything on it

    bool FIELD(isPlayingCameraScaleIn) = false;  // if set, fingers cannot move the camera
    engine::Camera* FIELD(uiCamera);
    float FIELD(maxOrthographicSize) = 6, FIELD(minOrthographicSize) = 2;  // limits to which a pinch springs back
    // Limits that a pinch cannot exceed.
    float FIELD(maxOrthographicSizeLimit) = 5, FIELD(minOrthographicSizeLimit) = 1;
    float FIELD(pinchSpeed) = 0.5f;
    float FIELD(correctOrthographicSizeTime) = 0.25f, FIELD(correctPosTime) = 0.3f;
    float FIELD(moveLerpStrenth) = 5;

private:
    void Glide();
    void FollowKeys();
    void ReturnFromOutside();

    engine::Vec2 screen;      // in pixels, in the last frame
    engine::Vec2 draggedNow;  // pixels that the map was dragged in this frame; a mouse moves several times in a frame
    engine::Vec2 dragSpeed;   // speed of the last drag, in pixels a frame
    double dragMovedTime = 0;
    double pinchedTime = -1;  // when two fingers last ended a pinch
    float glided = 0;         // how far the gliding map moved in the last frame; nothing at the end of its range
    engine::Tween sizeReturn;
    engine::Tween journey;  // the movement that MoveCamera began last
    bool isGliding = false;
    bool isCameraMoving = false, isCameraScaling = false;
};
