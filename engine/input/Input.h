#pragma once
#include "engine/core/Event.h"
#include "engine/input/InputEvent.h"

namespace engine {

// Takes everything that the player does, whether it comes from the window, a script or a test, and handles it at once.
// Keys go to the text field that has the focus, touches first to the user interface and then to Gestures. The left
// mouse button counts as one finger, the right one as a second finger that clicks nothing on panels. The mouse does
// nothing while a finger touches the screen, and the other way round, because some drivers report a touch as both.
class Input {
public:
    static void Handle(const InputEvent& event);
    static void UpdateGestures();  // tells Gestures where the fingers on the screen are now
    static void EndFrame();        // forgets which keys went down or up

    static bool IsHeld(Key key);
    static bool WentDown(Key key);  // in this frame
    static bool WentUp(Key key);
    static bool IsButtonHeld(int button);  // of the mouse: 1 left, 2 right; a finger counts as the left one
    // Pixels that the mouse or a finger may move before a drag begins. Where the mouse also has to drag small things,
    // pass the shortest distance over which that makes sense.
    static float Slip(float shortestDrag = INFINITY);
    // Two clicks with fewer seconds between them are a double click. Desktops allow half a second from press to press,
    // and the second press may last a little longer than the first one.
    static constexpr double doubleClick = 0.55;
    // In pixels from the lower left corner. With several fingers on the screen, the place of the first one; while a
    // panel handles a touch, that of the touching finger.
    static Vec2 PointerPlace();

    // Raised when Escape or the right mouse button goes down, when the window loses the focus, and after PutBackSoon. A
    // handler that then takes a thing from the player's hand and puts it back sets `isUsed`, and the key or button does
    // nothing else until it is pressed again.
    static inline GameEvent<bool&> Event_PutBack;
    // Raises the event at the end of the frame, for a window that would hide where the thing lands. Not at once,
    // because some windows open by themselves, in the middle of a change on the map.
    static void PutBackSoon();

    // Raised when a key goes down or up, and again while it is held, unless a text field uses the key.
    static inline GameEvent<const InputEvent&> Event_Key;
};

}  // namespace engine
