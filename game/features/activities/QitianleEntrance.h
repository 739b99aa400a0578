#pragma once
#include "engine/Names.h"
#include "game/map/input/HotSpot.h"

namespace engine {
class Skeleton;
}

// The statue off the coast where the seven-day event is entered, with seven lights that dance while something waits to
// be claimed. On the first day the camera looks there for a while, and a hand points to it.
class QitianleEntrance : public HotSpot {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void Tapped() override;

private:
    void Guide();
    Routine LookThere();

    Node *content = nullptr, *hand = nullptr;
    engine::Skeleton* statue = nullptr;
};
