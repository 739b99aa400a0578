#include "game/features/boss-war/AllianceDamageRankingUICtrl.h"

#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/AlliaceDamageRankingItem.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using Model = AllianceDamageRankingModel;

FIELDS(AllianceDamageRankingUICtrl, UIBase, titleText, rewardDescribe, timeGroup, timeText, paper, rankTitle, nameTitle,
       hurtTitle, rewardTitle, rankList, emptyTip, emptyText)

void AllianceDamageRankingUICtrl::Open(AllianceDamageRankingType type, int32_t bossLevel)
{
    bool isOfBoss = type == AllianceDamageRankingType::Boss;
    isOfBoss ? Model::RequestPlayerDamageRankData(bossLevel) : Model::RequestAllianceDamageRankData();
    auto* panel = UIMgr::ShowUI<AllianceDamageRankingUICtrl>(UIDef::AllianceDamageRankingUI);
    if (panel) panel->InitData(type, bossLevel);
}

void AllianceDamageRankingUICtrl::OnCreate()
{
    rankList->Rows<AlliaceDamageRankingItem>(
        [this](AlliaceDamageRankingItem& row, int32_t index) { row.Show(Ranking()[size_t(index)], type); });
    Model::Event_AllianceDamageRankRefresh().Add(this, [this](int32_t level) {
        if (level == bossLevel) RefreshUI();
    });
}

void AllianceDamageRankingUICtrl::Update()
{
    int32_t timer = Model::AllianceRankEndTimer();
    bool isOn = TimerMgr::IsTimerOpen(timer);
    timeText->SetText(isOn ? SharedTexts::GetBlackTimeStr(TimerMgr::GetRemainTimeToInt(timer)) : "--:--");
}

void AllianceDamageRankingUICtrl::InitData(AllianceDamageRankingType ranking, int32_t level)
{
    type = ranking;
    bossLevel = level;
    bool isOfBoss = type == AllianceDamageRankingType::Boss;
    rewardDescribe->SetActive(isOfBoss);
    timeGroup->SetActive(!isOfBoss);
    Anchored.y.set(*titleText->node, isOfBoss ? 248 : 256);
    constexpr int32_t firstBossText = 25500049, firstAllianceText = 25500056;
    int32_t text = isOfBoss ? firstBossText : firstAllianceText;  // the labels have successive text ids
    for (Label* label : {rankTitle, nameTitle, hurtTitle, rewardTitle, emptyText}) {
        label->SetText(text++);
    }
    paper->sprite = UISpriteAtlasMgr::LoadSprite(isOfBoss ? "alliancedamageranking_maskbg_Boss"
                                                          : "alliancedamageranking_maskbg_Alliance");
    RefreshUI();
    rankList->MoveTargetToCenter(0);
    // The ranking of alliances is called empty only after the server's answer.
    if (!isOfBoss) emptyTip->SetActive(false);
}

const Model::Ranking& AllianceDamageRankingUICtrl::Ranking() const
{
    return type == AllianceDamageRankingType::Boss ? Model::PlayerDamageRank(bossLevel)
                                                   : Model::AlliaceDamageRankList();
}

void AllianceDamageRankingUICtrl::RefreshUI()
{
    rankList->RefreshWrapContent(int32_t(Ranking().size()), true);
    emptyTip->SetActive(Ranking().empty());
}
