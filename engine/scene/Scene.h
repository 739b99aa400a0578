#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"

namespace engine {

// All nodes of the running game, and the calls that their components get.
class Scene {
public:
    // Every node hangs below this one.
    static Node* Root();
    // Nodes below this one stay when another scene is loaded.
    static Node* Persistent();

    // At the end of the frame, replaces all nodes but the persistent ones by the template of that name. Until then the
    // caller's own node still exists.
    static void Load(std::string name);
    static const std::string& Loaded();

    // The first component of a class in the whole scene, in tree order.
    template <class T>
    static T* Find(Node::Hidden hidden = Node::Hidden::Skip)
    {
        return Root()->GetWithin<T>(hidden);
    }

    // The steps of a frame, called by GameLoop.
    static void StartPending();
    static void Update();
    static void LateUpdate();
    static void EndFrame();  // frees what was destroyed, then loads the scene that was asked for

    // A number that changes whenever nodes or components are added or removed, and whenever nodes move in the tree, are
    // shown or hidden, or change their layer.
    static uint32_t TreeVersion();

    static void Pause(bool paused);
    static bool IsPaused();  // while the window is minimised
    static void Focus(bool focused);
    static void Quit();

private:
    friend class Component;
    friend class Node;
    friend class Building;

    static void Join(Component& component);
    static void Leave(Node& node, size_t component);
    static void CallCreated(Node& node);
    static void SetSettling(Node& node, bool settling);
    static void MarkActive(Node& node);
    static void Activate(Node& node);
    static void Deactivate(Node& node);
    static void Enable(Component& component);
    static void Schedule(Component& component);
    static void Disable(Component& component);
    static void Destroy(Node& node);  // see Node::Destroy
    static void TreeChanged();
};

// Builds a tree of nodes below `parent`. No component is called until Finish, which adds the tree to the parent and
// makes all calls, Created first. Without Finish the nodes are deleted again.
class Building {
public:
    Building(std::string name, Node* parent);
    ~Building();
    Building(const Building&) = delete;

    Node* Root() const { return root; }
    Node* Finish();

private:
    Node* root;
    Node* parent;
};

// Pools call BeginLife when they hand out a node with all nodes below it, and EndLife when they take it back. BeginLife
// calls OnTake on the components. EndLife makes all references to the nodes and components read as empty; handlers,
// routines and tweens that belong to them end without another call.
void BeginLife(Node* node);
void EndLife(Node* node);

}  // namespace engine
