#include "game/features/boss-war/LeagueBossPanel.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/AllianceDamageRankingUICtrl.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/squads/LineUpPage.h"
#include "game/map/fights/Restraint.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/Words.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UISpriteAtlasMgr.h"

using Model = LeagueBossUIModel;

// A row in the list of bosses. The player can tap the boss that is to be fought now, and can open the ranking by damage
// of that boss and of those that are dead.
class LeagueBossItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    // A new boss is shown as locked until `unlocks` plays the unlock animation.
    void Show(const LeagueBossItemData& boss, bool isNew, bool unlocks);
    Event<int32_t> Event_BossItemButtonClick;  // with the boss's level

private:
    void ShowState(BossState state);
    Routine PlayLockAnimation();

    Button* FIELD(bossItemButton);
    Image *FIELD(bossBack), *FIELD(bossIcon), *FIELD(typeIcon);
    Label* FIELD(nameText);
    VeliskSlider* FIELD(progressBar);
    Label *FIELD(progressText), *FIELD(stateText), *FIELD(deadText);
    Image *FIELD(darkMask), *FIELD(stateImage);
    Node* FIELD(lockGroup);
    Label* FIELD(lockLevelText);
    Button* FIELD(rankButton);

    LeagueBossItemData data;
    RoutineHandle unlocking;
};
COMPONENT(LeagueBossItem)

void LeagueBossItem::Created()
{
    bossItemButton->click.Add(this, [this] { Event_BossItemButtonClick.Raise(data.bossLevelData->id); });
    rankButton->click.Add(this, [this] {
        int32_t level = data.bossLevelData->id;
        AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_Click_Boss_Rank_Button, std::to_string(level));
        AllianceDamageRankingUICtrl::Open(AllianceDamageRankingType::Boss, level);
    });
}

void LeagueBossItem::Show(const LeagueBossItemData& boss, bool isNew, bool unlocks)
{
    bool goesOn = unlocking.Running() && data.bossLevelData == boss.bossLevelData;
    data = boss;
    if (goesOn) return;
    unlocking.Stop();
    int32_t level = boss.bossLevelData->id;
    nameText->SetText(Words::Stage, level);
    bossIcon->sprite = UISpriteAtlasMgr::LoadSprite(std::to_string(boss.data->bossId));
    typeIcon->sprite = SharedLooks::MonsterTypeSprite(Restraint::TypeOfFighter(boss.data->bossId));
    lockLevelText->SetText(Format("Lv.{0}", LeagueModel::GetUnlockLevel(level)));
    ShowState(isNew ? BossState::Locked : boss.state);
    if (!isNew || !unlocks) return;
    Debug::LogWarning("播放动画");
    unlocking = Run(PlayLockAnimation());
}

void LeagueBossItem::ShowState(BossState state)
{
    struct Look {
        int32_t text;
        Color words, bar;
    };
    constexpr Color gold = Color::Hex(0xFFCA28), grey = Color::Hex(0x838383), dusk = Color::Hex(0x826070);
    constexpr int32_t lockedText = 25500040, waitingText = 25500039, fightOnText = 25500038, beatenText = 25500037;
    constexpr Look looks[] = {
        // in the order of BossState
        {lockedText, dusk, dusk},
        {waitingText, grey, grey},
        {fightOnText, gold, Color::Hex(0xCD3E81)},
        {beatenText, gold, gold},
    };
    const Look& look = looks[size_t(state)];
    bool isDead = state == BossState::Dead, isLocked = state == BossState::Locked;
    bool isAttacking = state == BossState::Attacking;

    bossItemButton->interactable = isAttacking;
    rankButton->node->SetActive(isDead || isAttacking);
    bossBack->sprite = UISpriteAtlasMgr::LoadSprite(
        state == BossState::Waiting ? "League_Boss_item_grey" : "League_Boss_item", AtlasDef::LeagueUI);
    darkMask->node->SetActive(isDead || isLocked);
    stateImage->sprite =
        UISpriteAtlasMgr::LoadSprite(isDead ? "League_Boss_die" : "League_Boss_lock", AtlasDef::LeagueUI);
    lockGroup->SetActive(isLocked);

    float life = isDead ? 0 : isAttacking ? data.life : 1;
    progressBar->SetValueWithOutAnimation(isLocked ? 0 : life);
    progressBar->foreground->SetColor(look.bar);
    progressText->SetText(Format("{0}%", int32_t(life * 100)));
    progressText->SetColor(look.words);

    Label* words = isDead ? deadText : stateText;
    deadText->node->SetActive(isDead);
    stateText->node->SetActive(!isDead && !isLocked);
    words->SetText(look.text);
    stateText->SetColor(isAttacking ? gold : Color::Hex(0xDBDBDB));
    Tweens::Kill(stateText->node);
    stateText->node->SetScale(1);
    if (isAttacking) AnimMgr::PlayBreathAnimation(stateText->node, 1, 1.2f, 0.5f);
}

