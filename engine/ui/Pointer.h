#pragma once
#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Node.h"

namespace engine {

class Camera;
class Graphic;

// What a finger or the mouse does to the user interface. Places are screen pixels from the lower left.
struct Pointer {
    enum class Kind { Down, Up, Click, Enter, Exit, Select, BeginDrag, Drag, EndDrag, Wheel };

    Kind kind;
    int finger = 0;
    Vec2 place, moved, pressedAt;
    double pressedWhen = 0;    // in real time
    Vec2 wheel;                // notches, right and up are positive
    Node* hit = nullptr;       // the front element under the pointer when it went down
    Camera* camera = nullptr;  // the camera that draws the element's canvas
};

// The base of components that react to pointer events. An event goes to the front element's node or, if nothing there
// takes this kind of event, to the nearest node above it with a component that does.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;
    virtual bool Takes(Pointer::Kind kind) const = 0;
    virtual void OnPointer(const Pointer& pointer) = 0;
};

// Offers pointer events as plain events, for handlers that code adds to any node. It takes only the kinds of events
// that have a handler.
class PointerEvents : public Component, public PointerHandler {
public:
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    Event<const Pointer&> down, up, click, enter, exit, select, beginDrag, drag, endDrag, wheel;

private:
    const Event<const Pointer&>& EventOf(Pointer::Kind kind) const;
};

// Turns what fingers and the mouse do into events for the elements of the user interface.
class Pointers {
public:
    // False if the caller must ignore the touch too. Either it is the second tap of a double tap, and would hit an
    // element that the first tap has shown or uncovered. Or it has hidden the element that it hit, and would hit what
    // lies behind.
    static bool Down(int finger, Vec2 place);
    static void Move(int finger, Vec2 place);
    static void Up(int finger, Vec2 place);
    static void Wheel(Vec2 place, Vec2 notches);
    static void Cancel();  // for a window that lost the pointer: releases pressed elements without a click

    // All elements that a touch at a point can hit, front first. Those that a mask hides or that a group excludes from
    // touches are left out.
    static std::vector<Graphic*> Hits(Vec2 place);
    static bool IsOverInterface(Vec2 place) { return !Hits(place).empty(); }
    static bool CanHit(const Node& node);  // whether a touch at the middle of a node reaches it
    static bool AreOn(const Node& node);   // whether a finger is down that was put down on this node or below it

    // Sets the function that recognises close buttons. A double tap may close two windows, one behind the other.
    static void SetClosers(std::function<bool(const Node&)> closes);

    // Sends a click to every other element under the pointer as well, in hit order.
    static void PassThrough(const Pointer& click);
};

}  // namespace engine
