#include "game/features/alliance/LeagueUpgradePanel.h"

#include "game/core/Debug.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(LeagueUpgradePanel, Component, closeButton, okButton, memberOldText, memberNewText, technologyOldText,
       technologyNewText, bossOldText, bossNewText)

void LeagueUpgradePanel::Created()
{
    for (Button* button : {closeButton, okButton}) {
        button->click.Add(this, [this] {
            HideUIAnimation(node);
            Event_LeagueUpgradePanelClose.Raise();
        });
    }
}

void LeagueUpgradePanel::ShowUI(int32_t oldLevel, int32_t newLevel)
{
    Debug::LogFormat("{0}::::::{1}", oldLevel, newLevel);
    const LeagueLevelData* before = TableDataMgr::GetSingleLeagueLevelData(oldLevel);
    const LeagueLevelData* now = TableDataMgr::GetSingleLeagueLevelData(newLevel);
    if (!before || !now) return;
    memberOldText->SetText(Format("{0}", before->memberCeiling));
    memberNewText->SetText(Format("{0}", now->memberCeiling));
    constexpr int32_t levelText = 25500029;
    const std::string &technology = L10NMgr::GetText(levelText), &boss = L10NMgr::GetText(Words::Stage);
    technologyOldText->SetText(Format(technology, before->technologyCeiling));
    technologyNewText->SetText(Format(technology, now->technologyCeiling));
    bossOldText->SetText(Format(boss, before->bossLevelCeiling));
    bossNewText->SetText(Format(boss, now->bossLevelCeiling));
    if (!node->IsActive()) PlayUIAnimation(node, UIAnimationEnum::Appear);
}
