#pragma once
#include "engine/Names.h"

// Makes a map object the gate on an island of the large festival. It lights up when the player may enter the next
// island.
class FestivalPortal : public Component {
public:
    void Created() override;
    void OnTake() override;

    // isOpen: there is a next island, and the player's festival level unlocks it. When the gate opens during play, the
    // camera moves there first, as soon as the player sees the map and holds nothing.
    void NextChapterChanged(bool isOpen);
    bool ProtalIsOn() const { return portalIsOn; }

private:
    Routine OpenInSight();
    void ProtalStatusChange(bool isOn);

    SpriteView* protalSprite = nullptr;
    Node* protalEffect = nullptr;
    bool portalIsOn = false;
    RoutineHandle opening;
};
