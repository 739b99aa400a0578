#include "game/features/boss-war/LeagueBossReadyModel.h"

#include <network.pb.h>

#include "engine/assets/Record.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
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

// One of which nobody knows whether it has begun, until the server has said how often the player has attacked.
struct Attack {
    int32_t user = 0, level = 0, price = 0;
    int32_t attacksBefore = 0;
    std::optional<GameProto::Boss_level_data> boss;  // it has begun, and so he stands there
};

struct State : Owner {
    LineUpCandidates candidates;
    LineUp battle;
    std::vector<int32_t> battleServerData;
    int32_t attackCount = 0;
    int32_t attackRefreshTime = 0;
    std::optional<Attack> unheard;
    Event<> lineUpRenewed;
};
PerGame<State> S;

void Keep() { S().battleServerData = LineUpCandidates::Save(S().battle); }

void LookForUnheard(const GameProto::Alliance_boss_level_data& ladder)
{
    std::optional<Attack>& attack = S().unheard;
    if (!attack) return;
    auto boss = std::ranges::find(ladder.level_list(), uint32_t(attack->level), &GameProto::Boss_level_data::level);
    bool isThere = boss != ladder.level_list().end() && !boss->is_dead() && attack->user == PlayerData::UserID();
    bool hasBegun = attack->boss || S().attackCount > attack->attacksBefore;
    if (isThere && hasBegun) {
        attack->boss = *boss;
    } else {
        attack.reset();
    }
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
    if (!S().attackCount || !price || (S().unheard && S().unheard->boss)) return 0;
    return price->value << (std::min(S().attackCount, dearest) - 1);
}

int32_t LeagueBossReadyModel::AttackRefreshTime() { return S().attackRefreshTime; }

void LeagueBossReadyModel::AnswerLost(int32_t level, int32_t price)
{
    S().unheard = Attack{PlayerData::UserID(), level, price, S().attackCount, {}};
}

bool LeagueBossReadyModel::GoOn(int32_t level)
{
    if (!S().unheard || !S().unheard->boss || S().unheard->level != level) return false;
    LeagueWarModel::SetBossLevelData(*S().unheard->boss, S().unheard->price);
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

    engine::SqlTable table = LocalCache::LoadTable("LeagueCache");
    if (table.Columns().empty()) return;  // there is no store
    if (!table.HasColumn("League_CacheData")) return LocalCache::LeagueCacheDropAndCreate();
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
