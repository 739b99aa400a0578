#pragma once
#include "game/ui/UIBase.h"

class EvolutionShowMonsterInterface;

// Demonstrates an evolution in a loop: first the dragons and materials that it takes, then the resulting dragon.
class EvolutionGudeUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    bool GoBack() override { return UIBase::GoBack(), true; }  // the button comes and goes

    Button* CloseButton = nullptr;
    EvolutionShowMonsterInterface* showMonsterInterface = nullptr;
    Label *monster2NameText = nullptr, *monster2LevelText = nullptr;
    Node *outLine = nullptr, *outLine2 = nullptr;

private:
    Routine Demonstrate();
    static void Swap(Node& next, Node& last);

    RoutineHandle demonstration;
};
