#pragma once
#include "game/ui/UIBase.h"

class NoviceWelfareContent;

// The window with the welcome gifts for new players. It opens by itself when they reach a certain level.
class NoviceWelfareUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    NoviceWelfareContent* content = nullptr;
};
