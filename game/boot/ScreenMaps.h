#pragma once
#include "engine/scene/Component.h"

class UIBase;

// Builds the map that belongs to a screen when the screen is shown, and removes it when the screen is hidden: the
// island's, a chapter's, the festival's. Also sets the rules of these maps, and stops a raid or a chapter while the
// player is away.
class ScreenMaps : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Update() override;

private:
    void OnScreenShown(const UIBase& screen);
    void OnScreenHidden(const UIBase& screen);

    uint32_t standstill = 0;  // holds the time scale while WaitsForPlayer()
};
