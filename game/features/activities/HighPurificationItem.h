#pragma once
#include "engine/Names.h"
#include "game/features/evolution/EvolutionModel.h"

namespace GameProto {
class Activity_Evolve_Monster;
}

// An evolution that an activity offers: the dragon that comes out of it, how often the player has used the offer, and
// how often he may. Its button opens the window of the evolution.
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
    int32_t left = 0;  // how often the player may still use the offer
};
