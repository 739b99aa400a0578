#pragma once
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/ui/UIBase.h"

// The panel with the rewards of the handbook. Those that can be received come first.
class HandBookRewardUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    ListView* content = nullptr;

private:
    void Refresh();

    // Kept here, because HandBookRewardModel::CheckHaveReward replaces the rows of the model.
    HandBookRewardModel::List lines;
};
