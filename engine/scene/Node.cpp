#include "engine/scene/Node.h"

#include "engine/core/Log.h"
#include "engine/scene/Area.h"
#include "engine/scene/Scene.h"

namespace engine {

Node::Node(std::string name) : name(std::move(name))
{
    if (slot >= placeVersions.size()) placeVersions.resize(slot + 1);
}

Node::~Node()
{
    for (Node* child : children) delete child;
    delete area;
}

Node* Node::AddChild(std::string name)
{
    auto* child = new Node(std::move(name));
    child->parent = this;
    child->layer = layer;
    child->building = building;
    child->settling = settling;
    child->activeInTree = activeInTree;
    children.push_back(child);
    Scene::TreeChanged();
    return child;
}

Node* Node::Find(std::string_view path) const
{
    size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    for (Node* child : children) {
        if (child->name != first) continue;
        if (slash == path.npos) return child;
        if (Node* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Node* Node::FindBelow(std::string_view name) const
{
    for (Node* child : children) {
        if (child->name == name) return child;
        if (Node* found = child->FindBelow(name)) return found;
    }
    return nullptr;
}

bool Node::IsWithin(const Node* other) const
{
    for (const Node* n = this; n; n = n->parent) {
        if (n == other) return true;
    }
    return false;
}

void Node::SetParent(Node* next, Keep keep)
{
    if (!next) next = Scene::Root();
    if (next == parent || destroyed) return;
    if (next->IsWithin(this)) {
        Log::Error("\"" + name + "\" cannot move below itself");
        return;
    }
    Vec3 place = WorldPosition(), stretch = WorldScale();
    Quaternion turn = WorldRotation();

    std::erase(parent->children, this);
    next->children.push_back(this);
    parent = next;
    PlaceChanged();
    Scene::TreeChanged();
    if (keep == Keep::World) {
        Vec3 outer = next->WorldScale();
        auto share = [](float whole, float part) { return part == 0 ? 0 : whole / part; };
        SetScale({share(stretch.x, outer.x), share(stretch.y, outer.y), share(stretch.z, outer.z)});
        SetWorldRotation(turn);
        SetWorldPosition(place);
    }
    // A template's nodes are enabled after all its Created calls. One that leaves the template earlier is enabled now.
    bool waited = settling && !next->settling;
    if (settling != next->settling) Scene::SetSettling(*this, next->settling);
    if (active && next->activeInTree && (waited || !activeInTree)) {
        Scene::Activate(*this);
    } else if (!next->activeInTree && activeInTree) {
        Scene::Deactivate(*this);
    }
}

int Node::SiblingIndex() const
{
    if (!parent) return 0;
    return int(std::find(parent->children.begin(), parent->children.end(), this) - parent->children.begin());
}

void Node::SetSiblingIndex(int index)
{
    if (!parent) return;
    auto& all = parent->children;
    std::erase(all, this);
    all.insert(all.begin() + std::clamp<int>(index, 0, int(all.size())), this);
    Scene::TreeChanged();
}

void Node::SetActive(bool active)
{
    if (this->active == active || destroyed) return;
    this->active = active;
    if (!active) {
        if (activeInTree) Scene::Deactivate(*this);
    } else if (parent && parent->activeInTree) {
        Scene::Activate(*this);
    }
}

void Node::Destroy()
{
    if (!destroyed) Scene::Destroy(*this);
}

void Node::DestroyChildren()
{
    while (!children.empty()) children.back()->Destroy();
}

void Node::SetLayer(int to)
{
    if (std::exchange(layer, to) != to) Scene::TreeChanged();
}

void Node::SetLayerRecursively(int layer)
{
    SetLayer(layer);
    for (Node* child : children) child->SetLayerRecursively(layer);
}

Component* Node::Attach(std::unique_ptr<Component> component)
{
    Component* added = component.get();
    added->node = this;
    components.push_back(std::move(component));
    Scene::Join(*added);
    return added;
}

void Node::Remove(Component* component)
{
    for (size_t i = 0; i < components.size(); i++) {
        if (components[i].get() == component) return Scene::Leave(*this, i);
    }
}

// ---- place

Vec3 Node::Position() const { return area ? Vec3(area->AnchorPoint() + area->Anchored(), position.z) : position; }

void Node::SetPosition(Vec3 to)
{
    position = to;
    if (area) {
        area->SetAnchored(to.XY() - area->AnchorPoint());
    } else {
        PlaceChanged();
    }
}

void Node::SetWorldPosition(Vec3 to) { SetPosition(parent ? parent->ToLocal(to) : to); }

void Node::SetRotation(const Quaternion& to)
{
    rotation = to;
    PlaceChanged();
}

Quaternion Node::WorldRotation() const { return parent ? parent->WorldRotation() * rotation : rotation; }

void Node::SetWorldRotation(const Quaternion& to) { SetRotation(parent ? parent->WorldRotation().Inverse() * to : to); }

void Node::SetScale(Vec3 to)
{
    scale = to;
    PlaceChanged();
}

Vec3 Node::WorldScale() const { return parent ? parent->WorldScale() * scale : scale; }

const Affine& Node::World() const
{
    if (!worldKnown) {
        Affine own = Affine::Make(Position(), rotation, scale);
        world = parent ? parent->World() * own : own;
        worldKnown = true;
    }
    return world;
}

// World() also updates the cached transforms of all parents. So if that of a node is already out of date, those of its
// children are too, and the recursion can stop.
void Node::PlaceChanged() const
{
    if (!worldKnown) return;
    worldKnown = false;
    placeVersions[slot]++;
    for (const Node* child : children) child->PlaceChanged();
}

Area& Node::MakeArea()
{
    if (!area) {
        area = new Area(*this);
        area->SetAnchored(position.XY());
    }
    return *area;
}

}  // namespace engine
