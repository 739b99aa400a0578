#include "game/features/boss-war/LeagueBossItem.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/AllianceDamageRankingUICtrl.h"
#include "game/map/fights/Restraint.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/Words.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(LeagueBossItem, engine::VeliskWrapContentItem, bossItemButton, bossBack, bossIcon, typeIcon, nameText,
       progressBar, progressText, stateText, deadText, darkMask, stateImage, lockGroup, lockLevelText, rankButton)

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
