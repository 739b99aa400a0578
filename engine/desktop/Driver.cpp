#include "engine/desktop/Driver.h"

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"

namespace engine {
namespace {

std::string PathOf(const Node* node)
{
    std::string path = node->Name();
    for (node = node->Parent(); node && node->Parent(); node = node->Parent()) path = node->Name() + "/" + path;
    return path;
}

bool IsShown(const Node& node)
{
    auto* group = node.Get<Group>();
    return node.IsActive() && (!group || group->alpha > 0);
}

// Searches below `node` for a node whose path is `names` from index `next` on. Other nodes may lie in between.
Node* Follow(Node* node, const std::vector<std::string>& names, size_t next, Node::Hidden hidden)
{
    for (Node* child : node->Children()) {
        if (hidden == Node::Hidden::Skip && !IsShown(*child)) continue;
        bool matches = child->Name() == names[next];
        if (matches && next + 1 == names.size()) return child;
        if (Node* found = Follow(child, names, matches ? next + 1 : next, hidden)) return found;
    }
    return nullptr;
}

}  // namespace

void Driver::Step(double seconds, int framesPerSecond)
{
    // Frames end on whole milliseconds, so that every clock agrees.
    int64_t total = int64_t(seconds * 1000 + 0.5), done = 0;
    for (int64_t frame = 1; done < total; frame++) {
        int64_t end = std::min(total, (frame * 1000 + framesPerSecond / 2) / framesPerSecond);
        if (end == done) continue;
        loop.Frame(double(end - done) / 1000);
        if (afterFrame) afterFrame();
        done = end;
    }
}

// ---- looking

Node* Driver::Find(std::string_view path) const
{
    std::vector<std::string> names = text::Split(path, '/');
    Node* found = Follow(Scene::Root(), names, 0, Node::Hidden::Skip);
    return found ? found : Follow(Scene::Root(), names, 0, Node::Hidden::Too);
}

Node& Driver::Get(std::string_view path) const
{
    if (Node* found = Find(path)) return *found;
    throw Failure(Format("There is no \"{0}\"", path));
}

bool Driver::Visible(std::string_view path) const
{
    Node* node = Find(path);
    return node && node->IsActiveInTree() && Group::Over(*node).alpha > 0;
}

std::string Driver::Text(std::string_view path) const
{
    auto* label = Get(path).GetWithin<Label>();
    if (!label) throw Failure(Format("\"{0}\" has no text", path));
    return label->Text();
}

Vec2 Driver::PlaceOf(std::string_view path) const
{
    Node& node = Get(path);
    LayoutNow(Scene::Root());
    if (const Canvas* canvas = Canvas::Of(node); canvas && canvas->GetCamera()) {
        return canvas->GetCamera()->WorldToScreen(node.ToWorld(node.area->Local().Middle()));
    }
    for (Camera* camera : Camera::All()) {
        if (camera->mask & LayerBit(node.Layer())) return camera->WorldToScreen(node.WorldPosition());
    }
    throw Failure(Format("No camera sees \"{0}\"", path));
}

std::string Driver::Dump() const
{
    std::string all;
    auto add = [&](auto&& self, const Node& node, std::string indent) -> void {
        if (!IsShown(node)) return;
        all += indent + node.Name();
        if (auto* label = node.Get<Label>()) all += " \"" + label->Text() + "\"";
        all += '\n';
        for (const Node* child : node.Children()) self(self, *child, indent + "  ");
    };
    for (const Node* child : Scene::Root()->Children()) add(add, *child, "");
    return all;
}

// ---- touching

void Driver::Tap(std::string_view path)
{
    Node& node = Get(path);
    if (!node.IsActiveInTree()) throw Failure(Format("\"{0}\" is hidden", path));
    Vec2 place = PlaceOf(path);
    std::vector<Graphic*> hits = Pointers::Hits(place);
    if (!hits.empty() && !hits[0]->node->IsWithin(&node)) {
        throw Failure(Format("\"{0}\" is covered by \"{1}\"", path, PathOf(hits[0]->node)));
    }
    if (hits.empty() && node.area) throw Failure(Format("No touch reaches \"{0}\"", path));
    Tap(place);
}

void Driver::Tap(Vec2 screen)
{
    Input::Handle({.kind = InputEvent::Kind::PointerDown, .place = screen});
    Input::Handle({.kind = InputEvent::Kind::PointerUp, .place = screen});
}

void Driver::Type(std::string_view text)
{
    if (!Device::Typing()) return;  // a window sends text only while a text field has the focus
    Input::Handle({.kind = InputEvent::Kind::Text, .text = std::string(text)});
}

void Driver::Press(Key key)
{
    Input::Handle({.kind = InputEvent::Kind::KeyDown, .key = key});
    Input::Handle({.kind = InputEvent::Kind::KeyUp, .key = key});
}

void Driver::Wheel(Vec2 screen, float notches)
{
    Input::Handle({.kind = InputEvent::Kind::Wheel, .place = screen, .wheel = {0, notches}});
}

void Driver::Drag(Vec2 from, Vec2 to, double seconds)
{
    Hold(from, to, seconds);
    Release();
}

void Driver::Release() { Input::Handle({.kind = InputEvent::Kind::PointerUp, .place = Input::PointerPlace()}); }

void Driver::Hold(Vec2 from, Vec2 to, double seconds)
{
    Input::Handle({.kind = InputEvent::Kind::PointerDown, .place = from});
    int steps = std::max(2, int(seconds * 30));
    for (int i = 1; i <= steps; i++) {
        Input::Handle({.kind = InputEvent::Kind::PointerMove, .place = Lerp(from, to, float(i) / float(steps))});
        Step(seconds / steps);
    }
}

void Driver::Pinch(Vec2 middle, float from, float to, double seconds)
{
    auto touch = [&](InputEvent::Kind kind, float apart) {
        Input::Handle({.kind = kind, .finger = 1, .place = middle + Vec2{apart / 2, 0}});
        Input::Handle({.kind = kind, .finger = 2, .place = middle - Vec2{apart / 2, 0}});
    };
    touch(InputEvent::Kind::PointerDown, from);
    int steps = std::max(2, int(seconds * 30));
    for (int i = 1; i <= steps; i++) {
        touch(InputEvent::Kind::PointerMove, Lerp(from, to, float(i) / float(steps)));
        Step(seconds / steps);
    }
    touch(InputEvent::Kind::PointerUp, to);
}

}  // namespace engine
