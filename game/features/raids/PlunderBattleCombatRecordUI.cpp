#include "game/features/raids/PlunderBattleCombatRecordUI.h"

#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/purse/ComUtil.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

using enum BattleCombatRecordEnum;

// A row in the history of raids: the other player with his dragons, the result, and the button for another fight.
class BattleCombatRecordItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Show(const PlunderHistory& raid, BattleCombatRecordEnum type);
    Event<const PlunderHistory&> Event_OnAttackAgainButtonClick;

private:
    void ShowPrice();

    AvatarComponent* FIELD(avatarComponent);
    Label *FIELD(platerNameText), *FIELD(plunderScoreText), *FIELD(plunderTimerText);
    std::vector<Image*> FIELD(monsterNullmageList), FIELD(monsterIconImageList);
    std::vector<CommonItemFrame*> FIELD(monsterGradeImageList);
    std::vector<Label*> FIELD(monsterLeveTextList);
    Image* FIELD(winOrFailImage);
    Label *FIELD(winOrFailText), *FIELD(addPlunderScoreText);
    Button* FIELD(attackAgainButton);
    Label *FIELD(attackAgainText), *FIELD(priceText);
    PlunderHistory data;
};
COMPONENT(BattleCombatRecordItem)

void BattleCombatRecordItem::Created()
{
    attackAgainButton->click.Add(this, [this] {
        if (data.win_flag) return Debug::Log("已经掠夺过该物体");
        Event_OnAttackAgainButtonClick.Raise(data);
    });
    PlayerData::Event_GoldChange().Add(this, [this](int32_t) { ShowPrice(); });
}

void BattleCombatRecordItem::Show(const PlunderHistory& raid, BattleCombatRecordEnum type)
{
    constexpr int32_t victoryText = 30000003, defeatText = 30000004, againText = 30000006, revengeText = 30000005;
    data = raid;
    bool isAttack = type == Attack, isGain = raid.trophy_change > 0;
    avatarComponent->ShowAvatar(raid.icon, raid.url_icon, raid.level);
    platerNameText->SetText(engine::RichText::Escape(raid.name));
    plunderScoreText->SetText(std::to_string(raid.trophy));
    plunderTimerText->SetText(SharedTexts::GetPlunderTimeStr(double(TimerMgr::GetSeconds() - raid.start_time)));
    for (size_t i = 0; i < monsterIconImageList.size(); i++) {
        const MapObjectData* row =
            i < raid.dragons.size() ? TableDataMgr::GetSingleMapObjectData(raid.dragons[i].typeId) : nullptr;
        monsterNullmageList[i]->node->SetActive(!row);
        for (Node* part :
             {monsterIconImageList[i]->node, monsterGradeImageList[i]->node, monsterLeveTextList[i]->node}) {
            part->SetActive(row);
        }
        if (!row) continue;
        monsterIconImageList[i]->sprite = SharedLooks::GetMonsterAvatar(row->id);
        monsterGradeImageList[i]->RefreshUI(row->id, {.monsterAvatar = true, .playAnimation = true});
        monsterLeveTextList[i]->SetText(std::to_string(row->level));
    }
    winOrFailImage->sprite =
        UISpriteAtlasMgr::LoadSprite(isGain ? "battle_win_bg" : "battle_failed_bg", AtlasDef::Invade);
    winOrFailText->SetText(isGain ? victoryText : defeatText);
    addPlunderScoreText->SetText(std::to_string(raid.trophy_change));
    addPlunderScoreText->SetColor(Color::Hex(raid.win_flag ? 0xF2F3E4 : 0xFE5E5E));
    attackAgainText->SetText(isAttack ? againText : revengeText);
    attackAgainButton->node->Find("ButtonAnimation")
        ->Get<Image>()
        ->SetColor(Color::Hex(raid.win_flag ? 0x6A6A6A : 0x914477));
    priceText->node->SetActive(!raid.win_flag);
    ShowPrice();
}

void BattleCombatRecordItem::ShowPrice()
{
    int32_t price = RaidPrivileges::PlunderFreeTimes() > 0 ? 0 : PlunderUIModel::PlunderCost();
    ComUtil::ShowPrice(DirectModificationDataID::Gold, price, priceText, PriceLook::TintedButton);
}

COMPONENT(PlunderBattleCombatRecordUI)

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
