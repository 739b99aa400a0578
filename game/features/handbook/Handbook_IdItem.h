#pragma once
#include "game/features/handbook/HandbookItem.h"

class Handbook_IdData;

// The card of one thing. Legendary ones are turned over several times before they show what they are.
class Handbook_IdItem : public HandbookItem {
public:
    void Bind(Binder& binder) override;

    void SetData(std::shared_ptr<Handbook_IdData> entry);
    const std::shared_ptr<Handbook_IdData>& Data() const { return data; }

    void FlipToFront();
    void FlipToBack();
    void ShowShadow();
    void HideShadow();
    void SetActive(bool show) { contentObject->SetActive(show); }
    // The long way, for legendary ones: before a dark background, and the table shakes where they land.
    Tween PlayHandbookIdItemUnlockAnim(Node* shakeObj, Node* illustration2, Image* bg);

    Node* contentObject = nullptr;  // everything that the card shows
    Image* unlockBackground = nullptr;
    Image* rarityIcon = nullptr;
    Label* levelText = nullptr;
    Node* newUnlockVFX = nullptr;
    std::vector<Node*> shadows;
    Node* nextImage = nullptr;   // the arrow to the next card of the chain
    Node* monsterDes = nullptr;  // for dragons, instead of words
    Label *dragonPower = nullptr, *combatPower = nullptr;
    Node* otherDes = nullptr;
    Label* describeText = nullptr;

private:
    void RefreshUI();
    bool LeadsOn() const override { return false; }

    std::shared_ptr<Handbook_IdData> data;
};
