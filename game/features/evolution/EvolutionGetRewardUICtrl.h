#pragma once
#include "game/ui/UIBase.h"

class MonsterStage;

// Shows what an evolution has made.
class EvolutionGetRewardUICtrl : public UIBase {
public:
    static void Open(int32_t id);

private:
    void Fill(int32_t id);
    Label *FIELD(desText), *FIELD(levelText);
    Image *FIELD(qualityIconImage), *FIELD(rewardIconImage);
    MonsterStage* FIELD(stage);
};
