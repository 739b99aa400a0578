#pragma once
#include "engine/Names.h"

// Switches for what a maker wants on for a while, all off. No code asks them at present; whoever tries something lets
// it ask one. ./play --panel DebugUI
class DebugUI : public Component {
public:
    void Bind(Binder& binder) override;

    Toggle *UseRemoteAssetServer = nullptr, *UseGMAttack = nullptr, *SkipUrgentAnnouncement = nullptr;
};
