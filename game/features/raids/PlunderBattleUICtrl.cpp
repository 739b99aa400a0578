#include "game/analytics/AnalyticsModel.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/PlunderSettlementUI.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/squads/LeagueBossInProgressItem.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using OpenMode = PlunderSettlementUI::OpenMode;

// The panel over a duel in the arena, with the dragons of both sides. It closes when the server has settled the duel
// and the result is shown.
class PlunderBattleUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    Button* FIELD(helpButton);
    std::vector<LeagueBossInProgressItem*> FIELD(allPlunderList), FIELD(enemyList);
};
COMPONENT(PlunderBattleUICtrl)

void PlunderBattleUICtrl::OnCreate()
{
    helpButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_LINEUP_RESTRAINT_BATTLE);
        UIMgr::ShowUI(UIDef::PlunderAttributeInterUI);
    });
    for (LeagueBossInProgressItem* card : enemyList) {
        card->node->GetWithin<VeliskSlider>()->foreground->SetColor(Color::Hex(0xEE4450));
    }
    RaidVerdict::Event_PlunderResult().Add(this, [this](const EndedFight& fight) {
        if (!fight.isDuel || fight.isCutOff) return;
        if (UIMgr::IsOpen(UIDef::PlunderAttributeInterUI)) UIMgr::HideUI(UIDef::PlunderAttributeInterUI);
        PlunderSettlementUI::Open(OpenMode::Arena);
        Hide();
    });
    PlunderSettlementUI::Event_ReturnPlunderUIButtonClick().Add(this, [](OpenMode mode) {
        if (mode == OpenMode::Arena) WorldWarMgr::Recovery();
    });
}

void PlunderBattleUICtrl::OnShow()
{
    UIBase::OnShow();
    for (size_t i = 0; i < squadSize; i++) {
        allPlunderList[i]->SetData(PlunderUIModel::BattleLineUpList()[i]);
        enemyList[i]->SetData(PlunderInProgressModel::EnemyList()[i]);
    }
}
