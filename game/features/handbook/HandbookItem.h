#pragma once
#include "engine/Names.h"
#include "engine/ui/Pointer.h"

enum class HandbookStatus;

// The base of all entries of the handbook: groups, chains and cards. An entry has three faces: for things that the
// player has never had, for things that wait to be opened by a tap, and for open ones.
class HandbookItem : public engine::VeliskWrapContentItem, public engine::PointerHandler {
public:
    void Bind(Binder& binder) override;
    bool Takes(engine::Pointer::Kind kind) const override;
    void OnPointer(const engine::Pointer& pointer) override;

    Event<> Event_OnItemClick;
    Tween PlayHandbookItemUnlockAnim();

    void FlipToFront();  // shows the open face at once
    void FlipToBack();
    void ShowShadow();
    void HideShadow();

    Node* unlockContent = nullptr;
    Image* itemImage = nullptr;
    Label* nameText = nullptr;
    Node* canClickContent = nullptr;
    Group* unlockTip = nullptr;  // bursts when the entry opens
    Node* unlockIcon = nullptr;  // wobbles until the entry opens
    Node* lockedContent = nullptr;
    Image* hiddenImage = nullptr;  // silhouette of a thing that the player has never had
    std::vector<Node*> shadows;    // only chains and cards have some

protected:
    void ShowFace(HandbookStatus status);
    void ShowPicture(int32_t object);
    virtual bool LeadsOn() const { return true; }  // a tap on the open face does something

private:
    Node* FaceToPress() const;

    HandbookStatus shown{};
    Tween unlockTipAnim;
};
