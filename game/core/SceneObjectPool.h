#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"
#include "engine/scene/Node.h"

// Nodes of one template that are used again and again: bars, tips, effects, map objects. Those at rest hang hidden
// below a holder node of the template's name, and the one that has rested longest goes out first. With its return a
// node's life ends: references taken in it read as empty, and what its components waited for is dropped.
class SceneObjectPool {
public:
    // The holder hangs below the parent or, without one, at the top of the scene.
    explicit SceneObjectPool(std::string templateName, engine::Node* parent = nullptr);
    SceneObjectPool(const SceneObjectPool&) = delete;
    ~SceneObjectPool();

    // Below the holder, with scale 1; null, with a line in the log, when there is no such template.
    engine::Node* GetInstance();
    engine::Node* GetInstanceActiveFalse();  // still hidden
    void RecycleInstance(engine::Node* node);
    void Clear();  // destroys those at rest

    std::vector<engine::Node*> GetOutPoolList() const;  // those in use, in the order in which they went out
    engine::Node* Parent();                             // the holder

    engine::Event<engine::Node*>& Event_CreateInstance() { return createInstance; }

private:
    std::string templateName;
    engine::Ref<engine::Node> above;
    engine::Ref<engine::Node> holder;
    std::deque<engine::Ref<engine::Node>> pool;
    engine::Dict<engine::Node*, engine::Ref<engine::Node>> outPutList{decltype(outPutList)::Freed::Keep};
    engine::Event<engine::Node*> createInstance;
};
