#pragma once
#include "game/ui/UIBase.h"

class NoviceWelfareContent;

// Shows newcomers their presents, once they have come far enough to use them.
class NoviceWelfareUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    Node* background = nullptr;
    Label* noviceWelfareTitle = nullptr;
    Button* closeButton = nullptr;
    NoviceWelfareContent* content = nullptr;
};
