#include "game/features/boss-war/LeagueBossPanel.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/AllianceDamageRankingUICtrl.h"
#include "game/features/boss-war/LeagueBossItem.h"
#include "game/features/boss-war/LeagueBossReadyUI.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/tables/AllianceRows.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/UIAnimation.h"

using Model = LeagueBossUIModel;

FIELDS(LeagueBossPanel, Component, refreshTimeText, worldRankButton, bossHelpButton, bossList, leagueBossReadyUI)

void LeagueBossPanel::Created()
{
    worldRankButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_Click_Worldwide_Button);
        AllianceDamageRankingUICtrl::Open(AllianceDamageRankingType::Alliance);
    });
    bossHelpButton->click.Add(this, [] {
        constexpr int32_t helpTitle = 25500042, helpText = 25500043;
        DescribeUI::Open(helpTitle, helpText);
    });
    bossList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<LeagueBossItem>()->Event_BossItemButtonClick.Add(this, [this](int32_t level) {
            Model::SetUIItemIndex(level);
            leagueBossReadyUI->Open();
        });
    });
    bossList->Rows<LeagueBossItem>([this](LeagueBossItem& row, int32_t index) {
        const LeagueBossItemData& boss = Model::AllLeagueBossItemDataList()[size_t(index)];
        bool isNew = LeagueModel::DisplayLevelUp() && LeagueModel::GetPlayAnimation(boss.bossLevelData->id);
        row.Show(boss, isNew, playAnimation);
    });
    Model::Event_NewDataCome().Add(this, [this] {
        if (!node->IsActiveInTree()) return;
        if (playAnimation) Debug::Log("如果此次刷新需要展示联盟升级动画");
        RefreshList();
        bossList->MoveToTargetPosition(playAnimation ? LeagueModel::GetMoveIndex() : Model::GetIsAttackingBoss());
        if (std::exchange(playAnimation, false)) LeagueModel::ConfirmLevelUp();
    });
}

void LeagueBossPanel::Update()
{
    int32_t timer = Model::RefreshTime();
    if (!TimerMgr::IsTimerOpen(timer)) return;
    refreshTimeText->SetText(SharedTexts::GetMajorTimeStr(TimerMgr::GetRemainTimeToInt(timer)));
}

void LeagueBossPanel::ShowUI()
{
    Model::LoadServerData();
    // Until the server answers, the bosses are shown as they were. The unlock animation waits for the answer, which
    // tells which bosses are unlocked now.
    bool unlocks = std::exchange(playAnimation, false);
    RefreshList();
    playAnimation = unlocks;
}

void LeagueBossPanel::CloseWindows() { HideUIAnimation(leagueBossReadyUI->node); }

void LeagueBossPanel::PlayUnlockAnimation() { playAnimation = true; }

void LeagueBossPanel::RefreshList()
{
    bossList->RefreshWrapContent(int32_t(Model::AllLeagueBossItemDataList().size()), true);
}
