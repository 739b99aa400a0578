#pragma once
#include "game/ui/UIBase.h"

class MonsterStage;

// Shows what an evolution has made, by its id, as int32_t.
class EvolutionGetRewardUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow(std::any parameter) override;

private:
    Node* outLine = nullptr;
    Button* okButton = nullptr;
    Label *titleText = nullptr, *desText = nullptr, *levelText = nullptr, *okButtonText = nullptr;
    Image *qualityIconImage = nullptr, *rewardIconImage = nullptr;
    MonsterStage* stage = nullptr;
};
