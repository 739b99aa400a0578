#include "game/features/boss-war/LeagueBossReadyModel.h"

#include <network.pb.h>

#include "engine/assets/Record.h"
#include "engine/core/Log.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/boss-war/LeagueWarReport.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PaidRequest.h"
#include "game/purse/ShopWindow.h"
#include "game/storage/LocalCache.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/Words.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;

namespace {

// What is saved on this device beside the line-up.
struct LeagueCacheData {
    int32_t addSpeed = 1;
    bool showTip = false;
    int64_t roundEnd = 0;
};
RECORD(LeagueCacheData, addSpeed, showTip, roundEnd)

struct State : Owner {
    int32_t attackRefreshTime = 0;  // id of a timer
    PaidRequest attackRequest;
};
PerGame<State> S;

struct Player {
    LineUpCandidates candidates;
    LineUp battle;
    std::vector<int32_t> battleServerData;  // the line-up as it is saved: each dragon's monsterOnlyId
    int32_t attackCount = 0;
    std::optional<BossAttack> pending;    // an attack that was requested but not begun; it may be paid already
    std::optional<Boss_level_data> boss;  // the boss of `pending`, once the server has said that the attack has begun
};
PerGame<Player, engine::Ends::WithPlayer> P;

void RebuildLineUp(MapObject*) { LeagueBossReadyModel::InitData(); }

// Saves the line-up at once, because only this device has it.
void KeepLineUp()
{
    P().battleServerData = LineUpCandidates::Save(P().battle);
    engine::Guard("the dragons for the next boss", LeagueBossReadyModel::SaveLeagueData);
}

// Finds out from the server's list of bosses what has become of the pending attack. When it has begun and its boss
// still lives, the player can fight it; otherwise it ends here.
void CheckPendingAttack(const Alliance_boss_level_data& ladder)
{
    Player& p = P();
    if (!p.pending) return;
    BossAttack& attack = *p.pending;
    attack.hasBegun = attack.hasBegun || p.attackCount > attack.attacksBefore;
    // The boss to fight now is the living one with the lowest level. The list may be in any order.
    const Boss_level_data* current = nullptr;
    for (const Boss_level_data& boss : ladder.level_list()) {
        if (!boss.is_dead() && (!current || boss.level() < current->level())) current = &boss;
    }
    if (attack.hasBegun && current && current->level() == uint32_t(attack.level)) {
        p.boss = *current;
        return LeagueWarReport::Note(attack);
    }
    p.boss.reset();
    LeagueWarReport::Forget();
    BossAttack over = *std::exchange(p.pending, {});
    if (!over.hasBegun) return;
    over.hurt = 0;  // other members have beaten the boss meanwhile
    LeagueWarReport::Settle(over);
}

// Prepares the fight of an attack that is paid for already. False when there is none on a boss of this level.
bool PreparePaidFight(int32_t level)
{
    if (!P().boss || P().pending->level != level) return false;
    LeagueWarModel::SetBossLevelData(*P().boss, P().pending->gems);
    P().boss.reset();
    P().pending.reset();
    LeagueWarReport::Forget();
    return true;
}

// The server has let the player begin.
void BeginFight(BossAttack attack, const Boss_level_data& boss, const std::function<void()>& fight)
{
    if (attack.gems > 0) {
        AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeAttack_Count_For_Diamond,
                                        LeagueWarReport::KindOf(int32_t(boss.level())));
        AnalyticsModel::UserDefineEvent(SelfEvent::League_Boss_BeAttack_Use_Diamond_Count, attack.gems);
    }
    // The player may have left the island, begun another fight or emptied his line-up meanwhile.
    if (!OnIsland() || MapMgr::IsMapInitialzeLoading() || WorldWarMgr::IsOpen() || CountOf(P().battle) == 0) {
        attack.hasBegun = true;
        LeagueWarReport::Note(attack);
        LeagueBossReadyModel::KeepForLater(attack);
        return LeagueBossUIModel::LoadServerData();
    }
    LeagueWarReport::Forget();
    P().attackCount++;  // the next price must be right before the bosses are loaded again
    LeagueWarModel::SetBossLevelData(boss, attack.gems);
    if (UIMgr::IsOpen(UIDef::MainUI)) UIMgr::BackwardToUI(UIDef::MainUI);  // other panels would cover the fight
    fight();
}

// Other members have beaten the boss meanwhile.
void RefundAttack(int32_t gems)
{
    PaidRequest::GiveBack({DirectModificationDataID::Gem, gems});
    AnimMgr::PlayThirdLevelTip(Words::BossIsBeaten);
}

}  // namespace

// ---- the line-up

void LeagueBossReadyModel::InitData()
{
    // On other maps, and while the island is being loaded, the player's dragons are not there.
    if (!OnIsland() || MapMgr::IsMapInitialzeLoading()) return;
    P().candidates.Rebuild();
    P().battle = P().candidates.Restore(P().battleServerData);
    Event_RefreshBattleAndDefensiveUI().Raise();
}

const LineUp& LeagueBossReadyModel::BattleLineUpList() { return P().battle; }
const LineUpCandidates& LeagueBossReadyModel::Candidates() { return P().candidates; }
bool LeagueBossReadyModel::ShowBattleRedDot() { return LineUpCandidates::HasRoom(P().battle); }
void LeagueBossReadyModel::ShowMonsterTypeData(MonsterType type) { P().candidates.Show(type, P().battle); }

