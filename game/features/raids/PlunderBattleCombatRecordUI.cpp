#include "game/features/raids/PlunderBattleCombatRecordUI.h"

#include "game/features/raids/BattleCombatRecordItem.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(PlunderBattleCombatRecordUI, Component, attackRecordButton, defenceRecordButton, layoutTransform, recordList)

using enum BattleCombatRecordEnum;

void PlunderBattleCombatRecordUI::Created()
{
    attackRecordButton->click.Add(this, [this] { Show(Attack); });
    defenceRecordButton->click.Add(this, [this] { Show(Defence); });
    recordList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<BattleCombatRecordItem>()->Event_OnAttackAgainButtonClick.Add(
            this, [](const PlunderHistory& raid) { PlunderUIModel::TakeRevenge(raid.enemy_id); });
    });
    recordList->Rows<BattleCombatRecordItem>([this](BattleCombatRecordItem& row, int32_t index) {
        row.Show(PlunderBattleCombatRecordModel::ListOf(currentState)[size_t(index)], currentState);
    });
    // A raid that the player has given up may be settled while this page is open.
    RaidVerdict::Event_PlunderResult().Add(this, [this](const EndedFight&) { Init(); });
}

void PlunderBattleCombatRecordUI::Init() { Show(currentState); }

void PlunderBattleCombatRecordUI::Show(BattleCombatRecordEnum type)
{
    currentState = type;
    auto showTab = [](Button* button, bool isOpen) {
        button->node->Find("ButtonAnimation")->Get<Image>()->sprite =
            UISpriteAtlasMgr::LoadSprite(isOpen ? "tab_button_1_active" : "tab_button_1_inactive", AtlasDef::Invade);
    };
    showTab(attackRecordButton, type == Attack);
    showTab(defenceRecordButton, type == Defence);
    const auto& raids = PlunderBattleCombatRecordModel::ListOf(type);
    layoutTransform->SetActive(raids.empty());
    recordList->RefreshWrapContent(int32_t(raids.size()), true);
    recordList->MoveToTargetPosition(0);
}
