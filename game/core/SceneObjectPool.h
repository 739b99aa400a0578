#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"
#include "engine/scene/Node.h"

// A pool of nodes of one template: bars, tips, effects, map objects. Unused nodes hang hidden below a holder node that
// is named after the template; the one that was returned first is handed out first. A node's life ends when it is
// returned: references to it become empty, and callbacks that its components waited for are dropped.
class SceneObjectPool {
public:
    // The holder hangs below the parent or, without one, at the top of the scene.
    explicit SceneObjectPool(std::string templateName, engine::Node* parent = nullptr);
    SceneObjectPool(const SceneObjectPool&) = delete;
    ~SceneObjectPool();

    // A node below the holder, with scale 1. Null, with a line in the log, when there is no such template.
    engine::Node* GetInstance();
    engine::Node* GetInstanceActiveFalse();  // still hidden
    void RecycleInstance(engine::Node* node);
    void Clear();  // destroys the unused nodes

    // The unused nodes, the next one first. A node that was destroyed with its scene reads as empty.
    const std::deque<engine::Ref<engine::Node>>& GetPoolData() const { return pool; }
    std::vector<engine::Node*> GetOutPoolList() const;  // the nodes in use, in the order in which they were handed out
    engine::Node* Parent();                             // the holder

    engine::Event<engine::Node*>& Event_CreateInstance() { return createInstance; }

private:
    std::string templateName;
    engine::Ref<engine::Node> above;
    engine::Ref<engine::Node> holder;
    std::deque<engine::Ref<engine::Node>> pool;
    using NodesInUse = engine::Dict<engine::Node*, engine::Ref<engine::Node>>;
    NodesInUse outPutList{NodesInUse::Freed::Keep};  // stays in the order in which the nodes were handed out
    engine::Event<engine::Node*> createInstance;
};
