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
    float wheel = 0;           // notches, up is positive
    Node* hit = nullptr;       // the front element under the pointer when it went down
    Camera* camera = nullptr;  // that draws the element's canvas
};

// A component that wants pointer events. Each goes to the front element's node or to the nearest one above it with a
// component that takes that kind.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;
    virtual bool Takes(Pointer::Kind kind) const = 0;
    virtual void OnPointer(const Pointer& pointer) = 0;
};

// Pointer events as plain events, for nodes that get them at run time. It takes the kinds that somebody listens to.
class PointerEvents : public Component, public PointerHandler {
public:
    void Bind(Binder& binder) override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    Event<const Pointer&> down, up, click, enter, exit, select, beginDrag, drag, endDrag, wheel;

private:
    const Event<const Pointer&>& EventOf(Pointer::Kind kind) const;
};

// Brings what the window reports to the elements that it concerns.
class Pointers {
public:
    static bool Down(int finger, Vec2 place);  // false: a double tap that goes astray, of which nobody shall hear
    static void Move(int finger, Vec2 place);
    static void Up(int finger, Vec2 place);
    static void Wheel(Vec2 place, float notches);
    static void Tap(Vec2 place);  // without a finger, as a key does
    static void Cancel();         // the window lost the pointer: what was pressed is let go without a click

    // Everything under a point, front first, as far as masks and groups let touches through to it.
    static std::vector<Graphic*> Hits(Vec2 place);
    static bool IsOverInterface(Vec2 place) { return !Hits(place).empty(); }
    static bool AreOn(const Node& node);  // a finger went down there and has not been lifted

    // Says which elements only close a window. A double tap may close two, one behind the other.
    static void SetClosers(std::function<bool(const Node&)> closes);

    // Sends a click to every other element under the pointer as well, in hit order.
    static void PassThrough(const Pointer& click);
};

}  // namespace engine
