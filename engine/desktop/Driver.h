#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/GameLoop.h"
#include "engine/input/InputEvent.h"

namespace engine {

class Node;

// Lets tours and tests play the game: they see what a player sees and touch what a player can touch. Nodes are named by
// a path like "MailUI/closeButton", which may begin at any node and leave out nodes in between. Input takes effect
// before the call returns. Time passes only in Step, Drag, Hold and Pinch. A call that cannot be carried out throws a
// Failure with the reason.
class Driver {
public:
    explicit Driver(GameLoop& loop) : loop(loop) {}

    struct Failure : std::runtime_error {
        using runtime_error::runtime_error;
    };

    // Called after each frame, for example to draw the frame in a window.
    std::function<void()> afterFrame;

    // Runs whole frames until exactly that time has passed on every clock. The last frame may be shorter.
    void Step(double seconds, int framesPerSecond = 30);

    void Tap(std::string_view path);
    void Tap(Vec2 screen);
    void Type(std::string_view text);  // into the text field that has the focus; does nothing if there is none
    void Press(Key key);
    void Wheel(Vec2 screen, float notches);
    void Drag(Vec2 from, Vec2 to, double seconds = 0.3);
    void Hold(Vec2 from, Vec2 to, double seconds = 0.3);  // a drag that lasts until Release
    void Release();
    void Pinch(Vec2 middle, float from, float to, double seconds = 0.3);  // distances between the fingers, in pixels

    Node* Find(std::string_view path) const;  // a visible node, else a hidden one, else null
    bool Visible(std::string_view path) const;
    std::string Text(std::string_view path) const;  // the text of the first label at that node or below
    Vec2 PlaceOf(std::string_view path) const;      // the middle of the node on the screen, in pixels
    std::string Dump() const;                       // all visible nodes with their texts, one in each line

private:
    Node& Get(std::string_view path) const;

    GameLoop& loop;
};

}  // namespace engine
