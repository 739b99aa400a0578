#include "game/presentation/ParticleSystem_2DMgr.h"

#include <deque>

namespace {

struct State {
    Dict<std::string, std::deque<Ref<Node>>> objectPool;  // hidden pictures, by the name of their template
};
PerGame<State> S;

}  // namespace

Node* ParticleSystem_2DMgr::GetOneElement(const Node& particleTemplate)
{
    auto& pool = S().objectPool[particleTemplate.Name()];
    while (!pool.empty()) {
        Ref<Node> element = pool.front();
        pool.pop_front();
        if (element) return element.Get();
    }
    return Templates::Copy(&particleTemplate, particleTemplate.Parent(), Templates::Shown::No);
}

void ParticleSystem_2DMgr::RecycleOneElement(Node* element)
{
    element->SetActive(false);
    S().objectPool[element->Name()].push_back(element);
}
