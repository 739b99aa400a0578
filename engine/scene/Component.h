#pragma once
#include <memory>

#include "engine/core/Owner.h"
#include "engine/core/Routine.h"

namespace engine {

class Binder;
class Node;

// What a node can do. The scene calls a component, in this order of its life:
//   Created       the whole template stands and the fields are bound; hidden nodes too, children first
//   FirstEnabled  once, when it first becomes active in the tree
//   Enabled       each time it becomes active, inside the call that made it so
//   Started       once, before its first Update and before it is first drawn
//   Update, LateUpdate   every frame, while active
//   Disabled, Destroyed
// An exception ends only the call that it left.
class Component : public Owner {
public:
    virtual void Bind(Binder&) {}

    virtual void Created() {}
    virtual void FirstEnabled() {}
    virtual void Enabled() {}
    virtual void Started() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}

    // At every hand-out from a pool: the place to add one's own handlers, for those of the last life are gone.
    virtual void OnTake() {}

    virtual void Paused(bool) {}
    virtual void Focused(bool) {}
    virtual void Quit() {}

    // The component's own switch. It is active while that is on and its node is active in the tree.
    void SetOn(bool on);
    bool IsOn() const { return on; }
    bool IsActive() const { return enabled; }

    // As Owner::Run, but a routine also ends when its node leaves the active tree, and a hidden node starts none.
    RoutineHandle Run(Routine routine);

    Node* node = nullptr;  // where it sits; set once, before any call

protected:
    int32_t updateOrder = 0;  // lower ones update first, equal ones by age; set it in the constructor

private:
    friend class Node;
    friend class Scene;
    template <class T>
    friend std::unique_ptr<Component> MakeComponent();

    uint64_t age = 0;
    bool on = true;
    bool created = false, firstEnabled = false, enabled = false, started = false;
    bool hasUpdate = false, hasLateUpdate = false;  // whether the class has the call at all
};

// Makes a component of a class, for Node::Add and for templates that only know its name.
template <class T>
std::unique_ptr<Component> MakeComponent();

}  // namespace engine
