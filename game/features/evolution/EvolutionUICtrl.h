#pragma once
#include "game/ui/UIBase.h"

class EvolutionShowMonsterInterface;

// The evolution panel: on the left the list of evolutions, on the right the selected one.
class EvolutionUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void RefreshUI();
    void RefreshList();
    void Select(int32_t index);

    Button *closeButton = nullptr, *matTipButton = nullptr, *monsterTipButton = nullptr;
    Label* matCountText = nullptr;
    ListView* monsterContent = nullptr;
    EvolutionShowMonsterInterface* showMonsterInterface = nullptr;
};
