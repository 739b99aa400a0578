#include "game/core/PlayerData.h"

#include <network.pb.h>

#include "engine/assets/Database.h"
#include "engine/core/Game.h"
#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Event;

namespace {

struct State {
    int32_t userID = 0;
    std::string userName, avatarUrl;
    int32_t avatarAndAvatarBox = 100 << 16 | 100;  // the default picture and frame
    int32_t currentGold = 0, goldCeiling = 0;
    int32_t currentStone = 0, stoneCeiling = 0;
    int32_t currentGem = 0;
    int32_t currentAP = 0, apCeiling = 0;
    int32_t apTimer = 0, apRecoverTime = 0;
    int64_t apRecoverTimestamp = 0;
    int32_t level = 1, currentExp = 0;
    int32_t vipLevel = 0, vipScore = 0;
    int32_t leagueId = 0;
    int32_t changeNameCount = 0;
    int32_t offlineTime = 0;
    int32_t trophyCount = 0;
    int32_t taskStar = 0;
};
engine::PerGame<State> S;

// Stores the value and raises the event with the difference.
void SetAndRaiseDifference(int32_t& stored, int32_t value, const Event<int32_t>& event)
{
    int32_t before = std::exchange(stored, value);
    event.RaiseToAll(value - before);
}

// Stores the value and raises the event with the new value.
void SetAndRaise(int32_t& stored, int32_t value, const Event<int32_t>& event)
{
    stored = value;
    event.RaiseToAll(value);
}

// ---- the recovery of stamina (AP): while the player has less than his limit, a timer runs until the next point

void CallBack_APTimerOver();

void OpenAPTimer()
{
    State& s = S();
    if (TimerMgr::IsTimerOpen(s.apTimer)) TimerMgr::CloseOneTimer(s.apTimer);
    auto seconds = float(s.apRecoverTimestamp - TimerMgr::GetSeconds());
    s.apTimer = TimerMgr::OpenOneTimerWithSecond(seconds, CallBack_APTimerOver);
}

void RecoverAP()
{
    State& s = S();
    if (s.currentAP >= s.apCeiling || TimerMgr::IsTimerOpen(s.apTimer)) return;
    s.apRecoverTimestamp = TimerMgr::GetSeconds() + s.apRecoverTime;
    OpenAPTimer();
}

// Adds the points that have recovered by now. If a recovery was under way, this also clamps the stamina to its limit.
void InitializeAP()
{
    State& s = S();
    if (TimerMgr::IsTimerOpen(s.apTimer)) TimerMgr::CloseOneTimer(s.apTimer);  // a timer of the previous login
    if (s.apRecoverTimestamp == 0) return;
    int64_t now = TimerMgr::GetSeconds(), gained = 0;
    if (now >= s.apRecoverTimestamp && s.apRecoverTime > 0) {
        gained = (now - s.apRecoverTimestamp) / s.apRecoverTime + 1;
        s.apRecoverTimestamp += gained * s.apRecoverTime;
    }
    s.currentAP = int32_t(std::clamp<int64_t>(s.currentAP + gained, 0, s.apCeiling));
    if (s.currentAP < s.apCeiling) {
        OpenAPTimer();
    } else {
        s.apRecoverTimestamp = 0;
    }
}

// Adds one point, or several when the game was in the background for longer.
void CallBack_APTimerOver()
{
    InitializeAP();
    PlayerData::Event_ActionPowerChanged().RaiseToAll(S().currentAP);
}

// ---- levels: a level's row says how many points lead to the next level; the last row is the highest level

// The row of the current level when the points suffice for the next one, else null.
template <class Row>
const Row* NextStep(const std::vector<const Row*>& rows, int32_t level, int32_t points)
{
    if (rows.empty() || level >= rows.back()->id) return nullptr;
    auto row = std::ranges::find(rows, level, &Row::id);
    if (row != rows.end()) return points >= (*row)->exp ? *row : nullptr;
    Debug::LogErrorFormat("There is no row for level {0}", level);
    return nullptr;
}

void InitializeVIPData()
{
    const VIPData* row = TableDataMgr::GetSingleVIPData(S().vipLevel);
    if (!row) return Debug::LogErrorFormat("There is no row for VIP level {0}", S().vipLevel);
    S().apCeiling = row->apLimit;
    S().apRecoverTime = row->apRecoverTime;
}

// Applies the benefits of the VIP level that the player has just reached.
void RefreshRelateOfVIP()
{
    State& s = S();
    InitializeVIPData();
    if (const VIPData* row = TableDataMgr::GetSingleVIPData(s.vipLevel)) {
        s.goldCeiling += row->resourcesLimit;
        s.stoneCeiling += row->resourcesLimit;
        PlayerData::Event_StoneCeilingChanged().RaiseToAll(s.stoneCeiling);
        PlayerData::Event_GoldCeilingChanged().RaiseToAll(s.goldCeiling);
    }
    RecoverAP();
}

}  // namespace

