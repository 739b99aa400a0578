#include "engine/input/Input.h"

#include <bitset>

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/desktop/Device.h"
#include "engine/input/Gestures.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointer.h"

namespace engine {
namespace {

using Keys = std::bitset<size_t(Key::Count)>;

struct State {
    Keys held, wentDown, wentUp;
    std::bitset<4> buttons;
    Vec2 place;
    std::vector<std::pair<int, Vec2>> fingers;  // on the screen, in the order in which they came
    bool putsBackSoon = false;
};
PerGame<State> S;

bool PutBack()
{
    bool isUsed = false;
    Guard("Putting a thing back", [&] { Input::Event_PutBack().Raise(isUsed); });
    return isUsed;
}

void HandleFinger(const InputEvent& event)
{
    State& s = S();
    auto finger = std::ranges::find(s.fingers, event.finger, &std::pair<int, Vec2>::first);
    const bool down = event.kind == InputEvent::Kind::PointerDown, wasDown = finger != s.fingers.end();
    // Fingers that were down when the window lost the focus do nothing until they touch the screen again.
    if (down == wasDown || (down && s.buttons.any())) return;
    if (event.kind == InputEvent::Kind::PointerUp) Input::UpdateGestures();  // the last movement comes first
    if (down) finger = s.fingers.insert(finger, {event.finger, event.place});
    finger->second = s.place = event.place;
    if (event.kind == InputEvent::Kind::PointerMove) return Pointers::Move(event.finger, event.place);
    // While a panel handles a touch, PointerPlace() is that of the touching finger. Before Gestures hear of the touch,
    // UpdateGestures reports the last movements and sets PointerPlace() back to that of the first finger.
    if (down) {
        const bool counts = Pointers::Down(event.finger, event.place);
        Input::UpdateGestures();
        if (counts) Gestures::Down(event.finger, event.place);
    } else {
        Pointers::Up(event.finger, event.place);
        Input::UpdateGestures();
        Gestures::Up(event.finger, event.place);
        s.fingers.erase(finger);
    }
}

void HandleMouse(const InputEvent& event)
{
    State& s = S();
    if (!s.fingers.empty()) return;
    s.place = event.place;
    if (event.kind == InputEvent::Kind::PointerMove) {
        Pointers::Move(1, event.place);
        return Gestures::Move({{{1, event.place}, {2, event.place}}});  // ignores a button that is not pressed
    }
    if (event.button < 1 || event.button > 2) return;
    bool down = event.kind == InputEvent::Kind::PointerDown, left = event.button == 1;
    if (down && !left && PutBack()) return;
    s.buttons[size_t(event.button)] = down;
    if (down) {
        if (!left || Pointers::Down(event.button, event.place)) Gestures::Down(event.button, event.place);
    } else {
        if (left) Pointers::Up(event.button, event.place);
        Gestures::Up(event.button, event.place);
    }
}

void HandleKey(const InputEvent& event)
{
    State& s = S();
    size_t key = size_t(event.key);
    bool down = event.kind == InputEvent::Kind::KeyDown;
    if ((!down || event.repeated) && !s.held[key]) return;  // it was used up when it went down, as by a text field
    if (down && !event.repeated && event.key == Key::Escape && PutBack()) return;
    if (down && !event.repeated) s.wentDown[key] = true;
    if (!down) s.wentUp[key] = true;
    s.held[key] = down;
    Input::Event_Key().Raise(event);
}

// Called when the window has lost the focus: nothing counts as pressed any more.
void Cancel()
{
    State& s = S();
    PutBack();  // before the drag ends below as if the player had chosen this place
    Pointers::Cancel();
    Gestures::Cancel();
    s.buttons.reset();
    s.fingers.clear();
    s.wentUp |= s.held;
    s.held.reset();
}

}  // namespace

void Input::Handle(const InputEvent& event)
{
    switch (event.kind) {
        case InputEvent::Kind::PointerDown:
        case InputEvent::Kind::PointerMove:
        case InputEvent::Kind::PointerUp:
            return event.finger ? HandleFinger(event) : HandleMouse(event);
        case InputEvent::Kind::Wheel:
            S().place = event.place;
            Pointers::Wheel(event.place, event.wheel);
            return Gestures::Wheel(event.place, event.wheel.y);
        case InputEvent::Kind::KeyDown:
        case InputEvent::Kind::KeyUp:
            Guard("A key", [&] {
                if (!InputField::Handle(event)) HandleKey(event);
            });
            return;
        case InputEvent::Kind::Text:
        case InputEvent::Kind::Composition:
            Guard("Typing", [&] { InputField::Handle(event); });
            return;
        case InputEvent::Kind::FocusLost:
            return Cancel();
        default:
            return;  // GameLoop and Window handle all others
    }
}

// Gestures get the places of all fingers at once. One by one, two fingers that spread would also drag the map to and
// fro.
void Input::UpdateGestures()
{
    State& s = S();
    if (s.fingers.empty()) return;
    s.place = s.fingers[0].second;
    Gestures::Move(s.fingers);
}

void Input::EndFrame()
{
    S().wentDown.reset();
    S().wentUp.reset();
    if (std::exchange(S().putsBackSoon, false)) PutBack();
}

bool Input::IsHeld(Key key) { return S().held[size_t(key)]; }
bool Input::WentDown(Key key) { return S().wentDown[size_t(key)]; }
bool Input::WentUp(Key key) { return S().wentUp[size_t(key)]; }
bool Input::IsButtonHeld(int button) { return S().buttons[size_t(button)] || (button == 1 && !S().fingers.empty()); }
float Input::Slip(float shortestDrag)
{
    constexpr float least = 10, most = 16;  // canvas units; in a small window pixels, because hands tremble there, too
    const Vec2 screen = Device::ScreenSize();
    const float unit = std::max(std::min(screen.x / Canvas::reference.x, screen.y / Canvas::reference.y), 1.0f);
    return S().fingers.empty() ? Clamp(shortestDrag, least * unit, most * unit) : most * unit;
}

Vec2 Input::PointerPlace() { return S().place; }
void Input::PutBackSoon() { S().putsBackSoon = true; }

}  // namespace engine
