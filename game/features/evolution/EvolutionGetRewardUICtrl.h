#pragma once
#include "game/ui/UIBase.h"

class MonsterStage;

// Shows what an evolution has made.
class EvolutionGetRewardUICtrl : public UIBase {
public:
    static void Open(int32_t id);

    void Bind(Binder& binder) override;

private:
    void Fill(int32_t id);
    Label *desText = nullptr, *levelText = nullptr;
    Image *qualityIconImage = nullptr, *rewardIconImage = nullptr;
    MonsterStage* stage = nullptr;
};
