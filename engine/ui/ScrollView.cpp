#include "engine/ui/ScrollView.h"

#include "engine/core/Time.h"
#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"

namespace engine {

COMPONENT(ScrollView)

namespace {

constexpr float heldPerSecond = 1e-9f;    // share of the speed that is left after a second under a resting finger
constexpr float glidePerSecond = 0.135f;  // share of the speed that is left after a second
constexpr float returnPerSecond = 1e-5f;  // share of the distance to the edge that is left after a second
constexpr float notchLength = 60;         // units that the content moves for each notch of the wheel
constexpr float aimable = 100;            // units a second up to which the player can aim at a button in the view

// The part of a finger's movement that the content follows. The further it is already pulled over the edge, the smaller
// that part.
float FollowedPart(float beyond, float viewLength) { return 1 / (std::abs(beyond) * 0.55f / viewLength + 1); }

}  // namespace

void ScrollView::Created()
{
    node->GetOrAdd<Mask>();
    if (!node->Get<Graphic>()) node->Add<Catcher>();  // touches in the gaps of the content scroll too
    if (!scrollContent) {
        scrollContent = node->AddChild("ScrollContent");
        scrollContent->MakeArea().SetAnchors({0, 0}, {1, 1});
        scrollContent->area->SetSizeDelta({});
    }
    lastPlace = scrollContent->area->Anchored();
}

Rect ScrollView::ContentRect() const
{
    Rect r = scrollContent->area->Local();
    Vec3 place = scrollContent->Position();
    return {r.x + place.x, r.y + place.y, r.width, r.height};
}

Vec2 ScrollView::Beyond() const
{
    Rect view = node->area->Local(), content = ContentRect();
    Vec2 place = scrollContent->area->Anchored();
    // Content that is smaller than the view returns to its anchor.
    auto along = [](float viewMin, float viewSize, float min, float size, float home) {
        if (size <= viewSize) return home;
        if (min > viewMin) return min - viewMin;
        return std::min(0.f, min + size - viewMin - viewSize);
    };
    return {along(view.x, view.width, content.x, content.width, place.x),
            along(view.y, view.height, content.y, content.height, place.y)};
}

Vec2 ScrollView::Position() const
{
    Rect view = node->area->Local(), content = ContentRect();
    auto along = [](float before, float room) {
        if (room <= 0) return before > 0 ? 1.f : 0.f;  // the whole content fits into the view
        return before / room;
    };
    return {along(view.x - content.x, content.width - view.width),
            along(view.y - content.y, content.height - view.height)};
}

void ScrollView::SetPosition(Vec2 position)
{
    Rect view = node->area->Local(), content = ContentRect();
    speed = {};
    Move({horizontal ? view.x - content.x - position.x * std::max(0.f, content.width - view.width) : 0,
          vertical ? view.y - content.y - position.y * std::max(0.f, content.height - view.height) : 0});
}

bool ScrollView::IsGliding() const { return speed.Length() > aimable; }

void ScrollView::Move(Vec2 by) { scrollContent->area->SetAnchored(scrollContent->area->Anchored() + by); }

void ScrollView::LateUpdate()
{
    float seconds = Time::RealDelta();
    Vec2 by = std::exchange(pulled, {});
    held = Pointers::AreOn(*node);
    if (held && seconds > 0) {
        speed = Lerp(by / seconds, speed, std::pow(heldPerSecond, seconds));
    } else if (seconds > 0) {
        Vec2 beyond = Beyond();
        if (beyond != Vec2()) {
            speed = {};
            Vec2 remaining = beyond * std::pow(returnPerSecond, seconds);
            Move(remaining.Length() < 0.5f ? -beyond : remaining - beyond);
        } else if (speed != Vec2()) {
            Move(speed * seconds);
            speed = speed * std::pow(glidePerSecond, seconds);
            if (speed.Length() < 5) speed = {};
        }
    }
    Vec2 place = scrollContent->area->Anchored();
    if (place == lastPlace) return;
    lastPlace = place;
    moved.Raise(Position());
}

bool ScrollView::Takes(Pointer::Kind kind) const
{
    if (locked) return false;
    return kind == Pointer::Kind::BeginDrag || kind == Pointer::Kind::Drag || kind == Pointer::Kind::EndDrag ||
           kind == Pointer::Kind::Wheel;
}

void ScrollView::OnPointer(const Pointer& pointer)
{
    if (pointer.kind == Pointer::Kind::Wheel) {
        // Most wheels turn up and down only. In a view that scrolls only sideways, this scrolls sideways, too.
        Vec2 by = vertical ? Vec2{0, -pointer.wheel.y} : Vec2{pointer.wheel.y - pointer.wheel.x, 0};
        speed = {};
        dragBegan.Raise();
        Move(by * notchLength);
        Move(-Beyond());
        return;
    }
    if (pointer.kind == Pointer::Kind::EndDrag) return;
    if (pointer.kind == Pointer::Kind::BeginDrag) dragBegan.Raise();
    float unit = pointer.camera->View().scale * node->WorldScale().x;  // pixels per unit of the view
    if (!(unit > 0)) return;                                           // the view has a scale of 0
    Vec2 by = pointer.moved / unit;
    if (!horizontal) by.x = 0;
    if (!vertical) by.y = 0;
    Vec2 beyond = Beyond();
    Rect view = node->area->Local();
    if (beyond.x * by.x > 0) by.x *= FollowedPart(beyond.x, view.width);
    if (beyond.y * by.y > 0) by.y *= FollowedPart(beyond.y, view.height);
    Move(by);
    pulled = pulled + by;
}

}  // namespace engine
