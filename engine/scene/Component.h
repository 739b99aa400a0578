#pragma once
#include <memory>

#include "engine/core/Owner.h"
#include "engine/core/Routine.h"

namespace engine {

class Node;

// The base of everything that gives a node looks or behaviour. The scene makes these calls in the course of a
// component's life:
//   Created       once, when the whole template is built and the fields are bound; on hidden nodes too, children first
//   FirstEnabled  once, when the component first becomes active
//   Enabled       each time the component becomes active, within the call that activated it
//   Started       once, before the first Update and before the component is first drawn
//   Update, LateUpdate   every frame, while active
//   Disabled      each time the component ceases to be active
//   Destroyed     once, before the component goes
// The end of the game calls neither of the last two. An exception is logged and ends only the call that threw it.
class Component : public Owner {
public:
    virtual void Created() {}
    virtual void FirstEnabled() {}
    virtual void Enabled() {}
    virtual void Started() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}

    // Called each time a pool hands out the node. Add event handlers here, because those that were added before the
    // node went back to the pool no longer run.
    virtual void OnTake() {}

    virtual void Paused(bool) {}
    virtual void Focused(bool) {}
    virtual void Quit() {}

    // The component's own switch. The component is active while it is on and its node is active in the tree.
    void SetOn(bool on);
    bool IsOn() const { return on; }
    bool IsActive() const { return enabled; }

    // Like Owner::Run, but the routine also ends when the node is hidden. On a hidden node it does not start at all.
    RoutineHandle Run(Routine routine);

    Node* node = nullptr;  // the node that has this component; set once, before any of the calls above

protected:
    // Components with a lower number update first; with the same number, the older one does. Set it in the constructor.
    int32_t updateOrder = 0;

private:
    friend class Node;
    friend class Scene;
    template <class T>
    friend std::unique_ptr<Component> MakeComponent();

    uint64_t joinNumber = 0;
    bool on = true;
    bool created = false, firstEnabled = false, enabled = false, started = false;
    bool hasUpdate = false, hasLateUpdate = false;  // whether the class overrides Update and LateUpdate
};

// Makes a component of a class, for Node::Add and for templates that only know its name.
template <class T>
std::unique_ptr<Component> MakeComponent();

}  // namespace engine
