#include "game/features/boss-war/LeagueBossReadyUI.h"

#include <network.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/boss-war/LeagueWarReport.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/map/fights/Restraint.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;
using Model = LeagueBossReadyModel;

FIELDS(LeagueBossReadyUI, LineUpPage, restraintIcon, refreshTimeText, costGemButton, costGemText)

void LeagueBossReadyUI::Created()
{
    LineUpPage::Created();
    closeButton->click.Add(this, &LeagueBossReadyUI::Close);
    conserveButton->click.Add(this, &LeagueBossReadyUI::ClientRequest_LeagueAttackBoss);
    costGemButton->click.Add(this, [this] {
        if (attackRequest.IsUnderWay()) return;
        if (PlayerData::CurrentGem() < Model::GetCostDiamondCount()) return ShopUICtrl::Open(ShopTag::PaidGoodsShop);
        ClientRequest_LeagueAttackBoss();
    });
}

const LineUp& LeagueBossReadyUI::Members() const { return Model::BattleLineUpList(); }
const LineUpCandidates& LeagueBossReadyUI::Candidates() const { return Model::Candidates(); }
void LeagueBossReadyUI::Filter(MonsterType type) { Model::ShowMonsterTypeData(type); }
bool LeagueBossReadyUI::Join(const LineUpDragon& dragon) { return Model::Join(dragon); }
void LeagueBossReadyUI::Leave(const LineUpDragon& dragon) { Model::OnCancelLineUp(dragon); }

Event<>& LeagueBossReadyUI::Renewed() { return Model::Event_LineUpRenewed(); }

void LeagueBossReadyUI::Update()
{
    int32_t price = Model::GetCostDiamondCount(), timer = Model::AttackRefreshTime();
    conserveButton->node->SetActive(price == 0);
    costGemButton->node->SetActive(price > 0);
    costGemText->SetText(Format("x{0}", price));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, price, costGemText);
    bool isWaiting = price > 0 && TimerMgr::IsTimerOpen(timer);
    refreshTimeText->node->SetActive(isWaiting);
    if (!isWaiting) return;
    std::string wait = SharedTexts::GetMajorTimeStr(TimerMgr::GetRemainTimeToInt(timer));
    refreshTimeText->SetText(Format(L10NMgr::GetText(25500047), wait));
}

void LeagueBossReadyUI::Open()
{
    const LeagueBossItemData* boss = LeagueBossUIModel::Chosen();
    if (!boss) return;
    restraintIcon->sprite = SharedLooks::MonsterTypeSprite(Restraint::GetRestraintType(MonsterType(boss->data->type)));
    Model::InitData();  // some dragons may have new names
    PlayUIAnimation(node, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet);
    Begin();
}

// The price goes along, for it may change until the answer is here.
void LeagueBossReadyUI::ClientRequest_LeagueAttackBoss()
{
    if (CountOf(Members()) == 0) return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(Words::ChooseADragon));
    int32_t level = LeagueBossUIModel::UIItemIndex();
    if (attackRequest.IsUnderWay()) return;
    if (Model::GoOn(level)) return Fight();
    int32_t price = Model::GetCostDiamondCount();
    BossAttack attack{
        .level = level, .gems = price, .gemsBefore = PlayerData::CurrentGem(), .attacksBefore = Model::AttackCount()};
    LeagueWarReport::Begin(attack);
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_ATTACK);
    event.set_attack_level(uint32_t(level));
    event.set_use_diamond(uint32_t(price));
    auto answered = [this, attack, price](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome == Outcome::Lost) return Model::KeepForLater(attack);
        if (reply.status() != GAME_COMMON_STATUS_SUCCESS) {
            LeagueWarReport::Forget();
            if (outcome == Outcome::Yes) PaidRequest::GiveBack({DirectModificationDataID::Gem, price});
            bool isDead = reply.status() == GAME_COMMON_STATUS_BOSS_ALREADY_DEAD ||
                          reply.status() == GAME_COMMON_STATUS_BOSS_DEAD;
            isDead ? AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(Words::BossIsBeaten))
                   : void(LeagueModel::HasAgreed(Outcome::No));
            return LeagueBossUIModel::LoadServerData();
        }
        if (price > 0) {
            AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeAttack_Count_For_Diamond,
                                            std::to_string(reply.boss_data().boss_id()));
            AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeAttack_Use_Diamond_Count, std::to_string(price));
        }
        BossAttack begun = attack;
        begun.hasBegun = true;
        LeagueWarReport::Begin(begun);
        // He has left, and may be in another fight, or has sent all his dragons away.
        if (!UIMgr::IsOpen(UIDef::LeagueUI) || CountOf(Members()) == 0) {
            Model::KeepForLater(begun);
            return LeagueBossUIModel::LoadServerData();
        }
        LeagueWarModel::SetBossLevelData(reply.boss_data(), price);
        Fight();
    };
    attackRequest.Send<Alliance_boss_level_response>(this, NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, &event,
                                                     {DirectModificationDataID::Gem, price}, answered);
}

void LeagueBossReadyUI::Fight()
{
    Close();
    WorldWarMgr::InitLeagueBoss();
}

void LeagueBossReadyUI::Close() { PlayUIAnimation(node, UIAnimationEnum::Hide, UIAnimationDirEnum::PlayerSet); }