bool LeagueBossReadyModel::Join(const LineUpDragon& dragon)
{
    if (std::ranges::find(P().battle, dragon) != P().battle.end()) return true;
    auto free = std::ranges::find(P().battle, nullptr);
    if (free == P().battle.end()) return false;
    *free = dragon;
    KeepLineUp();
    return true;
}

void LeagueBossReadyModel::OnCancelLineUp(const LineUpDragon& dragon)
{
    std::ranges::replace(P().battle, dragon, nullptr);
    KeepLineUp();
    Event_RefreshBattleAndDefensiveUI().Raise();
}

// ---- attacks

void LeagueBossReadyModel::LoadDataFromServer(const Alliance_boss_level_response& reply)
{
    State& s = S();
    P().attackCount = std::max(int32_t(reply.attack_count()), 0);
    CheckPendingAttack(reply.data());
    if (P().attackCount == 0) {
        s.attackRefreshTime = 0;  // the timer of the last round still runs out and requests the bosses
        return;
    }
    TimerMgr::CloseOneTimer(s.attackRefreshTime);
    constexpr int32_t grace = 10;  // seconds to wait until the server has certainly begun the new round
    auto refresh = [] {
        // After a fight the alliance's window opens, which loads the bosses, too.
        if (!UIMgr::IsOpen(UIDef::LeagueBossUI)) LeagueBossUIModel::LoadServerData();
    };
    int64_t seconds = reply.refresh_time() - TimerMgr::GetSeconds() + grace;
    s.attackRefreshTime = TimerMgr::OpenOneTimerWithSecond(float(seconds), Alive(&s, refresh));
}

// The first attack of a round is free, and so is one that is already paid for. After that the price doubles with each
// attack, five times at most.
int32_t LeagueBossReadyModel::GetCostDiamondCount()
{
    constexpr int32_t firstPriceId = 304, mostDoublings = 5;
    if (!P().attackCount || P().boss) return 0;
    return ConstValueMgr::Constant(firstPriceId) << std::min(P().attackCount - 1, mostDoublings);
}

int32_t LeagueBossReadyModel::AttackRefreshTime() { return S().attackRefreshTime; }

int32_t LeagueBossReadyModel::AttackCount() { return P().attackCount; }
void LeagueBossReadyModel::KeepForLater(const BossAttack& attack) { P().pending = attack; }

void LeagueBossReadyModel::Attack(std::function<void()> fight)
{
    if (S().attackRequest.IsUnderWay()) return;
    const BossAttack attack{.level = LeagueBossUIModel::UIItemIndex(),
                            .gems = GetCostDiamondCount(),
                            .gemsBefore = PlayerData::CurrentGem(),
                            .attacksBefore = P().attackCount};
    if (attack.gemsBefore < attack.gems) return ShopWindow::Open(ShopTag::PaidGoodsShop);
    if (CountOf(P().battle) == 0) return AnimMgr::PlayThirdLevelTip(Words::ChooseADragon);
    if (PreparePaidFight(attack.level)) return fight();
    LeagueWarReport::Note(attack);
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_ATTACK);
    event.set_attack_level(uint32_t(attack.level));
    event.set_use_diamond(uint32_t(attack.gems));
    auto answered = [attack, fight = std::move(fight)](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome == Outcome::Lost) return KeepForLater(attack);
        if (reply.status() == GAME_COMMON_STATUS_SUCCESS) return BeginFight(attack, reply.boss_data(), fight);
        LeagueWarReport::Forget();
        if (outcome == Outcome::Yes) RefundAttack(attack.gems);  // after No, PaidRequest has refunded the gems
        // Another boss may be the next one, the price may have changed, or the alliance may have sent the player away.
        LeagueModel::ClientRequest_OwnerLeagueData();  // loads the bosses, too
    };
    S().attackRequest.Send(&S(), NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, &event,
                           {DirectModificationDataID::Gem, attack.gems}, std::move(answered));
}

// ---- storage

void LeagueBossReadyModel::LoadPlunderFromLocalCache()
{
    MapMgr::Event_MapInitialzeLoadFinish().AddOnce(&S(), InitData);
    MapMgr::Event_AddMonsterWhenGameProgress().AddOnce(&S(), RebuildLineUp);
    MapMgr::Event_RemoveMonsterWhenGameProgress().AddOnce(&S(), RebuildLineUp);

    P().boss.reset();
    P().pending = LeagueWarReport::ResumeReports();

    engine::SqlTable table = LocalCache::LoadTable("LeagueCache");
    if (table.Columns().empty()) return;  // LocalCache has no database
    if (table.Size() == 0) Debug::Log("缓存中数据为Null");
    for (const auto& row : table) {
        P().battleServerData = engine::FromJson<std::vector<int32_t>>(row["attack_army"].Text());
        auto kept = engine::FromJson<std::optional<LeagueCacheData>>(row["League_CacheData"].Text());
        if (!kept) continue;
        LeagueWarModel::SetAddSpeedIndex(kept->addSpeed);
        LeagueBossUIModel::SetShowTip(kept->showTip);
        LeagueBossUIModel::SetRoundEnd(kept->roundEnd);
    }
}

void LeagueBossReadyModel::SaveLeagueData()
{
    if (!LocalCache::CheckHasTable("LeagueCache")) return;
    int32_t speed = LeagueWarModel::AddSpeedIndex();
    LeagueCacheData data{speed, LeagueBossUIModel::ShowTip(), LeagueBossUIModel::RoundEnd()};
    LocalCache::Store().Run("REPLACE INTO LeagueCache VALUES (1, ?, ?, ?)", engine::ToJson(P().battleServerData), speed,
                            engine::ToJson(data));
}
