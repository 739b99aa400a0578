#pragma once
#include "engine/Names.h"
#include "game/map/widgets/HotSpot.h"

// The shrine off the coast that opens the evolution panel. When the player has reached the level for it, the
// camera moves there once, and a hand points at it until a finger leaves the screen.
class EvolutionaryEntrance : public HotSpot {
public:
    void Created() override;
    void Tapped() override;

private:
    bool IsToBeShown() const;
    Routine ShowOnce();
    void EvolutionaryHandHide();

    Node *FIELD(content), *FIELD(gate), *FIELD(evolutionaryHand);
};
