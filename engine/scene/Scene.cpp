#include "engine/scene/Scene.h"

#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "engine/scene/Template.h"

namespace engine {
namespace {

// The components that get Update, or those that get LateUpdate: lower orders first, then older ones. The list may
// change during the calls. A component that leaves is skipped at once; one that joins is first called in the next
// frame.
class CallList {
public:
    void Join(Component* component, int32_t order, uint64_t joinNumber)
    {
        joining.push_back({order, joinNumber, component});
    }

    void Leave(Component* component, int32_t order, uint64_t joinNumber)
    {
        One wanted{order, joinNumber, component};
        auto at = std::lower_bound(all.begin(), all.end(), wanted);
        if (at != all.end() && at->component == component) {
            at->component = nullptr;
            gaps = true;
        }
        std::erase_if(joining, [&](const One& one) { return one.component == component; });
    }

    void Call(void (Component::*call)(), const char* name)
    {
        if (gaps) std::erase_if(all, [](const One& one) { return !one.component; });
        gaps = false;
        if (!joining.empty()) {
            std::sort(joining.begin(), joining.end());
            size_t old = all.size();
            all.insert(all.end(), joining.begin(), joining.end());
            std::inplace_merge(all.begin(), all.begin() + long(old), all.end());
            joining.clear();
        }
        // One try block serves for many calls. After an exception the outer loop goes on with the next component.
        for (size_t i = 0; i < all.size(); i++) {
            try {
                for (; i < all.size(); i++) {
                    if (Component* component = all[i].component) (component->*call)();
                }
            } catch (...) {
                Log::Exception(name);
            }
        }
    }

private:
    struct One {
        int32_t order;
        uint64_t joinNumber;
        Component* component;
        bool operator<(const One& o) const { return order != o.order ? order < o.order : joinNumber < o.joinNumber; }
    };
    std::vector<One> all, joining;
    bool gaps = false;
};

struct State {
    Node* root = nullptr;
    Node* persistent = nullptr;
    CallList updates, lateUpdates;
    std::vector<Ref<Component>> unstarted;
    std::vector<Node*> destroyed;
    std::vector<std::unique_ptr<Component>> destroyedComponents;
    std::string loadedScene;
    std::optional<std::string> nextScene;
    uint64_t lastJoinNumber = 0;
    uint32_t treeVersion = 0;
    bool isPaused = false;

