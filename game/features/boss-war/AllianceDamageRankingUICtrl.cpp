#include "game/features/boss-war/AllianceDamageRankingUICtrl.h"

#include "engine/ui/RichText.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/AllianceDamageRankingModel.h"
#include "game/purse/MailRewardItem.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using Model = AllianceDamageRankingModel;

// A row in a ranking by damage: a member or an alliance, with the rewards for this place.
class AlliaceDamageRankingItem : public engine::VeliskWrapContentItem {
public:
    void Show(const AllianceDamageRankingItemData& data, AllianceDamageRankingType type);

private:
    Image *FIELD(lineBack), *FIELD(rankImage);
    Label* FIELD(rankText);
    AvatarComponent* FIELD(avatarComponent);
    Image* FIELD(leagueIcon);
    Label *FIELD(nameText), *FIELD(hurtText);
    std::vector<MailRewardItem*> FIELD(rewardTranList);
};
COMPONENT(AlliaceDamageRankingItem)

void AlliaceDamageRankingItem::Show(const AllianceDamageRankingItemData& data, AllianceDamageRankingType type)
{
    const Color medals[] = {Color::Hex(0xFFDC3B), Color::Hex(0xD5DEF1), Color::Hex(0xEC9C62)};
    bool hasMedal = data.index <= int32_t(std::size(medals));
    lineBack->node->SetActive(data.index % 2);
    rankImage->sprite = RaidGrades::GetRankSprite(data.index);
    rankImage->SetColor(hasMedal ? Color() : Color::Hex(0x914478));
    rankText->node->SetActive(!hasMedal);
    rankText->SetText(std::to_string(data.index));
    nameText->SetText(engine::RichText::Escape(data.name));
    hurtText->SetText(SharedTexts::IntToString(float(data.hurtValue)));
    hurtText->SetColor(hasMedal ? medals[data.index - 1] : Color());

    bool isMember = type == AllianceDamageRankingType::Boss;
    avatarComponent->node->SetActive(isMember);
    leagueIcon->node->SetActive(!isMember);
    if (isMember) avatarComponent->ShowAvatar(data.avatarAndFrame, data.avatarUrl);
    if (!isMember) leagueIcon->sprite = SharedLooks::GetLeagueIcon(data.allncIcon);

    for (size_t i = 0; i < rewardTranList.size(); i++) {
        rewardTranList[i]->node->SetActive(i < data.rewardList.size());
        if (i < data.rewardList.size()) rewardTranList[i]->Show(data.rewardList[i], false);
    }
}

COMPONENT(AllianceDamageRankingUICtrl)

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
