#pragma once
#include "engine/scene/Component.h"

class UIBase;

// Each map comes and goes with the screen that belongs to it, be it the island's, a chapter's or the festival's. What
// the player does there is passed on to those who count it.
class ScreenMaps : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Update() override;

private:
    void ScreenShown(const UIBase& screen);
    void ScreenHidden(const UIBase& screen);
};
