#include "game/presentation/ParticleSystem_2DMgr.h"

#include <deque>

namespace {

struct State {
    Dict<std::string, std::deque<Ref<Node>>> resting;  // hidden pictures, by the name of their template
};
PerGame<State> S;

}  // namespace

Node* ParticleSystem_2DMgr::GetOneElement(const Node& particleTemplate)
{
    auto& resting = S().resting[particleTemplate.Name()];
    while (!resting.empty()) {
        Ref<Node> element = resting.front();
        resting.pop_front();
        if (element) return element.Get();
    }
    return Templates::Copy(&particleTemplate, particleTemplate.Parent(), Templates::Shown::No);
}

void ParticleSystem_2DMgr::RecycleOneElement(Node* element)
{
    element->SetActive(false);
    S().resting[element->Name()].push_back(element);
}
