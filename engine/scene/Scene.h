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
    // What hangs below this one stays when another scene is loaded.
    static Node* Persistent();

    // Replaces all other nodes by the template of that name when the frame ends, so whoever asked can finish its step.
    static void Load(std::string name);
    static const std::string& Loaded();

    // The first component of a class in the whole scene, in tree order.
    template <class T>
    static T* Find(Node::Hidden hidden = Node::Hidden::Skip)
    {
        return Root()->GetWithin<T>(hidden);
    }

    // The frame's steps.
    static void StartPending();
    static void Update();
    static void LateUpdate();
    static void EndFrame();  // frees what was destroyed, then loads the scene that was asked for

    // Another number whenever nodes came, went, moved in the tree or changed their active flag.
    static uint32_t TreeVersion();

    static void Pause(bool paused);
    static void Focus(bool focused);
    static void Quit();

private:
    friend class Component;
    friend class Node;
    friend class Building;

    static void Join(Component& component);
    static void Leave(Node& node, size_t component);
    static void Complete(Node& node);
    static void SetSettling(Node& node, bool settling);
    static void MarkActive(Node& node);
    static void Activate(Node& node);
    static void Deactivate(Node& node);
    static void Enable(Component& component);
    static void Schedule(Component& component);
    static void Disable(Component& component);
    static void Bury(Node& node);
    static void TreeChanged();
};

// Holds back every component call below a node while it is put together; Finish makes them all, Created first.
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

// Pools hand out and take back whole subtrees. The end of a life empties the references taken in it and silences,
// without calling them, the handlers, routines and tweens that the nodes and their components began in it.
void BeginLife(Node* node);
void EndLife(Node* node);

}  // namespace engine
