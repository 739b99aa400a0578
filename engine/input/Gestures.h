#pragma once
#include <span>
#include <utility>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace engine {

class Camera;
class HitBox;

// What all fingers on the screen do together. Places are pixels from the lower left corner.
struct Gesture {
    enum class Phase { Started, Updated, Ended };

    Phase phase = Phase::Started;
    int fingers = 0;        // how many are down; in Event_FingerUp without the one that has just gone up
    Vec2 place;             // the middle between the fingers; when one goes down or up, its own place
    Vec2 moved;             // since the last update
    float pinched = 0;      // how much further apart two fingers are than at the last update, in pixels
    HitBox* hit = nullptr;  // the thing in the world under the place at this moment; null in the phase Updated
};

// Turns the movements of fingers into gestures. Touches on panels and buttons become gestures, too; the game has to
// ignore those that it does not want. Every touch, drag and pinch that has started also ends, even if the window loses
// the focus. A drag ends before Event_FingerUp.
class Gestures {
public:
    static inline GameEvent<const Gesture&> Event_FingerDown;
    static inline GameEvent<const Gesture&> Event_FingerUp;
    static inline GameEvent<const Gesture&> Event_Drag;   // starts when the fingers have moved further than Input::Slip
    static inline GameEvent<const Gesture&> Event_Pinch;  // two fingers; a turn of the wheel is a whole pinch at once
    static inline GameEvent<const Gesture&> Event_LongPress;

    // Sets the camera and the node layers that decide which thing a gesture hits.
    static void LookThrough(Camera* camera, uint32_t layers = 0xFFFFFFFF);

    static void Down(int finger, Vec2 place);
    static void Move(std::span<const std::pair<int, Vec2>> fingers);  // all fingers that moved at the same moment
    static void Up(int finger, Vec2 place);
    static void Wheel(Vec2 place, float notches);
    static void Cancel();
    static void CheckLongPress();  // once a frame
};

}  // namespace engine