    // At the end of the game the nodes are deleted without Disabled and Destroyed calls.
    ~State()
    {
        for (Node* node : destroyed) delete node;
        delete root;
    }
};
PerGame<State, Ends::WithScene> S;

template <class... A>
void Call(Component& component, const char* name, void (Component::*call)(A...), A... args)
{
    try {
        (component.*call)(args...);
    } catch (...) {
        Log::Exception(Format("{0} of \"{1}\"", name, component.node->Name()));
    }
}

// The components of a subtree. The list is a copy, because each call to a component may change the tree.
std::vector<Ref<Component>> AllWithin(Node& node)
{
    std::vector<Ref<Component>> all;
    node.Walk(Node::Hidden::Too, [&](const Node& n) {
        for (const auto& c : n.Components()) all.push_back(c.get());
        return false;
    });
    return all;
}

template <class... A>
void CallAll(const char* name, void (Component::*call)(A...), A... args)
{
    for (const Ref<Component>& c : AllWithin(*Scene::Root())) {
        if (c) Call(*c, name, call, args...);
    }
}

}  // namespace

Node* Scene::Root()
{
    State& s = S();
    if (!s.root) {
        s.root = new Node("");
        s.root->activeInTree = true;
        s.persistent = s.root->AddChild("Persistent");
    }
    return s.root;
}

Node* Scene::Persistent()
{
    Root();
    return S().persistent;
}

void Scene::Load(std::string name) { S().nextScene = std::move(name); }

const std::string& Scene::Loaded() { return S().loadedScene; }

uint32_t Scene::TreeVersion() { return S().treeVersion; }

void Scene::TreeChanged() { S().treeVersion++; }

// ---- the lives of components

void Scene::Join(Component& component)
{
    component.joinNumber = ++S().lastJoinNumber;
    Node& node = *component.node;
    if (node.building) return;
    TreeChanged();
    component.created = true;
    Ref<Component> added = &component;
    Call(component, "Created", &Component::Created);
    if (added) Enable(component);
}

void Scene::Leave(Node& node, size_t index)
{
    Ref<Component> component = node.components[index].get();
    Disable(*component);
    if (component) Call(*component, "Destroyed", &Component::Destroyed);
    if (!component) return;
    auto at = std::find_if(node.components.begin(), node.components.end(),
                           [&](const auto& c) { return c.get() == component.Get(); });
    component->CancelAll();
    S().destroyedComponents.push_back(std::move(*at));
    node.components.erase(at);
    TreeChanged();
}

void Scene::CallCreated(Node& node)
{
    std::vector<Ref<Node>> children(node.children.begin(), node.children.end());
    Ref<Node> self = &node;
    for (const Ref<Node>& child : children) {
        if (child) CallCreated(*child);
    }
    if (!self) return;
    std::vector<Ref<Component>> own;
    for (const auto& c : node.components) own.push_back(c.get());
    for (const Ref<Component>& c : own) {
        if (!c || c->created) continue;
        c->created = true;
        Call(*c, "Created", &Component::Created);
    }
}

void Scene::Enable(Component& component)
{
    const Node& node = *component.node;
    if (component.enabled || !component.created || !component.on || !node.activeInTree || node.settling) return;
    component.enabled = true;
    Ref<Component> alive = &component;
    if (!component.firstEnabled) {
        component.firstEnabled = true;
        Call(component, "FirstEnabled", &Component::FirstEnabled);
        if (!alive || !component.enabled) return;
    }
    Call(component, "Enabled", &Component::Enabled);
    if (!alive || !component.enabled) return;
    if (!component.started) {
        S().unstarted.push_back(&component);
    } else {
        Schedule(component);
    }
}

void Scene::Schedule(Component& component)
{
    State& s = S();
    if (component.hasUpdate) s.updates.Join(&component, component.updateOrder, component.joinNumber);
    if (component.hasLateUpdate) s.lateUpdates.Join(&component, component.updateOrder, component.joinNumber);
}

void Scene::Disable(Component& component)
{
    if (!component.enabled) return;
    component.enabled = false;
    State& s = S();
    if (component.hasUpdate) s.updates.Leave(&component, component.updateOrder, component.joinNumber);
    if (component.hasLateUpdate) s.lateUpdates.Leave(&component, component.updateOrder, component.joinNumber);
    Call(component, "Disabled", &Component::Disabled);
}

void Scene::MarkActive(Node& node)
{
    node.Walk(Node::Hidden::Skip, [](const Node& n) {
        const_cast<Node&>(n).activeInTree = true;
        return false;
    });
}

void Scene::SetSettling(Node& node, bool settling)
{
    node.Walk(Node::Hidden::Too, [settling](const Node& n) {
        const_cast<Node&>(n).settling = settling;
        return false;
    });
}

void Scene::Activate(Node& node)
{
    TreeChanged();
    MarkActive(node);
    std::vector<Ref<Component>> all;
    node.Walk(Node::Hidden::Skip, [&](const Node& n) {
        for (const auto& c : n.components) all.push_back(c.get());
        return false;
    });
    for (const Ref<Component>& c : all) {
        if (c) Enable(*c);
    }
}

void Scene::Deactivate(Node& node)
{
    TreeChanged();
    std::vector<Ref<Component>> all;
    node.Walk(Node::Hidden::Too, [&](const Node& n) {
        if (!n.activeInTree) return false;
        const_cast<Node&>(n).activeInTree = false;
        for (const auto& c : n.components) all.push_back(c.get());
        return false;
    });
    for (const Ref<Component>& c : all) {
        if (!c || c->node->activeInTree) continue;
        Routines::StopAll(c.Get());
        Disable(*c);
    }
}

void Scene::Destroy(Node& node)
{
    node.World();  // caches the node's last world transform, which can still be read afterwards
    node.destroyed = true;
    std::vector<Ref<Component>> all = AllWithin(node);
    if (node.activeInTree) Deactivate(node);
    for (const Ref<Component>& c : all) {
        // While a parent is being hidden, activeInTree is already false, but this component may still be enabled.
        if (c) Disable(*c);
    }
    if (node.parent) std::erase(node.parent->children, &node);
    node.parent = nullptr;
    for (const Ref<Component>& c : all) {
        if (c && c->created) Call(*c, "Destroyed", &Component::Destroyed);
    }
    EndLife(&node);
    node.Walk(Node::Hidden::Too, [](const Node& n) {
        const_cast<Node&>(n).destroyed = true;
        return false;
    });
    S().destroyed.push_back(&node);
    TreeChanged();
}

// ---- the frame

void Scene::StartPending()
{
    State& s = S();
    while (!s.unstarted.empty()) {
        std::vector<Ref<Component>> now = std::exchange(s.unstarted, {});
        std::erase_if(now, [](const Ref<Component>& c) { return !c || !c->enabled || c->started; });
        std::stable_sort(now.begin(), now.end(), [](const Ref<Component>& a, const Ref<Component>& b) {
            return a->updateOrder != b->updateOrder ? a->updateOrder < b->updateOrder : a->joinNumber < b->joinNumber;
        });
        for (const Ref<Component>& c : now) {
            if (!c || !c->enabled || c->started) continue;
            Call(*c, "Started", &Component::Started);
            if (!c) continue;
            // Set only after the call, because a component that hides and shows its node in Started would otherwise be
            // scheduled twice.
            c->started = true;
            if (c->enabled) Schedule(*c);
        }
    }
}

void Scene::Update() { S().updates.Call(&Component::Update, "Update"); }

void Scene::LateUpdate() { S().lateUpdates.Call(&Component::LateUpdate, "LateUpdate"); }

void Scene::EndFrame()
{
    State& s = S();
    for (Node* node : std::exchange(s.destroyed, {})) delete node;
    s.destroyedComponents.clear();

    if (!s.nextScene) return;
    s.loadedScene = *std::exchange(s.nextScene, {});
    std::vector<Ref<Node>> old(Root()->children.begin(), Root()->children.end());
    for (const Ref<Node>& node : old) {
        if (node && node.Get() != s.persistent) node->Destroy();
    }
    Templates::Make(s.loadedScene, Root());
    StartPending();  // otherwise the new scene would be drawn once before its components have started
}

void Scene::Pause(bool paused)
{
    S().isPaused = paused;
    CallAll("Paused", &Component::Paused, paused);
}
bool Scene::IsPaused() { return S().isPaused; }
void Scene::Focus(bool focused) { CallAll("Focused", &Component::Focused, focused); }
void Scene::Quit() { CallAll("Quit", &Component::Quit); }

// ---- putting a subtree together

Building::Building(std::string name, Node* parent) : root(new Node(std::move(name))), parent(parent)
{
    root->building = true;
    if (parent) root->layer = parent->layer;
}

Building::~Building() { delete root; }

Node* Building::Finish()
{
    Node* node = std::exchange(root, nullptr);
    Node* above = parent ? parent : Scene::Root();
    node->parent = above;
    above->children.push_back(node);
    node->PlaceChanged();
    Scene::TreeChanged();
    if (above->building) return node;  // the outer Building calls Created, Enabled and so on for this subtree too

    node->Walk(Node::Hidden::Too, [](const Node& n) {
        const_cast<Node&>(n).building = false;
        return false;
    });
    Ref<Node> made = node;
    Scene::SetSettling(*node, true);
    if (node->active && above->activeInTree) Scene::MarkActive(*node);
    Scene::CallCreated(*node);
    // A Created call may have destroyed the node. If it has moved the node away instead, SetParent has enabled it.
    if (!made || !node->settling) return made.Get();
    Scene::SetSettling(*node, above->settling);
    if (node->activeInTree) Scene::Activate(*node);
    return made.Get();
}

// ---- pools

void BeginLife(Node* node)
{
    std::vector<Ref<Component>> all = AllWithin(*node);
    for (const Ref<Component>& c : all) {
        if (c) Call(*c, "OnTake", &Component::OnTake);
    }
}

void EndLife(Node* node)
{
    node->Walk(Node::Hidden::Too, [](const Node& n) {
        const_cast<Node&>(n).CancelAll();
        for (const auto& c : n.Components()) c->CancelAll();
        return false;
    });
}

}  // namespace engine
