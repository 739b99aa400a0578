#pragma once
#include "engine/Names.h"

// What makes a map object the gate on a festival's map. It opens when the player may go on to the next chapter.
class FestivalPortal : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void OnTake() override;

    // Whether there is a next chapter and the festival has come as far as it asks. When that happens in play, the
    // player is taken there to see the gate open.
    void NextChapterChanged(bool isOpen);
    bool ProtalIsOn() const { return portalIsOn; }

private:
    void ProtalStatusChange(bool isOn);

    SpriteView* protalSprite = nullptr;
    Node* protalEffect = nullptr;
    bool portalIsOn = false;
};
