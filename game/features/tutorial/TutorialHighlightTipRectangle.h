#pragma once
#include "engine/Names.h"

// Darkens the screen but for a hole, which closes in on what the player is to touch. Touches beside it do nothing.
class TutorialHighlightTipRectangle : public Component {
public:
    void Bind(Binder& binder) override;
    void RefreshMask(Vec2 size);

    Image *dimLeft = nullptr, *dimRight = nullptr;  // those above and below are as wide as anything
    Image* hole = nullptr;                          // on while touches in the hole are for the tutorial
    Node* ring = nullptr;
};
