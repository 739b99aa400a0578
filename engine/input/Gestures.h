#pragma once
#include <span>
#include <utility>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace engine {

class Camera;
class HitBox;

// What fingers do on the screen as a whole. Places are pixels from the lower left corner.
struct Gesture {
    enum class Phase { Started, Updated, Ended };

    Phase phase = Phase::Started;
    int fingers = 0;        // that are down, the one that just went up not counted
    Vec2 place;             // the middle between them
    Vec2 moved;             // since the last update
    float pinched = 0;      // how much further apart two fingers are since then, in pixels
    HitBox* hit = nullptr;  // the thing in the world under the place at this moment
};

// Turns fingers into gestures. User interface hears of every finger first; who ignores what then is for the game to
// say. A gesture that started always ends, also when the window loses the fingers, and a drag ends before its finger is
// up.
class Gestures {
public:
    static Event<const Gesture&>& Event_FingerDown();
    static Event<const Gesture&>& Event_FingerUp();
    static Event<const Gesture&>& Event_Drag();   // starts ten canvas units from where the finger went down
    static Event<const Gesture&>& Event_Pinch();  // two fingers, or a whole one for each notch of the wheel
    static Event<const Gesture&>& Event_LongPress();

    // Through which camera, and on which node layers, gestures look for the thing that they hit.
    static void LookThrough(Camera* camera, uint32_t layers = 0xFFFFFFFF);

    static void Down(int finger, Vec2 place);
    static void Move(std::span<const std::pair<int, Vec2>> fingers);  // those that moved at the same moment
    static void Up(int finger, Vec2 place);
    static void Wheel(Vec2 place, float notches);
    static void Cancel();
    static void Step();  // once a frame
};

}  // namespace engine
