#pragma once
#include "engine/core/Event.h"
#include "engine/input/InputEvent.h"

namespace engine {

// Where everything that the player does arrives, be it from the window, a script or a test. It acts at once: on a text
// field that has the keys, on the user interface, then on gestures. The left mouse button is the first finger, the
// right one a second, which presses nothing on panels.
class Input {
public:
    static void Handle(const InputEvent& event);
    static void EndFrame();  // keys that went down or up have done so

    static bool IsHeld(Key key);
    static bool WentDown(Key key);  // in this frame
    static bool WentUp(Key key);
    static bool IsButtonHeld(int button);  // of the mouse: 1 left, 2 right
    static Vec2 PointerPlace();            // pixels from the lower left corner

    // Keys that no text field took, also repeated ones.
    static Event<const InputEvent&>& Event_Key();
};

}  // namespace engine
