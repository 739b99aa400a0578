#include "game/features/boss-war/LeagueBossReadyModel.h"

#include <network.pb.h>

#include "engine/assets/Record.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/boss-war/LeagueWarReport.h"
#include "game/map/MapMgr.h"
#include "game/storage/LocalCache.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

namespace {

// Kept beside the line-up.
struct LeagueCacheData {
    int32_t addSpeed = 1;
    bool showTip = false;
};
RECORD(LeagueCacheData, addSpeed, showTip)

struct State : Owner {
    LineUpCandidates candidates;
    LineUp battle;
    std::vector<int32_t> battleServerData;
    int32_t attackCount = 0;
    int32_t attackRefreshTime = 0;
    std::optional<BossAttack> unheard;  // that may have begun at the server, and has not been fought out here
    std::optional<GameProto::Boss_level_data> boss;  // it has, and so he stands there
    Event<> lineUpRenewed;
};
PerGame<State> S;

void Keep() { S().battleServerData = LineUpCandidates::Save(S().battle); }

void LookForUnheard(const GameProto::Alliance_boss_level_data& ladder)
{
    State& s = S();
    if (!s.unheard) return;
    BossAttack& attack = *s.unheard;
    attack.hasBegun = attack.hasBegun || s.attackCount > attack.attacksBefore;
    auto boss = std::ranges::find(ladder.level_list(), uint32_t(attack.level), &GameProto::Boss_level_data::level);
    if (attack.hasBegun && boss != ladder.level_list().end() && !boss->is_dead()) {
        s.boss = *boss;
        return LeagueWarReport::Begin(attack);
    }
    s.boss.reset();
    BossAttack over = *std::exchange(s.unheard, {});
    if (!over.hasBegun) return LeagueWarReport::Forget();
    over.hurt = 0;  // others have beaten him meanwhile
    LeagueWarReport::Settle(over);
}

}  // namespace

// ---- the line-up

void LeagueBossReadyModel::InitData()
{
    if (!OnIsland()) return;  // elsewhere nobody is at home
    S().candidates.Rebuild();
    S().battle = S().candidates.Restore(S().battleServerData);
    S().lineUpRenewed.Raise();
}

Event<>& LeagueBossReadyModel::Event_LineUpRenewed() { return S().lineUpRenewed; }

const LineUp& LeagueBossReadyModel::BattleLineUpList() { return S().battle; }
const LineUpCandidates& LeagueBossReadyModel::Candidates() { return S().candidates; }
void LeagueBossReadyModel::ShowMonsterTypeData(MonsterType type) { S().candidates.Show(type, S().battle); }

bool LeagueBossReadyModel::Join(const LineUpDragon& dragon)
{
    if (std::ranges::find(S().battle, dragon) != S().battle.end()) return true;
    auto free = std::ranges::find(S().battle, nullptr);
    if (free == S().battle.end()) return false;
    *free = dragon;
    Keep();
    return true;
}

void LeagueBossReadyModel::OnCancelLineUp(const LineUpDragon& dragon)
{
    std::ranges::replace(S().battle, dragon, nullptr);
    Keep();
}

// ---- attacks

void LeagueBossReadyModel::LoadDataFromServer(const GameProto::Alliance_boss_level_response& reply)
{
    State& s = S();
    s.attackCount = int32_t(reply.attack_count());
    LookForUnheard(reply.data());
    TimerMgr::CloseOneTimer(s.attackRefreshTime);
    s.attackRefreshTime = 0;
    if (s.attackCount > 0) {
        constexpr int32_t grace = 10;
        auto refresh = [] {
            if (!UIMgr::IsOpen(UIDef::LeagueBossUI)) LeagueBossUIModel::LoadServerData();
        };
        int32_t seconds = int32_t(reply.refresh_time()) - TimerMgr::GetSeconds() + grace;
        s.attackRefreshTime = TimerMgr::OpenOneTimerWithSecond(float(seconds), Alive(&s, refresh));
    }
}

// Each doubles the price, up to the sixth.
int32_t LeagueBossReadyModel::GetCostDiamondCount()
{
    constexpr int32_t firstPrice = 304, dearest = 6;
    const ConstValue* price = TableDataMgr::GetSingleConstValue(firstPrice);
    if (!S().attackCount || !price || S().boss) return 0;
    return price->value << (std::min(S().attackCount, dearest) - 1);
}

int32_t LeagueBossReadyModel::AttackRefreshTime() { return S().attackRefreshTime; }

int32_t LeagueBossReadyModel::AttackCount() { return S().attackCount; }
void LeagueBossReadyModel::KeepForLater(const BossAttack& attack) { S().unheard = attack; }

bool LeagueBossReadyModel::GoOn(int32_t level)
{
    if (!S().boss || S().unheard->level != level) return false;
    LeagueWarModel::SetBossLevelData(*std::exchange(S().boss, {}), S().unheard->gems);
    S().unheard.reset();
    return true;
}

// ---- storage

void LeagueBossReadyModel::LoadPlunderFromLocalCache()
{
    MapMgr::Event_MapInitialzeLoadFinish().AddOnce(&S(), InitData);
    auto rebuild = +[](MapObject*) { InitData(); };
    MapMgr::Event_AddMonsterWhenGameProgress().AddOnce(&S(), rebuild);
    MapMgr::Event_RemoveMonsterWhenGameProgress().AddOnce(&S(), rebuild);

    S().boss.reset();
    S().unheard = LeagueWarReport::TakeUp();
    S().battleServerData.clear();
    S().attackCount = 0;
    LeagueWarModel::SetAddSpeedIndex(1);

    engine::SqlTable table = LocalCache::LoadTable("LeagueCache");
    if (table.Columns().empty()) return;  // there is no store
    if (table.Size() == 0) Debug::Log("缓存中数据为Null");
    for (const auto& row : table) {
        S().battleServerData = engine::FromJson<std::vector<int32_t>>(row["attack_army"].Text());
        auto kept = engine::FromJson<std::optional<LeagueCacheData>>(row["League_CacheData"].Text());
        if (!kept) continue;
        LeagueWarModel::SetAddSpeedIndex(kept->addSpeed);
        LeagueBossUIModel::SetShowTip(kept->showTip);
    }
}

void LeagueBossReadyModel::SaveLeagueData()
{
    if (!LocalCache::CheckHasTable("LeagueCache")) return;
    int32_t speed = LeagueWarModel::AddSpeedIndex();
    LocalCache::Store().Run("REPLACE INTO LeagueCache VALUES (1, ?, ?, ?)", engine::ToJson(S().battleServerData), speed,
                            engine::ToJson(LeagueCacheData{speed, LeagueBossUIModel::ShowTip()}));
}
