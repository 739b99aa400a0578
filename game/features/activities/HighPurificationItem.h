#pragma once
#include "engine/Names.h"
#include "game/features/handbook/EvolutionModel.h"

namespace GameProto {
class Activity_Evolve_Monster;
}

// One evolution of an activity: who comes out of it, and how often it can be had. A tap leads to its window.
class HighPurificationItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init(int32_t activityID, const GameProto::Activity_Evolve_Monster& offer);

private:
    void OnEnvolveButtonClick();

    Label *levelText = nullptr, *rechargeProgressText = nullptr, *envolveNoReachText = nullptr,
          *envolveButtonText = nullptr;
    Image *iconImage = nullptr, *quaityImage = nullptr, *envolveButtonImage = nullptr;
    Button* envolveButton = nullptr;

    EvolutionMonsterShowInterfaceData data;
};
