#include "game/features/boss-war/LeagueWarReport.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/boot/GameMgr.h"
#include "game/core/ComUtil.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/shop/BackpackModel.h"
#include "game/features/squads/HurtInformationModel.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"

using namespace GameProto;

namespace {

struct Attack {
    int32_t userId = 0, bossId = 0;
    Alliance_boss_level_event result;
    uint64_t hurtBefore = 0;
    std::vector<CommonRewardData> rewards;
};

struct State : Owner {
    std::vector<CommonRewardData> rewardDataList;
    Request request;
};
PerGame<State> S;

// Only what is given to an island that stands is still there afterwards.
bool IsAtHome() { return GameMgr::IsOnline() && OnIsland() && !MapMgr::IsMapInitialzeLoading(); }

Routine Grant(Attack attack)
{
    co_await Until(IsAtHome);
    if (PlayerData::UserID() != attack.userId) co_return;
    ComUtil::AddPlayerData(attack.rewards, {.isReported = true});
    for (const CommonRewardData& reward : attack.rewards) {
        if (reward.rewardID != DirectModificationDataID::UnionCurrency) continue;
        BackpackModel::RequestServerUpdate(reward.rewardID, reward.rewardCount);
    }
}

void Answered(const Attack& attack, const Alliance_boss_level_response& reply)
{
    std::string boss = std::to_string(attack.bossId);
    if (reply.status() == GAME_COMMON_STATUS_SUCCESS) {
        QitianleModel::UpdateTaskProGress(Qitianle_TaskType::AttackAllianceBoss);
        if (reply.boss_data().is_dead()) {
            AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeKill, boss);
            LeagueModel::ClientRequest_OwnerLeagueData();  // which may have reached its next level by this
        }
    } else if (reply.status() == GAME_COMMON_STATUS_BOSS_ALREADY_DEAD ||
               reply.status() == GAME_COMMON_STATUS_BOSS_DEAD) {
        AnimMgr::PlayThirdLevelTip("联盟Boss已经死亡");
    }
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeAttack_Count, boss);
    LeagueBossUIModel::LoadServerData();
    S().Run(Grant(attack));
}

void ClientRequest_LeagueAttackBoss(Attack attack);

// Whether the server has counted it although nobody heard so, or can do nothing with it any more.
bool IsOver(const Attack& attack, const Boss_level_data& boss)
{
    return boss.is_dead() || !attack.result.attack_value() || LeagueWarReport::HurtOf(boss) > attack.hurtBefore;
}

// A fight is told of once: first the player sees how the boss is.
Routine AskAgain(Attack attack)
{
    auto canAsk = [] { return IsAtHome() && !S().request.IsUnderWay(); };
    co_await Until(canAsk);
    if (PlayerData::UserID() != attack.userId) co_return;
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_GET_DATA);
    auto answered = [attack](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome == Outcome::Lost) return void(S().Run(AskAgain(attack)));
        const auto& bosses = reply.data().level_list();
        auto boss = std::ranges::find(bosses, attack.result.attack_level(), &Boss_level_data::level);
        if (boss == bosses.end() || !IsOver(attack, *boss)) return ClientRequest_LeagueAttackBoss(attack);
        Alliance_boss_level_response counted;
        counted.set_status(GAME_COMMON_STATUS_SUCCESS);
        *counted.mutable_boss_data() = *boss;
        Answered(attack, counted);
    };
    S().request.Send<Alliance_boss_level_response>(&S(), NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, &event, answered);
}

void ClientRequest_LeagueAttackBoss(Attack attack)
{
    auto answered = [attack](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome != Outcome::Lost) return Answered(attack, reply);
        S().Run(AskAgain(attack));
    };
    // Whoever fights again at once does not wait for the last answer.
    Request().Send<Alliance_boss_level_response>(&S(), NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, &attack.result, answered);
}

// 1, 10, 100 and so on.
std::string MagnitudeOf(int64_t hurt) { return "1" + std::string(std::to_string(hurt).size() - 1, '0'); }

}  // namespace

uint64_t LeagueWarReport::HurtOf(const Boss_level_data& boss)
{
    auto own = std::ranges::find(boss.attack_list(), uint32_t(PlayerData::UserID()), &Attack_boss_data::user_id);
    return own == boss.attack_list().end() ? 0 : own->attack_value();
}

void LeagueWarReport::Settle(int32_t level, int32_t gems, uint64_t hurtBefore)
{
    int64_t hurt = 0;
    for (const HurtInformationModel::Entry& dragon : HurtInformationModel::SelfList()) hurt += dragon.hurtValue;
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_Attack_Boss_Damage, MagnitudeOf(hurt));

    Attack attack{PlayerData::UserID(), LeagueWarModel::BossId(), {}, hurtBefore, LeagueWarModel::GetBossReward()};
    attack.result.set_type(ACT_BOSS_LEVEL_TYPE_ATTACK_RESULT);
    attack.result.set_attack_level(uint32_t(level));
    attack.result.set_attack_value(uint64_t(hurt));
    attack.result.set_use_diamond(uint32_t(gems));
    S().rewardDataList = attack.rewards;
    ClientRequest_LeagueAttackBoss(std::move(attack));
}

const std::vector<CommonRewardData>& LeagueWarReport::RewardDataList() { return S().rewardDataList; }
