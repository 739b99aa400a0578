#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/GameLoop.h"
#include "engine/input/InputEvent.h"

namespace engine {

class Node;

// Plays a game without hands: tours and tests see what a player sees and touch what a player touches. Things are named
// by a path like "MailUI/closeButton", which may begin anywhere and leave out what lies between. Input acts inside the
// call, and no time passes but for Step, Drag, Hold and Pinch. What cannot be done throws a Failure that says why.
class Driver {
public:
    explicit Driver(GameLoop& loop) : loop(loop) {}

    struct Failure : std::runtime_error {
        using runtime_error::runtime_error;
    };

    // Runs after each frame: a window draws it.
    std::function<void()> afterFrame;

    // Whole frames; the last one ends exactly then, on every clock.
    void Step(double seconds, int framesPerSecond = 30);

    void Tap(std::string_view path);
    void Tap(Vec2 screen);
    void Type(std::string_view text);  // into the field that has the keys
    void Press(Key key);
    void Wheel(Vec2 screen, float notches);
    void Drag(Vec2 from, Vec2 to, double seconds = 0.3);
    void Hold(Vec2 from, Vec2 to, double seconds = 0.3);  // a drag that has not ended yet
    void Release();
    void Pinch(Vec2 middle, float from, float to, double seconds = 0.3);  // distances between the fingers, in pixels

    Node* Find(std::string_view path) const;  // null when there is none, hidden ones too
    bool Visible(std::string_view path) const;
    std::string Text(std::string_view path) const;  // of the first label there
    Vec2 PlaceOf(std::string_view path) const;      // its middle on the screen, in pixels
    std::string Dump() const;                       // all that is visible, a node a line

private:
    Node& Get(std::string_view path) const;

    GameLoop& loop;
};

}  // namespace engine
