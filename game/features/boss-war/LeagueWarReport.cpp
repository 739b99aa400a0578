#include "game/features/boss-war/LeagueWarReport.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/storage/Unfinished.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"

using namespace GameProto;

RECORD(CommonRewardData, rewardID, rewardCount)
RECORD(BossAttack, level, gems, gemsBefore, attacksBefore, hasBegun, hurtBefore, hurt, rewards)

namespace {

constexpr Unfinished<std::vector<BossAttack>> noted("boss attacks");

struct State : Owner {
    std::vector<CommonRewardData> rewardDataList;
    Request request;
};
PerGame<State> S;

bool IsUnfought(const BossAttack& attack) { return attack.hurt < 0; }

// Changes the stored attacks. At most one is not begun; finished ones stay until their rewards are given.
void ChangeStoredAttacks(const std::function<void(std::vector<BossAttack>&)>& change)
{
    std::vector<BossAttack> all = noted.Noted().value_or(std::vector<BossAttack>());
    change(all);
    all.empty() ? noted.Forget() : noted.Note(all);
}

// Whether rewards can be given now. While the game is being loaded, they would be overwritten.
bool CanGiveRewards() { return NetMgr::IsOnline() && OnIsland() && !MapMgr::IsMapInitialzeLoading(); }

Routine GrantRewards(BossAttack attack)
{
    co_await Until(CanGiveRewards);
    ComUtil::AddPlayerData(attack.rewards, {.tellsServer = true});
    ChangeStoredAttacks([&](std::vector<BossAttack>& all) {
        auto told = std::ranges::find(all, attack);
        if (told != all.end()) all.erase(told);
    });
}

// The alliance rises to its next level when the last boss that its level has unlocked falls. If several levels have the
// same last boss, it ends them all.
void GetLeagueLevel(int32_t bossLevel)
{
    if (!LeagueModel::LeaguePlayer()) return;
    const auto& rows = TableDataMgr::GetAllLeagueLevelDatas();
    int32_t level = 0;
    for (const LeagueLevelData* row : rows) {
        if (row->bossLevelCeiling == bossLevel) level = std::min(row->id + 1, int32_t(rows.size()));
    }
    if (level <= LeagueModel::BaseData()->level) return;
    LeagueModel::SetLevel(level);
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Level_Up, std::to_string(level));
}

void ServerReply_LeagueAttackBoss(const BossAttack& attack, const Alliance_boss_level_response& reply)
{
    std::string boss = std::to_string(LeagueWarReport::KindOf(attack.level));
    if (reply.status() == GAME_COMMON_STATUS_SUCCESS) {
        Deeds::Tell({Deed::BossAttacked});
        if (reply.boss_data().is_dead()) {
            AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeKill, boss);
            GetLeagueLevel(attack.level);
        }
    } else if (reply.status() == GAME_COMMON_STATUS_BOSS_ALREADY_DEAD ||
               reply.status() == GAME_COMMON_STATUS_BOSS_DEAD) {
        AnimMgr::PlayThirdLevelTip(Words::BossIsBeaten);
    }
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeAttack_Count, boss);
    S().Run(GrantRewards(attack));
}

void ClientRequest_LeagueAttackBoss(BossAttack attack, int32_t failures = 0);

// False when the server has counted this attack's damage, when there was none, or when the boss is dead.
bool NeedsReport(const BossAttack& attack, const Boss_level_data& boss)
{
    return !boss.is_dead() && attack.hurt > 0 && LeagueWarReport::HurtOf(boss) <= attack.hurtBefore;
}

// After a lost answer nobody knows whether the server has counted the damage. So this loads the boss first and reports
// the damage again only if it is missing there.
Routine AskAgain(BossAttack attack, int32_t failures = 0)
{
    co_await RealSeconds(NetMgr::PauseAfter(failures));
    co_await Until([] { return CanGiveRewards() && !S().request.IsUnderWay(); });
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_GET_DATA);
    auto answered = [attack, failures](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome == Outcome::Lost) {
            S().Run(AskAgain(attack, failures + 1));
            return;
        }
        const auto& bosses = reply.data().level_list();
        auto boss = std::ranges::find(bosses, uint32_t(attack.level), &Boss_level_data::level);
        if (boss == bosses.end() || NeedsReport(attack, *boss)) return ClientRequest_LeagueAttackBoss(attack, failures);
        Alliance_boss_level_response counted;
        counted.set_status(GAME_COMMON_STATUS_SUCCESS);
        *counted.mutable_boss_data() = *boss;
        ServerReply_LeagueAttackBoss(attack, counted);
    };
    S().request.Send(&S(), NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, &event, answered);
}

void ClientRequest_LeagueAttackBoss(BossAttack attack, int32_t failures)
{
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_ATTACK_RESULT);
    event.set_attack_level(uint32_t(attack.level));
    event.set_attack_value(uint64_t(attack.hurt));
    event.set_use_diamond(uint32_t(attack.gems));
    auto answered = [attack, failures](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome != Outcome::Lost) return ServerReply_LeagueAttackBoss(attack, reply);
        S().Run(AskAgain(attack, failures + 1));
    };
    // Each report has a request of its own, so that the next fight need not wait for this answer.
    Request().Send(&S(), NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, &event, answered);
}

// The damage for analytics, rounded down to 1, 10, 100 and so on.
std::string MagnitudeOf(int64_t hurt) { return "1" + std::string(std::to_string(hurt).size() - 1, '0'); }

}  // namespace

uint64_t LeagueWarReport::HurtOf(const Boss_level_data& boss)
{
    auto own = std::ranges::find(boss.attack_list(), uint32_t(PlayerData::UserID()), &Attack_boss_data::user_id);
    return own == boss.attack_list().end() ? 0 : own->attack_value();
}

int32_t LeagueWarReport::KindOf(int32_t level)
{
    const BossAttributesData* row = TableDataMgr::GetSingleBossAttributesData(level);
    return row ? row->bossId : 0;
}

void LeagueWarReport::Note(const BossAttack& attack)
{
    ChangeStoredAttacks([&](std::vector<BossAttack>& all) {
        std::erase_if(all, IsUnfought);
        all.push_back(attack);
    });
}

void LeagueWarReport::Forget()
{
    ChangeStoredAttacks([](std::vector<BossAttack>& all) { std::erase_if(all, IsUnfought); });
}

std::optional<BossAttack> LeagueWarReport::ResumeReports()
{
    S().CancelAll();
    std::optional<BossAttack> waiting;
    for (const BossAttack& attack : noted.Noted().value_or(std::vector<BossAttack>())) {
        if (IsUnfought(attack)) {
            waiting = attack;
        } else {
            S().Run(AskAgain(attack));
        }
    }
    // The answer to this attack was lost, and nothing else could be bought since. So fewer gems than before mean that
    // the server has taken the price. The number of attacks may not show this, because each round counts from 0 again.
    if (waiting && waiting->gems && PlayerData::CurrentGem() < waiting->gemsBefore) waiting->hasBegun = true;
    return waiting;
}

void LeagueWarReport::Settle(BossAttack attack)
{
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_Attack_Boss_Damage, MagnitudeOf(attack.hurt));
    attack.rewards = LeagueWarModel::GetBossReward(attack.level);
    S().rewardDataList = attack.rewards;
    ChangeStoredAttacks([&](std::vector<BossAttack>& all) { all.push_back(attack); });
    ClientRequest_LeagueAttackBoss(std::move(attack));
}

const std::vector<CommonRewardData>& LeagueWarReport::RewardDataList() { return S().rewardDataList; }
