#pragma once
#include "game/ui/UIBase.h"

class MonsterStage;

// Shows what an evolution has made.
class EvolutionGetRewardUICtrl : public UIBase {
public:
    static void Open(int32_t id);

    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    void Fill(int32_t id);
    Node* outLine = nullptr;
    Button* okButton = nullptr;
    Label *titleText = nullptr, *desText = nullptr, *levelText = nullptr, *okButtonText = nullptr;
    Image *qualityIconImage = nullptr, *rewardIconImage = nullptr;
    MonsterStage* stage = nullptr;
};
