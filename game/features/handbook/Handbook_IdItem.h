#pragma once
#include "game/features/handbook/HandbookItem.h"

class Handbook_IdData;

// The card of one map object. Legendary cards turn over several times before they are revealed.
class Handbook_IdItem : public HandbookItemWithShadows {
public:
    void SetData(std::shared_ptr<Handbook_IdData> entry);
    const std::shared_ptr<Handbook_IdData>& Data() const { return data; }

    void FlipToFront();  // with a glow
    void SetActive(bool show) { contentObject->SetActive(show); }
    // Reveals a legendary card: `bg` darkens everything behind the card. When the card lands, `shakeObj` shakes, and
    // the rays of `illustration2` appear.
    Tween PlayHandbookIdItemUnlockAnim(Node* shakeObj, Node* illustration2, Image* bg);

    Node* FIELD(contentObject);  // everything that the card shows
    Image* FIELD(unlockBackground);
    Image* FIELD(rarityIcon);
    Label* FIELD(levelText);
    Node* FIELD(newUnlockVFX);
    Node* FIELD(nextImage);   // the arrow to the next card of the chain
    Node* FIELD(monsterDes);  // a dragon's powers, instead of a description
    Label *FIELD(dragonPower), *FIELD(combatPower);
    Node* FIELD(otherDes);
    Label* FIELD(describeText);

private:
    void RefreshUI();
    bool LeadsOn() const override { return false; }

    std::shared_ptr<Handbook_IdData> data;
};
