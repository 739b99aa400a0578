#include "game/features/raids/RaidVerdict.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/raids/CutOffRaid.h"
#include "game/features/squads/RaidRules.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/Request.h"
#include "game/proto/Codec.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/Unfinished.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"

using namespace GameProto;

// A duel in the arena that is over, as stored on this device until the server has settled it.
struct Duel {
    PlunderHistory entry;
    int32_t stars = 0;
};
RECORD(Duel, entry, stars)

namespace {

constexpr Unfinished<Duel> duel("fought duel");

// Owns the routines that ask for results. They end when another player logs in, because the results are not his.
struct Player : Owner {
    int32_t selfTrophyMount = 0;
};
PerGame<Player, engine::Ends::WithPlayer> P;

// Adds an extra item for a victory, which depends on the player's grade.
void AddPlunderExclusiveReward(Dict<int32_t, int32_t>& haul)
{
    const RankData* grade = RaidRules::GetSingleRankInfoTableDataForScore(PlayerData::TrophyCount());
    int32_t count = grade ? MapObject::Draw(grade->count) : 0;
    const MapObjectData* item = count > 0 ? grade->reward.GetOutputResult() : nullptr;
    if (!item) return;
    haul[item->id] += count;
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_OUTPUT, Format("物品:{0} 数量：{1}", item->id, count));
}

// True for a fight that the server had settled before this login. The history and the trophies that came with the login
// include it already.
bool CameWithTheLogin(const EndedFight& fight)
{
    auto isIt = [&](const PlunderHistory& raid) {
        return raid.enemy_id == fight.entry.enemy_id && raid.start_time >= fight.entry.start_time;
    };
    return fight.isCutOff && std::ranges::any_of(PlunderBattleCombatRecordModel::PlunderHistoryAttackList(), isIt);
}

// The client may know the player's new trophies already. So their change is counted from trophiesBefore, the number at
// the end of the fight.
void ApplyVerdict(EndedFight& fight, const Plunder_response& verdict, int32_t trophiesBefore)
{
    Player& p = P();
    p.selfTrophyMount = 0;
    fight.counts = verdict.state() != PLUNDER_WAR_STATE_FAILED;
    if (!fight.counts) {
        Debug::Log("Plunder", "匹配数据失败" + Codec::ShortName(verdict.state()));
        if (!fight.isCutOff) return;  // a fight that was cut off is added to the history all the same
    } else {
        Debug::Log("Plunder", fight.isCutOff ? "掠夺异常数据效验数据正确" : "效验掠夺数据正确");
    }
    if (CameWithTheLogin(fight)) return;
    const Plunder_check_result& result = verdict.result_data();
    if (result.has_my_rank()) {
        auto trophies = int32_t(result.my_rank().trophy());
        p.selfTrophyMount = trophies - trophiesBefore;
        AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_SETTLEMENT, std::to_string(p.selfTrophyMount));
        PlayerModel::ChangePlayerData(PlayerDataType::TrophyMount, trophies - PlayerData::TrophyCount());
    }
    PlunderHistory& entry = fight.entry;
    entry.win_flag = fight.stars > 0;
    entry.trophy_change = p.selfTrophyMount;
    if (result.has_enemy_rank()) entry.trophy = int32_t(result.enemy_rank().trophy());
    PlunderBattleCombatRecordModel::UpdateAttackList(entry, fight.isCutOff);
}

void Settled(EndedFight fight, const Plunder_response& verdict, int32_t trophiesBefore)
{
    ApplyVerdict(fight, verdict, trophiesBefore);
    if (fight.isDuel) {
        std::optional<Duel> noted = duel.Noted();  // the next duel may have ended before this reply
        if (noted && noted->entry.start_time == fight.entry.start_time) duel.Forget();
    } else if (const auto& kept = CutOffRaid::Kept()) {
        Dict<int32_t, int32_t> haul = kept->haul;
        if (fight.stars > 0) AddPlunderExclusiveReward(haul);
        CutOffRaid::Settle(std::move(haul));  // the game may end before the player is home
        TutorialMgr::FinishFighting();
        if (fight.isCutOff) CutOffRaid::AddTroplyEnterMainSence();
    }
    RaidVerdict::Event_PlunderResult().Raise(fight);
}

