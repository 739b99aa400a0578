#pragma once
#include "game/core/SceneObjectPool.h"

// A SceneObjectPool that hands out and takes back a component of its nodes instead of the nodes themselves.
template <class T>
class ComponentPool {
public:
    explicit ComponentPool(std::string templateName, engine::Node* parent = nullptr)
        : pool(std::move(templateName), parent)
    {
    }

    T* GetInstance() { return Of(pool.GetInstance()); }
    T* GetInstanceActiveFalse() { return Of(pool.GetInstanceActiveFalse()); }
    void RecycleInstance(T* component) { pool.RecycleInstance(component->node); }
    void Clear() { pool.Clear(); }
    // Makes sure that an unused instance is ready.
    void CreateAndAddInstance()
    {
        if (T* component = GetInstanceActiveFalse()) RecycleInstance(component);
    }

    const auto& GetPoolData() const { return pool.GetPoolData(); }
    std::vector<T*> GetOutPoolList() const
    {
        std::vector<T*> all;
        for (engine::Node* node : pool.GetOutPoolList()) all.push_back(Of(node));
        return all;
    }
    engine::Node* Parent() { return pool.Parent(); }
    engine::Event<engine::Node*>& Event_CreateInstance() { return pool.Event_CreateInstance(); }

private:
    static T* Of(engine::Node* node) { return node ? node->Get<T>() : nullptr; }
    SceneObjectPool pool;
};
