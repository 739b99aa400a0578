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
#include "game/tables/ConstValueMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

namespace {

// Kept beside the line-up.
struct LeagueCacheData {
    int32_t addSpeed = 1;
    bool showTip = false;
    int32_t nextTurn = 0;
};
RECORD(LeagueCacheData, addSpeed, showTip, nextTurn)

struct State : Owner {
    int32_t attackRefreshTime = 0;
    Event<> lineUpRenewed;
};
PerGame<State> S;

struct Player {
    LineUpCandidates candidates;
    LineUp battle;
    std::vector<int32_t> battleServerData;
    int32_t attackCount = 0;
    std::optional<BossAttack> unheard;  // that may have begun at the server, and has not been fought out here
    std::optional<GameProto::Boss_level_data> boss;  // it has, and so he stands there
};
PerGame<Player, engine::Ends::WithPlayer> P;

void Keep() { P().battleServerData = LineUpCandidates::Save(P().battle); }

void LookForUnheard(const GameProto::Alliance_boss_level_data& ladder)
{
    Player& p = P();
    if (!p.unheard) return;
    BossAttack& attack = *p.unheard;
    attack.hasBegun = attack.hasBegun || p.attackCount > attack.attacksBefore;
    // The lowest one that lives is the present one, wherever it stands in the list.
    auto rank = [](const GameProto::Boss_level_data& boss) { return std::pair(boss.is_dead(), boss.level()); };
    auto boss = std::ranges::min_element(ladder.level_list(), {}, rank);
    bool isPresent = boss != ladder.level_list().end() && rank(*boss) == std::pair(false, uint32_t(attack.level));
    if (attack.hasBegun && isPresent) {
        p.boss = *boss;
        return LeagueWarReport::Begin(attack);
    }
    p.boss.reset();
    BossAttack over = *std::exchange(p.unheard, {});
    if (!over.hasBegun) return LeagueWarReport::Forget();
    over.hurt = 0;  // others have beaten him meanwhile
    LeagueWarReport::Settle(over);
}

}  // namespace

// ---- the line-up

void LeagueBossReadyModel::InitData()
{
    if (!OnIsland() || MapMgr::IsMapInitialzeLoading()) return;  // elsewhere, and until it stands, nobody is at home
    P().candidates.Rebuild();
    P().battle = P().candidates.Restore(P().battleServerData);
    S().lineUpRenewed.Raise();
}

Event<>& LeagueBossReadyModel::Event_LineUpRenewed() { return S().lineUpRenewed; }

const LineUp& LeagueBossReadyModel::BattleLineUpList() { return P().battle; }
const LineUpCandidates& LeagueBossReadyModel::Candidates() { return P().candidates; }
void LeagueBossReadyModel::ShowMonsterTypeData(MonsterType type) { P().candidates.Show(type, P().battle); }

bool LeagueBossReadyModel::Join(const LineUpDragon& dragon)
{
    if (std::ranges::find(P().battle, dragon) != P().battle.end()) return true;
    auto free = std::ranges::find(P().battle, nullptr);
    if (free == P().battle.end()) return false;
    *free = dragon;
    Keep();
    return true;
}

void LeagueBossReadyModel::OnCancelLineUp(const LineUpDragon& dragon)
{
    std::ranges::replace(P().battle, dragon, nullptr);
    Keep();
}

// ---- attacks

void LeagueBossReadyModel::LoadDataFromServer(const GameProto::Alliance_boss_level_response& reply)
{
    State& s = S();
    P().attackCount = int32_t(reply.attack_count());
    LookForUnheard(reply.data());
    TimerMgr::CloseOneTimer(s.attackRefreshTime);
    s.attackRefreshTime = 0;
    if (P().attackCount > 0) {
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
    if (!P().attackCount || P().boss) return 0;
    return ConstValueMgr::Constant(firstPrice) << (std::min(P().attackCount, dearest) - 1);
}

int32_t LeagueBossReadyModel::AttackRefreshTime() { return S().attackRefreshTime; }

int32_t LeagueBossReadyModel::AttackCount() { return P().attackCount; }
void LeagueBossReadyModel::KeepForLater(const BossAttack& attack) { P().unheard = attack; }

bool LeagueBossReadyModel::GoOn(int32_t level)
{
    if (!P().boss || P().unheard->level != level) return false;
    LeagueWarModel::SetBossLevelData(*std::exchange(P().boss, {}), P().unheard->gems);
    P().unheard.reset();
    return true;
}

// ---- storage

void LeagueBossReadyModel::LoadPlunderFromLocalCache()
{
    MapMgr::Event_MapInitialzeLoadFinish().AddOnce(&S(), InitData);
    auto rebuild = +[](MapObject*) { InitData(); };
    MapMgr::Event_AddMonsterWhenGameProgress().AddOnce(&S(), rebuild);
    MapMgr::Event_RemoveMonsterWhenGameProgress().AddOnce(&S(), rebuild);

    P().boss.reset();
    P().unheard = LeagueWarReport::TakeUp();

    engine::SqlTable table = LocalCache::LoadTable("LeagueCache");
    if (table.Columns().empty()) return;  // there is no store
    if (table.Size() == 0) Debug::Log("缓存中数据为Null");
    for (const auto& row : table) {
        P().battleServerData = engine::FromJson<std::vector<int32_t>>(row["attack_army"].Text());
        auto kept = engine::FromJson<std::optional<LeagueCacheData>>(row["League_CacheData"].Text());
        if (!kept) continue;
        LeagueWarModel::SetAddSpeedIndex(kept->addSpeed);
        LeagueBossUIModel::SetShowTip(kept->showTip);
        LeagueBossUIModel::SetNextTurn(kept->nextTurn);
    }
}

void LeagueBossReadyModel::SaveLeagueData()
{
    if (!LocalCache::CheckHasTable("LeagueCache")) return;
    int32_t speed = LeagueWarModel::AddSpeedIndex();
    LocalCache::Store().Run(
        "REPLACE INTO LeagueCache VALUES (1, ?, ?, ?)", engine::ToJson(P().battleServerData), speed,
        engine::ToJson(LeagueCacheData{speed, LeagueBossUIModel::ShowTip(), LeagueBossUIModel::NextTurn()}));
}
