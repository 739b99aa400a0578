#pragma once
#include "engine/Names.h"
#include "engine/ui/Pointer.h"

enum class HandbookStatus;

// The base of all entries of the handbook: groups, chains and cards. An entry has three faces: for things that the
// player has never had, for things that wait to be opened by a tap, and for open ones.
class HandbookItem : public engine::VeliskWrapContentItem, public engine::PointerHandler {
public:
    bool Takes(engine::Pointer::Kind kind) const override;
    void OnPointer(const engine::Pointer& pointer) override;

    Event<> Event_OnItemClick;
    Tween PlayHandbookItemUnlockAnim();

    void FlipToFront();  // shows the open face at once
    void FlipToBack();

    Node* FIELD(unlockContent);
    Image* FIELD(itemImage);
    Label* FIELD(nameText);
    Node* FIELD(canClickContent);
    Group* FIELD(unlockTip);  // bursts when the entry opens
    Node* FIELD(unlockIcon);  // wobbles until the entry opens
    Node* FIELD(lockedContent);
    Image* FIELD(hiddenImage);  // silhouette of a thing that the player has never had

protected:
    void ShowFace(HandbookStatus status);
    void ShowPicture(int32_t object);
    virtual bool LeadsOn() const { return true; }  // a tap on the open face does something

private:
    Node* FaceToPress() const;

    HandbookStatus shown{};
    Tween unlockTipAnim;
};

// An entry with shadows: a chain or a card.
class HandbookItemWithShadows : public HandbookItem {
public:
    void ShowShadow();
    void HideShadow();

    std::vector<Node*> FIELD(shadows);
};
