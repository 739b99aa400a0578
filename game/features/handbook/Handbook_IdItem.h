#pragma once
#include "game/features/handbook/HandbookItem.h"

class Handbook_IdData;

// The card of one map object. Legendary cards turn over several times before they are revealed.
class Handbook_IdItem : public HandbookItem {
public:
    void Bind(Binder& binder) override;

    void SetData(std::shared_ptr<Handbook_IdData> entry);
    const std::shared_ptr<Handbook_IdData>& Data() const { return data; }

    void FlipToFront();  // with a glow
    void SetActive(bool show) { contentObject->SetActive(show); }
    // Reveals a legendary card: `bg` darkens everything behind the card. When the card lands, `shakeObj` shakes, and
    // the rays of `illustration2` appear.
    Tween PlayHandbookIdItemUnlockAnim(Node* shakeObj, Node* illustration2, Image* bg);

    Node* contentObject = nullptr;  // everything that the card shows
    Image* unlockBackground = nullptr;
    Image* rarityIcon = nullptr;
    Label* levelText = nullptr;
    Node* newUnlockVFX = nullptr;
    Node* nextImage = nullptr;   // the arrow to the next card of the chain
    Node* monsterDes = nullptr;  // a dragon's powers, instead of a description
    Label *dragonPower = nullptr, *combatPower = nullptr;
    Node* otherDes = nullptr;
    Label* describeText = nullptr;

private:
    void RefreshUI();
    bool LeadsOn() const override { return false; }

    std::shared_ptr<Handbook_IdData> data;
};
