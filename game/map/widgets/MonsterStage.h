#pragma once
#include "engine/Names.h"

namespace engine {
class Skeleton;
}

// Shows a living dragon in a panel. It hovers, and attacks when the player taps it, if the node is a button.
class MonsterStage : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(int32_t kind);
    void HoverAndAttack();  // attacks once, but hovers on and answers taps meanwhile

private:
    void PlayIdle();
    void Attack();

    Node* modelHolder = nullptr;
    engine::Skeleton* currentMapObject = nullptr;
    float hoverFrom = -30, hoverBy = 30;  // heights

    Tween floating;
    bool isPlayingAttackAnimation = false;
};
