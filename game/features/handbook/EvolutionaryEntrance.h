#pragma once
#include "engine/Names.h"

// The shrine off the coast in which monsters evolve. From the level on that opens it, a hand points there until the
// first visit.
class EvolutionaryEntrance : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Open();

private:
    void PlayerLevelChanged();

    Node *content = nullptr, *evolutionaryHand = nullptr;
};
