#include "engine/ui/Pointer.h"

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"

namespace engine {

COMPONENT(PointerEvents)

namespace {

// A finger or button that is down, or the mouse that hovers.
struct Finger {
    Vec2 pressedAt, place;
    Ref<Node> hit;      // the front element where it went down
    Ref<Node> dragged;  // the node that gets the drag events
    Ref<Node> hovered;
    bool down = false, dragging = false;
    Ref<Node> meant;                           // the element at which the player aimed, see MeantBy
    double pressedWhen = -1, liftedWhen = -1;  // in real time
    double actedWhen = -1;                     // when the touch ended; ignored taps after it do not change this
};

struct State {
    std::map<int, Finger> fingers;
    Ref<Node> selected;
    std::function<bool(const Node&)> closes;
};
PerGame<State> S;

Camera* CameraOf(const Node& node)
{
    const Canvas* canvas = Canvas::Of(node);
    return canvas ? canvas->GetCamera() : nullptr;
}

// The node itself or the nearest one above it that takes events of this kind.
Node* TakerOf(Node* node, Pointer::Kind kind)
{
    for (; node; node = node->Parent()) {
        for (const auto& component : node->Components()) {
            auto* handler = dynamic_cast<PointerHandler*>(component.get());
            if (handler && component->IsActive() && handler->Takes(kind)) return node;
        }
    }
    return nullptr;
}

void Tell(Node* node, Pointer pointer)
{
    if (!node) return;
    std::vector<std::pair<Ref<Component>, PointerHandler*>> handlers;
    for (const auto& component : node->Components()) {
        auto* handler = dynamic_cast<PointerHandler*>(component.get());
        if (handler && component->IsActive() && handler->Takes(pointer.kind))
            handlers.emplace_back(component.get(), handler);
    }
    if (!pointer.camera) pointer.camera = CameraOf(*node);
    for (auto& [alive, handler] : handlers) {
        if (!alive || !pointer.camera) continue;
        Guard("A pointer event", [&, handler = handler] { handler->OnPointer(pointer); });
    }
}

Pointer Make(Pointer::Kind kind, int id, const Finger& finger, Vec2 place)
{
    Pointer pointer{kind, id, place, place - finger.place, finger.pressedAt, finger.pressedWhen};
    pointer.hit = finger.hit.Get();
    return pointer;
}

void Hover(int id, Finger& finger, Vec2 place)
{
    std::vector<Graphic*> hits = Pointers::Hits(place);
    Node* now = hits.empty() ? nullptr : TakerOf(hits[0]->node, Pointer::Kind::Enter);
    Node* before = finger.hovered.Get();
    if (now == before) return;
    finger.hovered = now;
    Tell(before, Make(Pointer::Kind::Exit, id, finger, place));
    Tell(now, Make(Pointer::Kind::Enter, id, finger, place));
}

Node* FrontAt(Vec2 place)
{
    std::vector<Graphic*> hits = Pointers::Hits(place);
    return hits.empty() ? nullptr : hits[0]->node;
}

// The element at which the player aims with a touch: the button that was hit, or else the dialog or window around the
// touch, which is the nearest node with a Group or Canvas. Null if the touch hit the world or an element on a world
// canvas.
Node* MeantBy(Node* hit)
{
    if (!hit || Canvas::Of(*hit)->GetKind() == Canvas::Kind::World) return nullptr;
    if (Node* clicked = TakerOf(hit, Pointer::Kind::Click)) return clicked;
    while (!hit->Get<Group>() && !hit->Get<Canvas>()) hit = hit->Parent();
    return hit;
}

// Whether to ignore this touch: it is the second tap of a double tap, and would hit an element that the first tap has
// shown or uncovered. The player did not aim at that element. But a button that closes the uncovered window works, so a
// double tap can close two windows. `before` is the last touch that was not ignored.
bool IsAccidentalDoubleTap(const Finger& before, Vec2 place)
{
    constexpr double doubleTap = 0.5;  // seconds from the end of the last tap, which is when it has its effect
    constexpr double impatience = 1;   // seconds from the end of the first tap; later taps mean the new element
    constexpr float near = 0.05f;      // as a part of the screen's height
    const double now = Time::RealTime();
    if (now - before.liftedWhen >= doubleTap || now - before.actedWhen >= impatience) return false;
    if ((place - before.pressedAt).Length() >= near * Device::ScreenSize().y) return false;
    Node* meant = MeantBy(FrontAt(place));
    // The first tap has shown the window that this touch would hit.
    if (meant && Canvas::Of(*meant)->ShownAt() >= before.pressedWhen) return true;
    // The element of the first tap is still there, so that tap has uncovered nothing.
    if (before.meant == meant || before.meant == MeantBy(FrontAt(before.pressedAt))) return false;
    return !meant || !S().closes || !S().closes(*meant);
}

void LetGo(int id, Vec2 place, bool canClick)
{
    Finger& finger = S().fingers[id];
    if (!finger.down) return;
    finger.down = false;
    // A drag is no tap, so the next tap cannot be the second one of a double tap.
    finger.liftedWhen = finger.dragging ? -1 : Time::RealTime();
    if (finger.actedWhen < 0) finger.actedWhen = Time::RealTime();
    Node* hit = finger.hit.Get();
    if (finger.dragging) Tell(finger.dragged.Get(), Make(Pointer::Kind::EndDrag, id, finger, place));
    Ref<Node> clicked = TakerOf(hit, Pointer::Kind::Click);  // a handler of Up may destroy this node
    Tell(TakerOf(hit, Pointer::Kind::Up), Make(Pointer::Kind::Up, id, finger, place));

    const bool stillThere = clicked && TakerOf(FrontAt(place), Pointer::Kind::Click) == clicked.Get();
    if (canClick && !finger.dragging && stillThere) {
        Tell(clicked.Get(), Make(Pointer::Kind::Click, id, finger, place));
    }
    finger.dragging = false;
    finger.hit = {};
}

}  // namespace

// ---- what the window reports

bool Pointers::Down(int id, Vec2 place)
{
    State& s = S();
    Finger& finger = s.fingers[id];
    if (finger.down) Up(id, place);
    if (IsAccidentalDoubleTap(finger, place)) {
        finger.down = true;
        return false;
    }
    Node* hit = FrontAt(place);
    finger = {.pressedAt = place, .place = place, .hit = hit, .hovered = finger.hovered, .down = true};
    finger.meant = MeantBy(hit);
    finger.pressedWhen = Time::RealTime();
    for (Node* above = hit; above; above = above->Parent()) {
        auto* view = above->Get<ScrollView>();
        if (!view) continue;
        if (view->IsGliding()) finger.hit = above;  // the player only stops the view, and means no button in it
        view->Stop();
    }

    Node* selected = TakerOf(finger.hit.Get(), Pointer::Kind::Select);
    if (selected != s.selected.Get()) {
        s.selected = selected;
        Tell(selected, Make(Pointer::Kind::Select, id, finger, place));
    }
    Tell(TakerOf(finger.hit.Get(), Pointer::Kind::Down), Make(Pointer::Kind::Down, id, finger, place));
    return !hit || (finger.hit && finger.hit->IsActiveInTree());
}

void Pointers::Move(int id, Vec2 place)
{
    Finger& finger = S().fingers[id];
    if (!finger.down) {
        Hover(id, finger, place);
    } else if (Node* hit = finger.hit.Get()) {
        if (!finger.dragging && (place - finger.pressedAt).Length() > Input::Slip()) {
            finger.dragged = TakerOf(hit, Pointer::Kind::BeginDrag);
            finger.dragging = bool(finger.dragged);  // where nothing can be dragged, a finger that slips still clicks
            Tell(finger.dragged.Get(), Make(Pointer::Kind::BeginDrag, id, finger, place));
        } else if (finger.dragging) {
            Tell(finger.dragged.Get(), Make(Pointer::Kind::Drag, id, finger, place));
        }
        // Until the drag begins, `finger.place` stays where the finger went down, so BeginDrag reports the whole
        // distance.
        if (!finger.dragging) return;
    }
    finger.place = place;
}

void Pointers::Up(int id, Vec2 place) { LetGo(id, place, true); }

void Pointers::Cancel()
{
    for (auto& [id, finger] : S().fingers) LetGo(id, finger.place, false);
}

void Pointers::Wheel(Vec2 place, Vec2 notches)
{
    std::vector<Graphic*> hits = Hits(place);
    if (hits.empty()) return;
    Pointer pointer{Pointer::Kind::Wheel, 0, place};
    pointer.wheel = notches;
    pointer.hit = hits[0]->node;
    Tell(TakerOf(pointer.hit, Pointer::Kind::Wheel), pointer);
}

// ---- what lies under a point

// Texts let touches through, unless their links have a handler or they belong to a button. Its name may stick out of
// it.
static bool Catches(const Graphic& graphic)
{
    if (graphic.catches) return true;
    const auto* words = dynamic_cast<const Label*>(&graphic);
    const Node* above = graphic.node->Parent();
    return words && (words->Takes(Pointer::Kind::Click) || (above && above->Get<Button>()));
}

std::vector<Graphic*> Pointers::Hits(Vec2 place)
{
    std::vector<Graphic*> hits;
    for (Drawing* drawing : Canvas::FrontFirst()) {
        auto* graphic = dynamic_cast<Graphic*>(drawing);
        if (!graphic || !Catches(*graphic)) continue;
        Node& node = *graphic->node;
        Camera* camera = CameraOf(node);
        if (!camera) continue;
        // An element with a scale of 0 would seem to contain every point.
        if (node.World().x.Length() == 0 || node.World().y.Length() == 0) continue;
        Vec3 world = camera->ScreenToWorld(place);
        Vec2 local = node.ToLocal(world).XY();
        if (!node.area->Local().Contains(local) || !graphic->Covers(local)) continue;
        if (!Mask::Shows(node, world) || !Group::Over(node).blocksTouches) continue;
        hits.push_back(graphic);
    }
    return hits;
}

bool Pointers::CanHit(const Node& node)
{
    const Canvas* canvas = Canvas::Of(node);
    const Camera* camera = canvas && node.area ? canvas->GetCamera() : nullptr;
    if (!camera) return false;
    const auto hits = Hits(camera->WorldToScreen(node.ToWorld(node.area->Local().Middle())));
    return !hits.empty() && hits[0]->node->IsWithin(&node);
}

bool Pointers::AreOn(const Node& node)
{
    return std::ranges::any_of(S().fingers, [&node](const auto& one) {
        const Node* hit = one.second.hit.Get();
        return hit && hit->IsWithin(&node);
    });
}

void Pointers::SetClosers(std::function<bool(const Node&)> closes) { S().closes = std::move(closes); }

void Pointers::PassThrough(const Pointer& click)
{
    std::vector<Ref<Node>> others;
    for (Graphic* graphic : Hits(click.place)) {
        if (graphic->node != click.hit) others.push_back(graphic->node);
    }
    Ref<Node> told;
    for (const Ref<Node>& other : others) {
        Node* taker = TakerOf(other.Get(), Pointer::Kind::Click);
        if (!taker || taker == told.Get() || (click.hit && taker == TakerOf(click.hit, Pointer::Kind::Click))) continue;
        told = taker;  // a button and its picture are both hit, but this is only one click
        Pointer passed = click;
        passed.hit = other.Get();
        passed.camera = nullptr;
        Tell(taker, passed);
    }
}

// ---- events for handlers that code adds

const Event<const Pointer&>& PointerEvents::EventOf(Pointer::Kind kind) const
{
    const Event<const Pointer&>* all[] = {&down,   &up,        &click, &enter,   &exit,
                                          &select, &beginDrag, &drag,  &endDrag, &wheel};
    return *all[size_t(kind)];
}

bool PointerEvents::Takes(Pointer::Kind kind) const
{
    // With a handler for any part of a drag, the whole drag is taken.
    if (kind == Pointer::Kind::BeginDrag || kind == Pointer::Kind::Drag || kind == Pointer::Kind::EndDrag) {
        return !beginDrag.Empty() || !drag.Empty() || !endDrag.Empty();
    }
    return !EventOf(kind).Empty();
}

void PointerEvents::OnPointer(const Pointer& pointer) { EventOf(pointer.kind).Raise(pointer); }

}  // namespace engine
