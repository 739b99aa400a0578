#pragma once
#include "engine/Names.h"

namespace engine {
class Skeleton;
}

// Shows a living dragon in a panel. It hovers, and attacks when the player taps it, if the node is a button.
class MonsterStage : public Component {
public:
    void Created() override;

    void Show(int32_t kind);
    void HoverAndAttack();  // attacks once, but hovers on and answers taps meanwhile

private:
    void PlayIdle();
    void Attack();

    Node* FIELD(modelHolder);
    engine::Skeleton* FIELD(currentMapObject);
    float FIELD(hoverFrom) = -30, FIELD(hoverBy) = 30;  // heights

    Tween floating;
    bool isPlayingAttackAnimation = false;
};
