#include "game/features/evolution/EvolutionActivityUICtrl.h"

#include "game/features/evolution/EvolutionShowMonsterInterface.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/BackpackModel.h"

COMPONENT(EvolutionActivityUICtrl)

namespace {

struct State {
    EvolutionMonsterShowInterfaceData showData;  // what the offered evolution takes and gives
};
PerGame<State> S;
}  // namespace

EvolutionMonsterShowInterfaceData& EvolutionActivityUICtrl::ShowData() { return S().showData; }

void EvolutionActivityUICtrl::OnCreate()
{
    CloseButton->click.Add(this, [this] {
        if (!showMonsterInterface->IsEvolving()) ShrinkAway();
    });
    monsterTipButton->click.Add(this, [] { MapObjectMsgUI::Open(ShowData().addItem.id); });
    BackpackModel::Event_OneBackpackItemChanged().Add(this, [this](int32_t, int32_t) {
        EvolutionModel::EvolutionStateChange();
        RefreshButton();
    });
}

void EvolutionActivityUICtrl::OnShow()
{
    UIBase::OnShow();
    showMonsterInterface->InitData(NetAPIDef::eCTS_CMD_ACT_EVOLVE_MONSTER, ShowData(), [this] {
        RefreshButton();
        Event_EvolutionSuccess().Raise();
    });
    RefreshButton();
}

void EvolutionActivityUICtrl::RefreshButton()
{
    bool isReady = showMonsterInterface->ShowEvolutionButton();
    showMonsterInterface->EnvloveButton->node->SetActive(isReady);
    tipNoMatText->node->SetActive(!isReady);
}
