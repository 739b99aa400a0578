#pragma once
#include "game/features/handbook/HandbookItem.h"

// The card of one thing. Legendary ones are turned over several times before they show what they are.
class Handbook_IdItem : public HandbookItem {
public:
    void FlipToFront();
    void FlipToBack();
    void ShowShadow();
    void HideShadow();

    void Bind(Binder& binder) override;
    Node* contentObject = nullptr;  // everything that the card shows
    Image* unlockBackground = nullptr;
    Image* rarityIcon = nullptr;
    Label* levelText = nullptr;
    Node* newUnlockVFX = nullptr;
    std::vector<Node*> shadows;
    Node* nextImage = nullptr;  // the arrow to the next card of the chain
};
