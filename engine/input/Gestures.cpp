#include "engine/input/Gestures.h"

#include <map>

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Camera.h"
#include "engine/scene/HitBox.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

constexpr double longPressTime = 1 - 1e-6;  // seconds, with a margin for rounding errors
constexpr float notchPinch = 40;            // one notch of the wheel counts as a pinch by this many canvas units

struct State {
    Ref<Camera> camera;
    uint32_t layers = 0xFFFFFFFF;

    std::map<int, Vec2> fingers;
    // The middle between all fingers: pressedAt when a finger last went down or up, middle at the last update.
    Vec2 pressedAt, middle;
    float apart = 0, apartAtStart = 0;
    double pressedTime = 0;
    // still: one finger is down and has not moved, so this may become a long press.
    bool dragging = false, pinching = false, still = false;
};
PerGame<State> S;

// On an island seen from far away, short drags count.
float Slip()
{
    constexpr float shortestDrag = 0.3f;  // world units
    const Camera* camera = S().camera.Get();
    return camera ? Input::Slip(shortestDrag * camera->View().scale) : Input::Slip();
}

Vec2 Middle()
{
    Vec2 sum;
    for (auto& [finger, place] : S().fingers) sum += place;
    return S().fingers.empty() ? S().middle : sum / float(S().fingers.size());
}

float Apart()
{
    auto& fingers = S().fingers;
    return fingers.size() < 2 ? 0 : (fingers.begin()->second - std::next(fingers.begin())->second).Length();
}

void Raise(const Event<const Gesture&>& event, Gesture::Phase phase, Vec2 place, Vec2 moved = {}, float pinched = 0)
{
    Gesture gesture{phase, int(S().fingers.size()), place, moved, pinched};
    Camera* camera = S().camera.Get();
    // While fingers move, looking for the thing below them would take nearly half of each frame.
    if (camera && phase != Gesture::Phase::Updated) gesture.hit = Pick(*camera, place, S().layers);
    Guard("A gesture", [&] { event.Raise(gesture); });
}

// Called when a finger has come or gone: from here on, movements are measured from the new middle of the fingers.
void MeasureFromHere()
{
    State& s = S();
    s.middle = s.pressedAt = Middle();
    s.apart = s.apartAtStart = Apart();
}

void EndPinch()
{
    if (std::exchange(S().pinching, false)) Raise(Gestures::Event_Pinch(), Gesture::Phase::Ended, Middle());
}

void EndDrag()
{
    if (std::exchange(S().dragging, false)) Raise(Gestures::Event_Drag(), Gesture::Phase::Ended, Middle());
}

}  // namespace

void Gestures::LookThrough(Camera* camera, uint32_t layers)
{
    S().camera = camera;
    S().layers = layers;
}

void Gestures::Down(int finger, Vec2 place)
{
    State& s = S();
    s.fingers[finger] = place;
    s.still = s.fingers.size() == 1;
    s.pressedTime = Time::RealTime();
    MeasureFromHere();
    Raise(Event_FingerDown(), Gesture::Phase::Started, place);
}

void Gestures::Move(std::span<const std::pair<int, Vec2>> moved)
{
    State& s = S();
    bool any = false;
    for (auto [finger, place] : moved) {
        auto at = s.fingers.find(finger);
        if (at != s.fingers.end()) any |= std::exchange(at->second, place) != place;
    }
    if (!any) return;

    Vec2 middle = Middle();
    if (s.dragging) {
        Vec2 moved = middle - std::exchange(s.middle, middle);
        Raise(Event_Drag(), Gesture::Phase::Updated, middle, moved);
    } else if ((middle - s.pressedAt).Length() > Slip()) {
        s.dragging = true;
        s.still = false;
        Vec2 moved = middle - std::exchange(s.middle, middle);
        Raise(Event_Drag(), Gesture::Phase::Started, middle, moved);
    }
    if (s.fingers.size() < 2) return;
    float apart = Apart();
    if (s.pinching) {
        float pinched = apart - std::exchange(s.apart, apart);
        Raise(Event_Pinch(), Gesture::Phase::Updated, middle, {}, pinched);
    } else if (std::abs(apart - s.apartAtStart) > Slip()) {
        s.pinching = true;
        float pinched = apart - std::exchange(s.apart, apart);
        Raise(Event_Pinch(), Gesture::Phase::Started, middle, {}, pinched);
    }
}

void Gestures::Up(int finger, Vec2 place)
{
    State& s = S();
    if (!s.fingers.contains(finger)) return;
    Move({{{finger, place}}});
    if (s.fingers.size() <= 2) EndPinch();
    if (s.fingers.size() == 1) EndDrag();
    s.fingers.erase(finger);
    s.still = false;
    MeasureFromHere();
    Raise(Event_FingerUp(), Gesture::Phase::Ended, place);
}

void Gestures::Wheel(Vec2 place, float notches)
{
    Raise(Event_Pinch(), Gesture::Phase::Started, place);
    const float pixels = Device::ScreenSize().y / Canvas::reference.y;  // for each canvas unit
    Raise(Event_Pinch(), Gesture::Phase::Updated, place, {}, notches * notchPinch * pixels);
    Raise(Event_Pinch(), Gesture::Phase::Ended, place);
}

void Gestures::Cancel()
{
    while (!S().fingers.empty()) {
        auto [finger, place] = *S().fingers.begin();
        Up(finger, place);
    }
}

void Gestures::CheckLongPress()
{
    State& s = S();
    if (!s.still || Time::RealTime() - s.pressedTime < longPressTime) return;
    s.still = false;
    Raise(Event_LongPress(), Gesture::Phase::Started, Middle());
}

}  // namespace engine
