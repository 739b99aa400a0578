#include "game/core/SceneObjectPool.h"

#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "game/core/Debug.h"

using engine::Node;

SceneObjectPool::SceneObjectPool(std::string templateName, Node* parent)
    : templateName(std::move(templateName)), above(parent)
{
}

SceneObjectPool::~SceneObjectPool() { Clear(); }

Node* SceneObjectPool::Parent()
{
    // The holder has not been needed yet, or was destroyed with its scene.
    if (!holder) holder = (above ? above.Get() : engine::Scene::Root())->AddChild(templateName);
    return holder.Get();
}

Node* SceneObjectPool::GetInstanceActiveFalse()
{
    Node* node = nullptr;
    while (!node && !pool.empty()) {
        node = pool.front().Get();
        pool.pop_front();
    }
    if (!node) {
        node = engine::Templates::Make(templateName, Parent(), engine::Templates::Shown::No);
        if (!node) return nullptr;
        createInstance.Raise(node);
    }
    node->SetParent(Parent(), Node::Keep::Local);
    node->SetScale(1);
    outPutList[node] = node;
    engine::BeginLife(node);
    return node;
}

Node* SceneObjectPool::GetInstance()
{
    Node* node = GetInstanceActiveFalse();
    if (node) node->SetActive(true);
    return node;
}

void SceneObjectPool::RecycleInstance(Node* node)
{
    if (!outPutList.Remove(node)) {
        return Debug::LogError("非常非常非常致命的错误 ： 池子里的东西进行了二次回收" + node->Name());
    }
    node->SetActive(false);
    engine::EndLife(node);
    node->SetParent(Parent(), Node::Keep::Local);
    pool.push_back(node);
}

void SceneObjectPool::Clear()
{
    for (const auto& node : std::exchange(pool, {})) {
        if (node) node->Destroy();
    }
}

std::vector<Node*> SceneObjectPool::GetOutPoolList() const
{
    std::vector<Node*> all;
    for (const auto& [node, ref] : outPutList) {
        if (ref) all.push_back(node);
    }
    return all;
}