// Asks until the server answers. The server settles a fight once, and gives the same answer when it is asked again.
Routine RequestVerdict(EndedFight fight, Plunder_event event, int32_t trophiesBefore, int32_t failures = 0)
{
    co_await RealSeconds(NetMgr::PauseAfter(failures));
    co_await Until(NetMgr::IsOnline);
    auto answered = [fight, event, trophiesBefore, failures](const Plunder_response& reply, Outcome outcome) {
        if (outcome != Outcome::Lost) return Settled(fight, reply, trophiesBefore);
        P().Run(RequestVerdict(fight, event, trophiesBefore, failures + 1));
    };
    Request request;  // not a member of the state, because a raid and a duel may be settled at the same time
    request.Send(&P(), NetAPIDef::eCTS_PLUNDER_EVENT, &event, answered);
}

Plunder_event Question(const EndedFight& fight)
{
    Plunder_event event;
    event.set_operate(PLUNDER_OPERATE_VERIFY);
    event.set_enemy_id(uint32_t(fight.entry.enemy_id));
    Plunder_check_data& data = *event.mutable_check_data();
    data.set_ai_flag(fight.entry.AI_flag);
    data.set_star_level(uint32_t(fight.stars));
    // The protocol has ms here, but seconds for a raid that was cut off.
    data.set_start_time(uint64_t(TimerMgr::GetMillisecond()));
    data.set_my_trophy(PlayerData::TrophyCount());
    data.set_enemy_trophy(fight.entry.trophy);
    for (int32_t id : fight.collectedIds) data.add_col_list(uint32_t(id));
    return event;
}

// Gives up a raid that has no entry for the history, so there is nothing to settle.
void QuitObservation()
{
    const AbnormalExit exit = CutOffRaid::Kept()->exit;
    if (!exit.enemyId || InRaid()) return;  // settled but for its haul, or under way again
    Plunder_event event = Question({.entry = {.enemy_id = exit.enemyId, .trophy = exit.enemyTrophy}});
    event.set_operate(PLUNDER_OPERATE_QUIT);
    event.mutable_check_data()->set_start_time(uint64_t(exit.startTime));
    event.mutable_check_data()->set_my_trophy(exit.myTrophy);
    NetMgr::Send(NetAPIDef::eCTS_PLUNDER_EVENT, &event);
    CutOffRaid::Forget();
}

}  // namespace

void RaidVerdict::Ask(EndedFight fight)
{
    if (fight.isDuel) duel.Note({fight.entry, fight.stars});
    Plunder_event event = Question(fight);
    P().Run(RequestVerdict(std::move(fight), std::move(event), PlayerData::TrophyCount()));
}

int32_t RaidVerdict::SelfTrophyMount() { return P().selfTrophyMount; }

void RaidVerdict::SettleEndedFights()
{
    P().CancelAll();
    CutOffRaid::Load();
    const auto& kept = CutOffRaid::Kept();
    if (kept && !kept->exit.enemyId) CutOffRaid::AddTroplyEnterMainSence();
    if (kept && kept->IsOver()) SettleCutOffRaid();
    if (std::optional<Duel> fought = duel.Noted()) {
        Ask({.entry = fought->entry, .stars = fought->stars, .isDuel = true, .isCutOff = true});
    }
}

void RaidVerdict::SettleCutOffRaid()
{
    const auto& kept = CutOffRaid::Kept();
    if (!kept) return;
    if (!kept->entry) return QuitObservation();
    const bool wasFought = kept->end == CutOffRaid::End::Fought;
    if (!wasFought) CutOffRaid::SetGivenUp();  // the game may end, or be loaded anew, before the answer
    EndedFight fight{.entry = *kept->entry, .stars = kept->exit.starLevel, .isCutOff = true};
    // In the protocol, a raid that was given up has neither the items nor the flag for computers.
    if (wasFought) {
        for (const auto& [id, count] : kept->haul) {
            fight.collectedIds.insert(fight.collectedIds.end(), size_t(count), id);
        }
    }
    Plunder_event event = Question(fight);
    Plunder_check_data& data = *event.mutable_check_data();
    data.set_start_time(uint64_t(kept->exit.startTime));
    data.set_my_trophy(kept->exit.myTrophy);
    if (!wasFought) data.clear_ai_flag();
    P().Run(RequestVerdict(std::move(fight), std::move(event), PlayerData::TrophyCount()));
}
