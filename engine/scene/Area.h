#pragma once
#include <array>

#include "engine/core/Math.h"

namespace engine {

class Node;

// The rectangle of a user-interface node. Its anchors are two points of the parent's rectangle, as fractions of it from
// 0 to 1. With both anchors at one point the rectangle keeps its size and its distance to that point. Between two
// different anchors it stretches with the parent.
class Area {
public:
    explicit Area(Node& node) : node(node) {}

    Vec2 AnchorMin() const { return anchorMin; }
    Vec2 AnchorMax() const { return anchorMax; }
    // The point of the rectangle that lies at the node's position, as a fraction of the rectangle's size.
    Vec2 Pivot() const { return pivot; }
    // What SetAnchors and SetPivot leave unchanged. Offsets: the values of Anchored() and SizeDelta(), so the rectangle
    // may jump. Place: the rectangle on the screen.
    enum class Keep { Offsets, Place };
    void SetAnchors(Vec2 min, Vec2 max, Keep keep = Keep::Offsets);
    void SetPivot(Vec2 pivot, Keep keep = Keep::Offsets);

    // The position of the pivot, counted from the anchor. With two different anchors it counts from the point between
    // them that corresponds to the pivot.
    Vec2 Anchored() const { return anchored; }
    void SetAnchored(Vec2 position);

    Vec2 Size() const;
    void SetSize(Vec2 size);  // works also if the rectangle stretches with the parent
    // How much larger the rectangle is than the space between its anchors.
    Vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 delta);

    // The distances from the lower left anchor to the rectangle's lower left corner, and from the upper right anchor to
    // its upper right corner.
    Vec2 OffsetMin() const { return anchored - sizeDelta * pivot; }
    Vec2 OffsetMax() const { return anchored + sizeDelta * (Vec2{1, 1} - pivot); }
    void SetOffsets(Vec2 min, Vec2 max);

    // The rectangle in the node's own coordinates, where the pivot is the origin.
    Rect Local() const;
    // The box around this rectangle and those of all visible nodes below, in the node's own coordinates.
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
