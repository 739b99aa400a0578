#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Math.h"

namespace engine {

// Keys by what is printed on them. Letters and digits have consecutive values.
enum class Key : uint8_t {
    None,
    // clang-format off
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    // clang-format on
    Escape,  // also the back button of a phone
    Enter,
    Tab,
    Space,
    Backspace,
    Delete,
    Insert,
    Home,
    End,
    PageUp,
    PageDown,
    Left,
    Right,
    Up,
    Down,
    Shift,
    Control,
    Alt,
    Plus,
    Minus,
    Count
};

// One thing that happened at the window. The window reports them, scripts and tests make their own.
struct InputEvent {
    enum class Kind {
        PointerDown,
        PointerMove,
        PointerUp,
        Wheel,
        KeyDown,  // comes again while the key is held, then with `repeated`
        KeyUp,
        Text,         // what was typed, as UTF-8
        Composition,  // what an input method shows while the player still chooses; empty at the end
        FocusLost,    // no pointer or key counts as held any longer
        FocusGained,
        Minimised,
        Restored,
        Resized,
        Close,
    };

    Kind kind;
    int button = 1;  // of the mouse: 1 left, 2 right, 3 middle
    int finger = 0;  // which finger touches the screen, from 1 on; 0 for the mouse
    Vec2 place;      // pixels from the lower left corner
    Vec2 wheel;      // notches, right and up are positive
    Key key = Key::None;
    bool repeated = false;
    std::string text;
};

}  // namespace engine
