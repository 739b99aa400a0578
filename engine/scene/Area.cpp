#include "engine/scene/Area.h"

#include "engine/scene/Node.h"

namespace engine {

const Area* Area::ParentArea() const { return node.Parent() ? node.Parent()->area : nullptr; }

Vec2 Area::AnchorPoint() const
{
    const Area* parent = ParentArea();
    if (!parent) return {};
    Vec2 anchor = anchorMin + (anchorMax - anchorMin) * pivot;
    return (anchor - parent->pivot) * parent->Size();
}

void Area::Changed() { node.PlaceChanged(); }

void Area::SetAnchors(Vec2 min, Vec2 max, Keep keep)
{
    Vec2 place = node.Position().XY(), size = Size();
    anchorMin = min;
    anchorMax = max;
    if (keep == Keep::Place) {
        SetSize(size);
        anchored = place - AnchorPoint();
    }
    Changed();
}

void Area::SetPivot(Vec2 to, Keep keep)
{
    Vec2 place = node.Position().XY();
    Vec2 shift = (to - pivot) * Size();
    pivot = to;
    if (keep == Keep::Place) {
        Vec3 turned = node.Rotation().Turn(Vec3(shift) * node.Scale());
        anchored = place + turned.XY() - AnchorPoint();
    }
    Changed();
}

void Area::SetAnchored(Vec2 position)
{
    anchored = position;
    Changed();
}

Vec2 Area::Size() const
{
    if (anchorMin == anchorMax) return sizeDelta;
    const Area* parent = ParentArea();
    return parent ? sizeDelta + (anchorMax - anchorMin) * parent->Size() : sizeDelta;
}

void Area::SetSize(Vec2 size) { SetSizeDelta(sizeDelta + size - Size()); }

void Area::SetSizeDelta(Vec2 delta)
{
    sizeDelta = delta;
    Changed();
}

void Area::SetOffsets(Vec2 min, Vec2 max)
{
    sizeDelta = max - min;
    anchored = min + sizeDelta * pivot;
    Changed();
}

Rect Area::Local() const
{
    Vec2 size = Size();
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

Rect Area::Bounds() const
{
    Rect all = Local();
    Affine back = node.World().Inverse();
    node.Walk(Node::Hidden::Skip, [&](const Node& below) {
        if (!below.area) return false;
        for (const Vec3& corner : below.area->WorldCorners()) {
            Vec2 p = back.Point(corner).XY();
            all = all.Joined({p.x, p.y, 0, 0});
        }
        return false;
    });
    return all;
}

std::array<Vec3, 4> Area::WorldCorners() const
{
    Rect r = Local();
    const Affine& world = node.World();
    return {world.Point({r.x, r.y}), world.Point({r.x, r.y + r.height}), world.Point({r.x + r.width, r.y + r.height}),
            world.Point({r.x + r.width, r.y})};
}

}  // namespace engine
