#pragma once
#include "game/ui/UIBase.h"

class EvolutionSelectSwichItem;
class EvolutionShowMonsterInterface;

// The house of evolution: on the left the monsters that others can become, of one kind or of all, on the right the
// chosen one.
class EvolutionUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void RefreshUI();
    void RefreshList();
    void Select(int32_t index);

    Node* outLine = nullptr;
    Button *closeButton = nullptr, *matTipButton = nullptr, *monsterTipButton = nullptr;
    Label* matCountText = nullptr;
    std::vector<EvolutionSelectSwichItem*> selectSwichList;
    ListView* monsterContent = nullptr;
    EvolutionShowMonsterInterface* showMonsterInterface = nullptr;
};
