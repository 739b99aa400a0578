#pragma once
#include "engine/Names.h"

namespace engine {
class Skeleton;
}

// Where a monster stands in a panel, alive: it hovers, and attacks when it is touched. The node is its button.
class MonsterStage : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(int32_t kind);
    void Attack();

private:
    void PlayIdle();

    Node* modelHolder = nullptr;
    engine::Skeleton* currentMapObject = nullptr;

    Tween floating;
    bool isPlayingAttackAnimation = false;
};
