#pragma once
#include "game/ui/UIBase.h"

class EvolutionShowMonsterInterface;

// Shows again and again how an evolution works: first what it takes, then the dragon that comes out of it.
class EvolutionGudeUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    Button* CloseButton = nullptr;
    EvolutionShowMonsterInterface* showMonsterInterface = nullptr;
    Label *titleText = nullptr, *title2Text = nullptr, *monster2NameText = nullptr, *monster2LevelText = nullptr;
    Node *outLine = nullptr, *outLine2 = nullptr;

private:
    Routine Demonstrate();
    static void Swap(Node& next, Node& last);

    RoutineHandle demonstration;
};
