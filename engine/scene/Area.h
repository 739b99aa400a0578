#pragma once
#include <array>

#include "engine/core/Math.h"

namespace engine {

class Node;

// The rectangle of a user-interface node. Its anchors are two points of the parent's rectangle, in parts of it from 0
// to 1: with both at one point the rectangle keeps its size and its distance to that point, with two it stretches
// along.
class Area {
public:
    explicit Area(Node& node) : node(node) {}

    Vec2 AnchorMin() const { return anchorMin; }
    Vec2 AnchorMax() const { return anchorMax; }
    Vec2 Pivot() const { return pivot; }  // the point of the rectangle that is the node's own place
    enum class Keep { Offsets, Place };   // Place: the rectangle stays where it is on the screen
    void SetAnchors(Vec2 min, Vec2 max, Keep keep = Keep::Offsets);
    void SetPivot(Vec2 pivot, Keep keep = Keep::Offsets);

    // From the anchors (their point at the pivot, when they are two) to the pivot.
    Vec2 Anchored() const { return anchored; }
    void SetAnchored(Vec2 position);

    Vec2 Size() const;
    void SetSize(Vec2 size);  // whatever the anchors are
    // What the rectangle has beyond the stretch between its anchors.
    Vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 delta);

    // From the lower left anchor to the lower left corner, and from the upper right to the upper right.
    Vec2 OffsetMin() const { return anchored - sizeDelta * pivot; }
    Vec2 OffsetMax() const { return anchored + sizeDelta * (Vec2{1, 1} - pivot); }
    void SetOffsets(Vec2 min, Vec2 max);

    // The rectangle in the node's own coordinates, where the pivot is the origin.
    Rect Local() const;
    // Around this rectangle and all that lie below it in the tree, in the node's own coordinates.
    Rect Bounds() const;
    // From the lower left clockwise.
    std::array<Vec3, 4> WorldCorners() const;

private:
    friend class Node;

    const Area* ParentArea() const;
    Vec2 AnchorPoint() const;  // in the parent's coordinates
    void Changed();

    Node& node;
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f}, anchored, sizeDelta{100, 100};
};

}  // namespace engine