int32_t PlayerData::UserID() { return S().userID; }
void PlayerData::SetUserID(int32_t id) { S().userID = id; }
const std::string& PlayerData::UserName() { return S().userName; }
const std::string& PlayerData::AvatarUrl() { return S().avatarUrl; }
int32_t PlayerData::AvatarAndAvatarBox() { return S().avatarAndAvatarBox; }
int32_t PlayerData::AvatarID() { return S().avatarAndAvatarBox >> 16; }
int32_t PlayerData::AvatarBoxID() { return S().avatarAndAvatarBox & 0xFFFF; }
int32_t PlayerData::CurrentGold() { return S().currentGold; }
int32_t PlayerData::GoldCeiling() { return S().goldCeiling; }
int32_t PlayerData::CurrentStone() { return S().currentStone; }
int32_t PlayerData::StoneCeiling() { return S().stoneCeiling; }
int32_t PlayerData::CurrentGem() { return S().currentGem; }
int32_t PlayerData::CurrentAP() { return S().currentAP; }
int32_t PlayerData::APCeiling() { return S().apCeiling; }
int32_t PlayerData::ApRecoverTime() { return S().apRecoverTime; }
int64_t PlayerData::ApRecoverTimestamp() { return S().apRecoverTimestamp; }
int32_t PlayerData::ApTimer() { return S().apTimer; }
int32_t PlayerData::Level() { return S().level; }
int32_t PlayerData::CurrentExp() { return S().currentExp; }
int32_t PlayerData::VipLevel() { return S().vipLevel; }
int32_t PlayerData::VipScore() { return S().vipScore; }
int32_t PlayerData::LeagueId() { return S().leagueId; }
int32_t PlayerData::ChangeNameCount() { return S().changeNameCount; }
int32_t PlayerData::OfflineTime() { return S().offlineTime; }
int32_t PlayerData::TrophyCount() { return S().trophyCount; }
int32_t PlayerData::TaskStar() { return S().taskStar; }

void PlayerData::SetUserName(std::string name)
{
    S().userName = std::move(name);
    Event_UserNameChange().RaiseToAll(S().userName);
}

void PlayerData::SetAvatarUrl(std::string address)
{
    S().avatarUrl = std::move(address);
    Event_AvatarUrlChanged().RaiseToAll(S().avatarUrl);
}

void PlayerData::SetAvatarAndAvatarBox(int32_t packed)
{
    S().avatarAndAvatarBox = packed;
    Event_AvatarDataChanged().RaiseToAll();
}

void PlayerData::SetCurrentGold(int32_t value)
{
    Debug::LogFormat("金币数量发生变更,变化前{0}，变化后{1}", S().currentGold, value);
    SetAndRaiseDifference(S().currentGold, value, Event_GoldChange());
}

void PlayerData::SetGoldCeiling(int32_t value) { SetAndRaise(S().goldCeiling, value, Event_GoldCeilingChanged()); }

void PlayerData::SetCurrentStone(int32_t value)
{
    Debug::LogFormat("石砖数量发生变更,变化前{0}，变化后{1}", S().currentStone, value);
    SetAndRaiseDifference(S().currentStone, value, Event_StoneChange());
}

void PlayerData::SetStoneCeiling(int32_t value) { SetAndRaise(S().stoneCeiling, value, Event_StoneCeilingChanged()); }

void PlayerData::SetCurrentGem(int32_t value) { SetAndRaiseDifference(S().currentGem, value, Event_DiamondChange()); }

void PlayerData::SetCurrentAP(int32_t value)
{
    State& s = S();
    s.currentAP = value;
    if (value < s.apCeiling) {
        RecoverAP();
    } else {
        if (TimerMgr::IsTimerOpen(s.apTimer)) TimerMgr::CloseOneTimer(s.apTimer);
        s.apRecoverTimestamp = 0;  // otherwise InitializeAP would clamp the stamina to its limit at the next login
    }
    Event_ActionPowerChanged().RaiseToAll(value);
}

