#pragma once
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/ui/UIBase.h"

// The rewards of the handbook, those that can be had first.
class HandBookRewardUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    Node* outLine = nullptr;
    Button* closeButton = nullptr;
    ListView* content = nullptr;

private:
    void Refresh();

    HandBookRewardModel::List lines;  // the model makes new ones whenever somebody counts them
};
