#pragma once
#include "game/features/evolution/EvolutionModel.h"
#include "game/ui/UIBase.h"

class EvolutionShowMonsterInterface;

// Shows an evolution that an activity offers. Set ShowData before opening the panel.
class EvolutionActivityUICtrl : public UIBase {
public:
    static EvolutionMonsterShowInterfaceData& ShowData();
    static inline GameEvent<> Event_EvolutionSuccess;

    void OnCreate() override;
    void OnShow() override;

private:
    void RefreshButton();

    Button *FIELD(CloseButton), *FIELD(monsterTipButton);
    Label* FIELD(tipNoMatText);
    EvolutionShowMonsterInterface* FIELD(showMonsterInterface);
};