void PlayerData::SetCurrentExp(int32_t value)
{
    State& s = S();
    s.currentExp = value;
    while (const auto* row = NextStep(TableDataMgr::GetAllRoleExpDatas(), s.level, s.currentExp)) {
        s.currentExp -= row->exp;
        s.level++;
        Event_LevelChanged().RaiseToAll(s.level);
    }
    Event_ExpChanged().RaiseToAll(s.currentExp);
}

void PlayerData::SetVipScore(int32_t value)
{
    State& s = S();
    if (value <= s.vipScore) return Debug::LogError("错误,VIP经验减少");
    Debug::LogFormat("VIP经验发生变更，变化前{0},变化后{1}", s.vipScore, value);
    SetAndRaise(s.vipScore, value, Event_VIPScoreChange());
    while (const auto* row = NextStep(TableDataMgr::GetAllVIPDatas(), s.vipLevel, s.vipScore)) {
        SetAndRaise(s.vipScore, s.vipScore - row->exp, Event_VIPScoreChange());
        s.vipLevel++;
        RefreshRelateOfVIP();
        Event_VIPLevelChange().RaiseToAll(s.vipLevel);
    }
}

void PlayerData::SetLeagueId(int32_t value) { SetAndRaise(S().leagueId, value, Event_LeagueIDChenged()); }

void PlayerData::SetChangeNameCount(int32_t value) { S().changeNameCount = value; }

void PlayerData::SetOfflineTime(int32_t value) { S().offlineTime = value; }

void PlayerData::SetTrophyCount(int32_t value)
{
    S().trophyCount = value;
    Event_TrophyCountChanged().RaiseToAll();
}

void PlayerData::SetTaskStar(int32_t value)
{
    if (value > S().taskStar) SetAndRaiseDifference(S().taskStar, value, Event_TaskStarCountChanged());
}

void PlayerData::InitializeServerData(int32_t goldCeiling, int32_t stoneCeiling,
                                      const GameProto::Player_data& playerData,
                                      const GameProto::Essential_data& essentialData, const GameProto::AP_data& apData,
                                      int32_t taskStar)
{
    State& s = S();
    s.userName = playerData.name();
    s.avatarUrl = playerData.url_icon();
    s.avatarAndAvatarBox = int32_t(playerData.icon());
    s.vipLevel = int32_t(playerData.vip_level());
    s.leagueId = int32_t(playerData.alliance_id());
    s.vipScore = int32_t(playerData.vip_score());
    s.changeNameCount = int32_t(playerData.change_name_count());
    s.currentGold = int32_t(essentialData.coin());
    s.currentStone = int32_t(essentialData.stone());
    s.currentGem = int32_t(essentialData.diamond());
    s.currentExp = int32_t(essentialData.exp());
    s.level = int32_t(essentialData.level());
    s.trophyCount = int32_t(essentialData.trophy());
    s.offlineTime = int32_t(essentialData.offline_time());
    s.currentAP = int32_t(apData.ap());
    s.apRecoverTimestamp = int64_t(apData.next_ap_time());
    s.taskStar = taskStar;
    s.goldCeiling = goldCeiling;
    s.stoneCeiling = stoneCeiling;
    InitializeVIPData();
    InitializeAP();
}

void PlayerData::InitializeCacheData(const engine::SqlTable& table)
{
    State& s = S();
    for (auto row : table) {
        s.userName = row["name"].Text();
        s.avatarAndAvatarBox = row["avatarAndAvatarBox"].Int();
        s.avatarUrl = row["avatar_url"].Text();
        s.currentExp = row["exp"].Int();
        s.level = row["level"].Int();
        s.vipScore = row["vip_exp"].Int();
        s.vipLevel = row["vip_level"].Int();
        s.changeNameCount = row["changNameCount"].Int();
        s.leagueId = row["league_ID"].Int();
        s.currentGold = row["currentGold"].Int();
        s.goldCeiling = row["goldLimit"].Int();
        s.currentStone = row["currentStone"].Int();
        s.stoneCeiling = row["stoneLimit"].Int();
        s.currentGem = row["gem"].Int();
        s.currentAP = row["currentAP"].Int();
        s.taskStar = row["taskStar"].Int();
        s.apRecoverTimestamp = row["timeStamp"].Int64();
    }
    InitializeVIPData();
    InitializeAP();
}
