#include "game/features/boss-war/LeagueWarReport.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/boot/GameMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/social/MailModel.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/storage/Unfinished.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TableDataMgr.h"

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

bool GoesOn(const BossAttack& attack) { return attack.hurt < 0; }

// One at most goes on; the others wait for the server's answer.
void Change(const std::function<void(std::vector<BossAttack>&)>& change)
{
    std::vector<BossAttack> all = noted.Noted().value_or(std::vector<BossAttack>());
    change(all);
    all.empty() ? noted.Forget() : noted.Note(all);
}

void Replace(const BossAttack& attack)
{
    Change([&](std::vector<BossAttack>& all) {
        std::erase_if(all, GoesOn);
        all.push_back(attack);
    });
}

// Only what is given to an island that stands is still there afterwards.
bool IsAtHome() { return GameMgr::IsOnline() && OnIsland() && !MapMgr::IsMapInitialzeLoading(); }

Routine Grant(BossAttack attack)
{
    co_await Until(IsAtHome);
    ComUtil::AddPlayerData(attack.rewards, {.isReported = true});
    Change([&](std::vector<BossAttack>& all) {
        auto told = std::ranges::find(all, attack);
        if (told != all.end()) all.erase(told);
    });
}

int32_t KindOf(int32_t level)
{
    const BossAttributesData* row = TableDataMgr::GetSingleBossAttributesData(level);
    return row ? row->bossId : 0;
}

void Answered(const BossAttack& attack, const Alliance_boss_level_response& reply)
{
    std::string boss = std::to_string(KindOf(attack.level));
    if (reply.status() == GAME_COMMON_STATUS_SUCCESS) {
        QitianleModel::UpdateTaskProGress(Qitianle_TaskType::AttackAllianceBoss);
        if (reply.boss_data().is_dead()) {
            AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeKill, boss);
            LeagueModel::ClientRequest_OwnerLeagueData();  // which may have reached its next level by this
            MailModel::RequestMailList();
        }
    } else if (reply.status() == GAME_COMMON_STATUS_BOSS_ALREADY_DEAD ||
               reply.status() == GAME_COMMON_STATUS_BOSS_DEAD) {
        AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(Words::BossIsBeaten));
    }
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeAttack_Count, boss);
    LeagueBossUIModel::LoadServerData();
    S().Run(Grant(attack));
}

void ClientRequest_LeagueAttackBoss(BossAttack attack);

// Whether the server has counted it although nobody heard so, or can do nothing with it any more.
bool IsOver(const BossAttack& attack, const Boss_level_data& boss)
{
    return boss.is_dead() || attack.hurt <= 0 || LeagueWarReport::HurtOf(boss) > attack.hurtBefore;
}

// A fight is told of once: first the player sees how the boss is.
Routine AskAgain(BossAttack attack)
{
    co_await Until([] { return IsAtHome() && !S().request.IsUnderWay(); });
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_GET_DATA);
    auto answered = [attack](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome == Outcome::Lost) return void(S().Run(AskAgain(attack)));
        const auto& bosses = reply.data().level_list();
        auto boss = std::ranges::find(bosses, uint32_t(attack.level), &Boss_level_data::level);
        if (boss == bosses.end() || !IsOver(attack, *boss)) return ClientRequest_LeagueAttackBoss(attack);
        Alliance_boss_level_response counted;
        counted.set_status(GAME_COMMON_STATUS_SUCCESS);
        *counted.mutable_boss_data() = *boss;
        Answered(attack, counted);
    };
    S().request.Send<Alliance_boss_level_response>(&S(), NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, &event, answered);
}

void ClientRequest_LeagueAttackBoss(BossAttack attack)
{
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_ATTACK_RESULT);
    event.set_attack_level(uint32_t(attack.level));
    event.set_attack_value(uint64_t(attack.hurt));
    event.set_use_diamond(uint32_t(attack.gems));
    auto answered = [attack](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome != Outcome::Lost) return Answered(attack, reply);
        S().Run(AskAgain(attack));
    };
    // Whoever fights again at once does not wait for the last answer.
    Request().Send<Alliance_boss_level_response>(&S(), NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, &event, answered);
}

// 1, 10, 100 and so on.
std::string MagnitudeOf(int64_t hurt) { return "1" + std::string(std::to_string(hurt).size() - 1, '0'); }

}  // namespace

uint64_t LeagueWarReport::HurtOf(const Boss_level_data& boss)
{
    auto own = std::ranges::find(boss.attack_list(), uint32_t(PlayerData::UserID()), &Attack_boss_data::user_id);
    return own == boss.attack_list().end() ? 0 : own->attack_value();
}

void LeagueWarReport::Begin(const BossAttack& attack) { Replace(attack); }
void LeagueWarReport::Forget()
{
    Change([](std::vector<BossAttack>& all) { std::erase_if(all, GoesOn); });
}

std::optional<BossAttack> LeagueWarReport::TakeUp()
{
    S().Renew();
    std::optional<BossAttack> waiting;
    for (const BossAttack& attack : noted.Noted().value_or(std::vector<BossAttack>())) {
        GoesOn(attack) ? void(waiting = attack) : void(S().Run(AskAgain(attack)));
    }
    // Nothing else is paid for until the game is loaded anew, and the count of attacks begins again at midnight.
    if (waiting && waiting->gems && PlayerData::CurrentGem() < waiting->gemsBefore) waiting->hasBegun = true;
    return waiting;
}

void LeagueWarReport::Settle(BossAttack attack)
{
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_Attack_Boss_Damage, MagnitudeOf(attack.hurt));
    attack.rewards = LeagueWarModel::GetBossReward(attack.level);
    S().rewardDataList = attack.rewards;
    Replace(attack);
    ClientRequest_LeagueAttackBoss(std::move(attack));
}

const std::vector<CommonRewardData>& LeagueWarReport::RewardDataList() { return S().rewardDataList; }
