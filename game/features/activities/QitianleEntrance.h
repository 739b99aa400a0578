#pragma once
#include "engine/Names.h"
#include "game/map/widgets/HotSpot.h"

namespace engine {
class Skeleton;
}

// The statue off the coast that opens the seven-day event. Its seven lights dance while the player can claim something.
// When the event is first open to a player, the camera moves to the statue, and a hand points to it.
class QitianleEntrance : public HotSpot {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void Tapped() override;

private:
    void Guide();
    Routine LookThere();

    Node *content = nullptr, *qitianleHand = nullptr;
    engine::Skeleton* statue = nullptr;
};
