#pragma once
#include "engine/Names.h"

// A mask between the map and the panels, which keeps the player from touching the map during an animation or request.
// It stays as long as any feature needs it: until each that has shown the mask closes it again or is destroyed.
class MapSceneMgr : public Component {
public:
    void Created() override;
    void Update() override;

    static void ShowFullSceneMask(const Owner* who);
    static void CloseFullSceneMask(const Owner* who);
    static void CloseFullSceneMask();  // even if features still need it

    Node* FIELD(fullSceneMask);
};