Routine LeagueBossItem::PlayLockAnimation()
{
    co_await Seconds(0.5f);
    AnimMgr::PlayShakeAnimation(stateImage->node, 0.6f, 8);
    co_await Seconds(0.6f);
    ShowState(data.state);
}

// The last page before a fight with a boss: the line-up, the type of dragon that beats the boss, and the price.
class LeagueBossReadyUI : public LineUpPage {
public:
    void Created() override;
    void Update() override;

    void Open();  // for the boss of LeagueBossUIModel::Chosen

protected:
    const LineUp& Members() const override { return LeagueBossReadyModel::BattleLineUpList(); }
    const LineUpCandidates& Candidates() const override { return LeagueBossReadyModel::Candidates(); }
    void Filter(MonsterType type) override { LeagueBossReadyModel::ShowMonsterTypeData(type); }
    bool Join(const LineUpDragon& dragon) override { return LeagueBossReadyModel::Join(dragon); }
    void Leave(const LineUpDragon& dragon) override { LeagueBossReadyModel::OnCancelLineUp(dragon); }
    Event<>& Renewed() override { return LeagueBossReadyModel::Event_RefreshBattleAndDefensiveUI(); }

private:
    void Fight();
    void Close() { PlayUIAnimation(node, UIAnimationEnum::Hide, UIAnimationDirEnum::PlayerSet); }

    Image* FIELD(restraintIcon);
    Label* FIELD(refreshTimeText);
    Button* FIELD(costGemButton);  // shown instead of conserveButton when the fight costs gems
    Label* FIELD(costGemText);
};
COMPONENT(LeagueBossReadyUI)

void LeagueBossReadyUI::Created()
{
    LineUpPage::Created();
    closeButton->click.Add(this, &LeagueBossReadyUI::Close);
    for (Button* button : {conserveButton, costGemButton}) {
        button->click.Add(this, [this] { LeagueBossReadyModel::Attack(Alive(this, [this] { Fight(); })); });
    }
}

void LeagueBossReadyUI::Update()
{
    int32_t price = LeagueBossReadyModel::GetCostDiamondCount(), timer = LeagueBossReadyModel::AttackRefreshTime();
    conserveButton->node->SetActive(price == 0);
    costGemButton->node->SetActive(price > 0);
    costGemText->SetText(Format("x{0}", price));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, price, costGemText);
    bool isWaiting = price > 0 && TimerMgr::IsTimerOpen(timer);
    refreshTimeText->node->SetActive(isWaiting);
    if (!isWaiting) return;
    std::string wait = SharedTexts::GetMajorTimeStr(TimerMgr::GetRemainTimeToInt(timer));
    constexpr int32_t freeAgainInText = 25500047;
    refreshTimeText->SetText(freeAgainInText, wait);
}

void LeagueBossReadyUI::Open()
{
    const LeagueBossItemData* boss = Model::Chosen();
    if (!boss) return;
    const MonsterType type = Restraint::TypeOfFighter(boss->data->bossId);
    restraintIcon->sprite = SharedLooks::MonsterTypeSprite(Restraint::GetRestraintType(type));
    LeagueBossReadyModel::InitData();  // the player may have renamed dragons meanwhile
    PlayUIAnimation(node, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet);
    Begin();
}

void LeagueBossReadyUI::Fight()
{
    Close();
    WorldWarMgr::InitLeagueBoss();
}

COMPONENT(LeagueBossPanel)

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
