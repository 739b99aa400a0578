#include "game/features/boss-war/LeagueWarModel.h"

#include <game_data.pb.h>

#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/boss-war/LeagueBossWarMgr.h"
#include "game/features/boss-war/LeagueWarReport.h"
#include "game/features/squads/HurtInformationModel.h"
#include "game/map/entities/MapObject.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using enum LeagueWarProgressState;

namespace {

constexpr float challengeTime = 60000;  // seconds; in practice a duel ends when one side has nobody left

struct State : Owner {
    bool isOn = false, isDecided = false;
    BattleType type = BattleType::LegueBoss;
    float progressTimer = 0;
    int32_t starMount = 0;
    uint32_t timeScale = 0;

    // The boss of the current or last fight. Before the first one, these values mean nothing.
    int32_t levelId = 1, bossId = 50102, gems = 0;
    uint64_t hurtBefore = 0;
    int64_t bossRemainLife = 1000, bossTotalLife = 2000;
    Ref<MapObject> bossMapObject;
};
PerGame<State> S;

struct Player {
    int32_t addSpeedIndex = 1;
};
PerGame<Player, engine::Ends::WithPlayer> P;

void FightingOverInit()
{
    if (!S().isOn) return;
    Debug::Log("战斗结束");
    LeagueWarModel::AbnormalDisconnectionInit();
    LeagueWarModel::Event_LeagueWarOver().Raise(S().bossId, S().type);
}

void Begin(BattleType type, const LineUp& attackers, float seconds)
{
    LeagueWarModel::AbnormalDisconnectionInit();  // ends the fight before, if it is still on
    State& s = S();
    s.isOn = true;
    s.isDecided = false;
    s.type = type;
    s.starMount = 0;
    s.progressTimer = seconds;
    LeagueBossWarMgr::Init(attackers);
    LeagueBossWarMgr::Fight().Event_OnEndOfFighting.Set(&s, [](FightingCamp winner) {
        S().starMount = LeagueBossWarMgr::StarMount(winner);
        S().isDecided = true;  // Update ends the fight, because the last fighter is still being removed
    });
}

void SetTimeScale(int32_t scale)
{
    engine::TimeScale::Release(S().timeScale);
    S().timeScale = engine::TimeScale::Hold(&S(), float(scale));
}

void Add(std::vector<CommonRewardData>& rewards, const std::vector<int32_t>& item)
{
    if (item.size() == 2) rewards.emplace_back(item[0], item[1]);
}

void AddRandom(std::vector<CommonRewardData>& rewards, const OutputData& items, const std::vector<int32_t>& range)
{
    const MapObjectData* item = items.GetOutputResult();
    if (!item || range.size() != 2) return;
    int32_t count = engine::Random::Shared().Int(range[0], range[1]);  // below range[1], unless both are equal
    rewards.emplace_back(item->id, count);
}

}  // namespace

// ---- the boss

void LeagueWarModel::SetBossLevelData(const GameProto::Boss_level_data& boss, int32_t gems)
{
    auto& s = S();
    s.levelId = int32_t(boss.level());
    s.bossTotalLife = int64_t(boss.total_hd());
    s.bossRemainLife = int64_t(boss.cur_hd());
    s.gems = gems;
    s.hurtBefore = LeagueWarReport::HurtOf(boss);
    if (const BossAttributesData* row = TableDataMgr::GetSingleBossAttributesData(s.levelId)) s.bossId = row->bossId;
}

int32_t LeagueWarModel::LevelId() { return S().levelId; }
int32_t LeagueWarModel::BossId() { return S().bossId; }
bool LeagueWarModel::IsLeagueBoss(const MapObject& fighter) { return S().bossMapObject.Get() == &fighter; }

int64_t LeagueWarModel::BossRemainLife()
{
    if (S().bossMapObject) S().bossRemainLife = S().bossMapObject->body.CurrentHP();
    return S().bossRemainLife;
}

