#pragma once
#include "game/ui/UIBase.h"

// Celebrates a new VIP level for a few seconds.
class VIPLevelUpUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    bool GoBack() override { return true; }  // the celebration closes by itself

private:
    Routine Celebrate();

    Node *panel = nullptr, *light1 = nullptr, *light2 = nullptr;
    Image* vipImage = nullptr;
    Label* vipMountText = nullptr;
    RoutineHandle celebration;
};