float LeagueWarModel::BOSSProgress()
{
    return S().bossTotalLife > 0 ? float(BossRemainLife()) / float(S().bossTotalLife) : 0;
}

std::string LeagueWarModel::BOSSProgressString()
{
    return SharedTexts::IntToString(float(BossRemainLife())) + "/" + SharedTexts::IntToString(float(S().bossTotalLife));
}

std::vector<CommonRewardData> LeagueWarModel::GetBossReward(int32_t level)
{
    std::vector<CommonRewardData> rewards;
    const BossLevelData* row = TableDataMgr::GetSingleBossLevelData(level);
    if (!row) return rewards;
    // In the order in which the panel shows the rewards.
    Add(rewards, row->output4);
    AddRandom(rewards, row->output1, row->count1);
    AddRandom(rewards, row->output2, row->count2);
    Add(rewards, row->output3);
    return rewards;
}

// ---- the course of the fight

void LeagueWarModel::StartLeagueBossWar(const LineUp& attackers)
{
    Begin(BattleType::LegueBoss, attackers, WAR_TIME);
    auto& s = S();
    const BossAttributesData* boss = TableDataMgr::GetSingleBossAttributesData(s.levelId);
    if (boss) s.bossMapObject = LeagueBossWarMgr::BuildBossMapObject(*boss, s.bossRemainLife, s.bossTotalLife);
    SetTimeScale(P().addSpeedIndex);
    LeagueBossWarMgr::Finghting();
}

void LeagueWarModel::StartPlunderBossWar(const LineUp& attackers, const LineUp& defenders,
                                         const SquadFight::SideBonuses& bonuses)
{
    Begin(BattleType::PlunderBattle, attackers, challengeTime);
    LeagueBossWarMgr::AddEnemies(defenders, bonuses);
    LeagueBossWarMgr::Finghting();
}

void LeagueWarModel::AbnormalDisconnectionInit()
{
    auto& s = S();
    s.CancelAll();
    if (!std::exchange(s.isOn, false)) return;
    BossRemainLife();  // stores the life of the boss before he is gone
    s.bossMapObject = {};
    LeagueBossWarMgr::ClearMonsterInstance();
    if (s.type != BattleType::LegueBoss) return;
    int64_t hurt = 0;
    for (const HurtInformationModel::Entry& dragon : HurtInformationModel::SelfList()) hurt += dragon.hurtValue;
    LeagueWarReport::Settle({.level = s.levelId, .gems = s.gems, .hurtBefore = s.hurtBefore, .hurt = hurt});
}

void LeagueWarModel::Update()
{
    if (State() == Start) S().progressTimer -= Time::Delta();
    if (S().isDecided || S().progressTimer <= 0) FightingOverInit();
}

LeagueWarProgressState LeagueWarModel::State()
{
    if (!S().isOn) return Null;
    return LeagueBossWarMgr::Fight().IsFighting() ? Start : Wait;
}

BattleType LeagueWarModel::Type() { return S().type; }
int32_t LeagueWarModel::StarMount() { return S().starMount; }
float LeagueWarModel::ProgressTimer() { return std::max(S().progressTimer, 0.f); }

int32_t LeagueWarModel::AddSpeedIndex() { return P().addSpeedIndex; }
void LeagueWarModel::SetAddSpeedIndex(int32_t speed) { P().addSpeedIndex = std::clamp(speed, 1, Max_Speed); }

bool LeagueWarModel::HasUnlockedSpeed()
{
    constexpr int32_t fromVip = 4, fromLevel = 40;
    return PlayerData::VipLevel() >= fromVip || PlayerData::Level() >= fromLevel;
}

bool LeagueWarModel::AddSpeed()
{
    if (!HasUnlockedSpeed()) return false;
    SetAddSpeedIndex(P().addSpeedIndex % Max_Speed + 1);
    if (S().isOn) SetTimeScale(P().addSpeedIndex);
    return true;
}
