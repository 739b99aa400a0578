#include "game/features/raids/PlunderUIModel.h"

#include <network.pb.h>

#include "engine/assets/Record.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/core/ComUtil.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/PlayerModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/SoundMgr.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/dialogs/ConfirmUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;
using enum NetAPIDef::Id;

RECORD(AbnormalExit, starLevel, startTime, enemyId, myTrophy, enemyTrophy, nextMount)

namespace {

constexpr size_t mostBalls = 50;

struct State : Owner {
    PlunderUIEnum uiState = PlunderUIEnum::PlunderMainUI;
    LineUpCandidates candidates;
    LineUp battle, defence;
    std::vector<int32_t> battleServerData, defensiveServerData;
    std::vector<int32_t> rewardDataList;     // of a raid that was cut off before the way home
    std::vector<AbnormalExit> abnormalData;  // one at most
    bool showPlunderUI = false;
    Request verdict;
    Event<> redotRefresh;
};
PerGame<State> S;

// Null when none is being edited.
LineUp* Edited()
{
    switch (S().uiState) {
        case PlunderUIEnum::PlunderBattleUI:
            return &S().battle;
        case PlunderUIEnum::PlunderDefensiveUI:
            return &S().defence;
        default:
            return nullptr;
    }
}

void MarkMembers()
{
    auto has = [](const LineUp& lineUp, const LineUpDragon& dragon) {
        return std::ranges::find(lineUp, dragon) != lineUp.end();
    };
    for (const LineUp* lineUp : {&S().battle, &S().defence}) {
        for (const LineUpDragon& dragon : *lineUp) {
            if (dragon) dragon->lineUpState = BiologicalState(has(S().battle, dragon) + 2 * has(S().defence, dragon));
        }
    }
}

bool HasRoom(const LineUp& lineUp)
{
    auto most = std::min(lineUp.size(), MapMgr::AllBaseCampMonsterDic().Size());
    return size_t(CountOf(lineUp)) < most;
}

void Write(const LineUp& lineUp, google::protobuf::RepeatedPtrField<Monster_data>& army)
{
    for (const LineUpDragon& dragon : lineUp) {
        Monster_data& sent = *army.Add();
        sent.mutable_identity()->set_only_id(uint32_t(dragon ? dragon->monsterOnlyId : 0));
        sent.mutable_identity()->set_monster_id(uint32_t(dragon ? dragon->objectdata->id : 0));
        if (dragon) sent.set_name(dragon->monsterName);
    }
}

std::vector<int32_t> Read(const google::protobuf::RepeatedPtrField<Monster_data>& army)
{
    std::vector<int32_t> saved;
    for (const Monster_data& dragon : army) saved.push_back(int32_t(dragon.identity().only_id()));
    return saved;
}

std::vector<CommonRewardData> TakeSavedHaul()
{
    std::vector<CommonRewardData> haul;
    for (int32_t id : std::exchange(S().rewardDataList, {})) haul.emplace_back(id, 1);
    return haul;
}

void MapInitialzeLoadFinish()
{
    if (!OnIsland()) return;
    PlunderUIModel::InitData();
    bool isSettled = S().abnormalData.empty() && PlunderInProgressModel::AbnormalExitList().empty();
    if (isSettled && !S().rewardDataList.empty()) PlunderUIModel::BringHome(TakeSavedHaul());
    if (std::exchange(S().showPlunderUI, false)) UIMgr::ShowUI(UIDef::PlunderUI);
}

// A raid's dragons come and go too, but not on the island.
void Listen()
{
    MapMgr::Event_MapInitialzeLoadFinish().AddOnce(&S(), MapInitialzeLoadFinish);
    auto rebuild = +[](MapObject*) { PlunderUIModel::InitData(); };
    MapMgr::Event_AddMonsterWhenGameProgress().AddOnce(&S(), rebuild);
    MapMgr::Event_RemoveMonsterWhenGameProgress().AddOnce(&S(), rebuild);
}

void Pay()
{
    if (PlunderInitialPromptUIModel::PlunderFreeTimes() > 0) {
        AnalyticsModel::UserDefineEvent(
            SelfEvent::PLUNDER_MATCH_COST,
            Format("掠夺匹配消耗 Free{0}", PlunderInitialPromptUIModel::PlunderFreeTimes()));
        return PlunderInitialPromptUIModel::DelPlunderFreeTimes();
    }
    PlayerModel::ChangePlayerDataSendServer(MATERIAL_MONEY, ECMT_BUY_LEVEL_TIME, -PlunderUIModel::PlunderCost());
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_COST, "掠夺匹配消耗 Coin");
}

void ReportStart()
{
    using enum AttributionEvent;
    bool isFirst = !AttributionModel::CheckEventRecorded(FirstRaidStarted);
    AttributionModel::SendAttributionEventNoRepeat(isFirst ? FirstRaidStarted : SecondRaidStarted);
    ZendraGameCallNative::EventTouTiaoCustomizeEvent(isFirst ? "attack_start_1" : "attack_start_2", "player_level",
                                                     std::to_string(PlayerData::Level()));
}

}  // namespace

PlunderUIEnum PlunderUIModel::UiState() { return S().uiState; }
void PlunderUIModel::SetUiState(PlunderUIEnum state) { S().uiState = state; }

// ---- line-ups

void PlunderUIModel::InitData()
{
    State& s = S();
    if (!OnIsland()) return;  // elsewhere nobody is at home
    s.candidates.Rebuild();
    s.battle = s.candidates.Restore(s.battleServerData);
    s.defence = s.candidates.Restore(s.defensiveServerData);
    MarkMembers();
    s.redotRefresh.Raise();
}

const LineUp& PlunderUIModel::BattleLineUpList() { return S().battle; }
const LineUp& PlunderUIModel::DefensiveLineUpList() { return S().defence; }
const LineUpCandidates& PlunderUIModel::Candidates() { return S().candidates; }
bool PlunderUIModel::ShowBattleRedDot() { return HasRoom(S().battle); }
bool PlunderUIModel::ShowDefensiveRedDot() { return HasRoom(S().defence); }
Event<>& PlunderUIModel::Event_RedotRefresh() { return S().redotRefresh; }

const LineUp& PlunderUIModel::GetCurrentLineupData()
{
    static const LineUp nobody;
    const LineUp* edited = Edited();
    return edited ? *edited : nobody;
}

void PlunderUIModel::ShowMonsterTypeData(MonsterType type) { S().candidates.Show(type, GetCurrentLineupData()); }

bool PlunderUIModel::Join(const LineUpDragon& dragon)
{
    LineUp* edited = Edited();
    if (!edited || std::ranges::find(*edited, dragon) != edited->end()) return true;
    auto free = std::ranges::find(*edited, nullptr);
    if (free == edited->end()) return false;
    *free = dragon;
    MarkMembers();
    return true;
}

void PlunderUIModel::OnCancelLineUp(const LineUpDragon& dragon)
{
    LineUp* edited = Edited();
    if (!edited) return;
    std::ranges::replace(*edited, dragon, nullptr);
    dragon->lineUpState = BiologicalState::None;
    MarkMembers();
}

void PlunderUIModel::RefreshLineUpList()
{
    State& s = S();
    s.battleServerData = LineUpCandidates::Save(s.battle);
    s.defensiveServerData = LineUpCandidates::Save(s.defence);
    Plunder_army_data army;
    Write(s.battle, *army.mutable_attack_army());
    Write(s.defence, *army.mutable_defense_army());
    int32_t power = LineUpPower::WithHandbook(s.defence);
    army.set_defen_power(uint32_t(power));
    army.set_handbook_bonus(HandbookModel::SeverBonus());
    if (PlayerProfile::CombatPowerValueSectionChange(power) != -1) {
        AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_COMBAT_POWER_DISTRIBUTION, std::to_string(power));
    }
    NetMgr::CacheSend(eCTS_GAMESER_UPDATE_ARMY_INFO, &army);
    s.redotRefresh.Raise();
}

// ---- the way into a raid

bool PlunderUIModel::IsFirstRaid() { return !TutorialModel::IsTutorialComplete(TutorialSection::PlunderFighting); }

int32_t PlunderUIModel::PlunderCost()
{
    constexpr int32_t raidPrice = 1401;
    const ConstValue* price = TableDataMgr::GetSingleConstValue(raidPrice);
    return price ? price->value : 5;
}

bool PlunderUIModel::CanPay()
{
    return PlunderInitialPromptUIModel::PlunderFreeTimes() > 0 || PlayerData::CurrentGold() >= PlunderCost();
}

void PlunderUIModel::AskAboutTheShield(std::function<void()> goOn)
{
    if (PlunderInitialPromptUIModel::ShieldTimeLeft() <= 0) return goOn();
    auto* question = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI);
    if (!question) return;
    question->SetTitleText(L10NMgr::GetText(29300001));
    question->SetContentText(L10NMgr::GetText(29300033));
    question->SetYesButtonText(L10NMgr::GetText(22200004));
    question->SetNoButtonText(L10NMgr::GetText(22200003));
    question->SetCallback([goOn = std::move(goOn)](bool yes) {
        if (yes) goOn();
    });
}

// The island is left before the other one is built: each map goes with its panel.
bool PlunderUIModel::EnterPlunderScene(const Plunder_response& found, bool isPaid, bool isRevenge)
{
    if (found.state() != PLUNDER_WAR_STATE_SUCCESS && found.state() != PLUNDER_WAR_STATE_MATCH_AI) {
        Debug::Log("Plunder", "请求玩家失败返回状态" + Plunder_event_state_Name(found.state()));
        return false;
    }
    if (isPaid) Pay();
    PlunderInitialPromptUIModel::BreakTheShield();
    ForgetCutOff();
    LineUp attackers = S().battle;
    PlunderInProgressModel::SetTrophiesBefore(PlayerData::TrophyCount());
    UIMgr::HideUI(UIDef::PlunderUI);
    UIMgr::HideUI(UIDef::MainUI);
    MapMgr::LoadPlunderData(found.grid(), true);
    PlunderInProgressModel::ParseFromProtobuffData(found);
    ReportOpponent(found);
    PlunderInProgressModel::Begin(attackers, isRevenge);
    UIMgr::ShowUI(UIDef::PlunderInProgressUI);
    SoundMgr::PlayPlunderBGM();
    ReportStart();
    return true;
}

void PlunderUIModel::ReportOpponent(const Plunder_response& found)
{
    bool isPlayer = found.state() == PLUNDER_WAR_STATE_SUCCESS;
    AnalyticsModel::UserDefineEvent(isPlayer ? SelfEvent::PLUNDER_MATCH_PLAYER : SelfEvent::PLUNDER_MATCH_AI,
                                    std::to_string(found.dest_user_id()));
    AnalyticsModel::PlunderMatchCupRecording(PlayerData::TrophyCount(), int32_t(found.rank_data().trophy()));
    int32_t enemy = PlunderInProgressModel::EnemyPower(), own = LineUpPower::WithHandbook(S().battle);
    if (enemy <= own) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_HIGH_WARFARE,
                                    Format("enemy CombatPower:{0}self CombatPower:{1}", enemy, own));
}

void PlunderUIModel::ReturnToLobby()
{
    S().showPlunderUI = true;
    UIMgr::ShowUI(UIDef::MainUI);
}

// ---- a raid that was cut off

int32_t PlunderUIModel::CutOffEnemy()
{
    const auto& own = PlunderInProgressModel::AbnormalExitList();
    const auto& list = own.empty() ? S().abnormalData : own;
    PlunderInProgressModel::SetNextCount(list.empty() ? 0 : list.back().nextMount);
    return list.empty() ? 0 : list.back().enemyId;
}

bool PlunderUIModel::MustChoose()
{
    return !IsFirstRaid() && CutOffEnemy() &&
           !PlunderBattleCombatRecordModel::PlunderHistoryAbnormalDataAttackList().empty();
}

void PlunderUIModel::CancelAbnormalRestore()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_GIVE_UP_FIGHTING, "PLUNDER_GIVE_UP_FIGHTING");
    const auto& own = PlunderInProgressModel::AbnormalExitList();
    const auto& list = own.empty() ? S().abnormalData : own;
    if (list.empty()) return;
    const AbnormalExit& raid = list.back();
    Plunder_event event;
    event.set_operate(PLUNDER_OPERATE_VERIFY);
    event.set_enemy_id(uint32_t(raid.enemyId));
    event.mutable_check_data()->set_start_time(uint64_t(raid.startTime));
    event.mutable_check_data()->set_my_trophy(raid.myTrophy);
    event.mutable_check_data()->set_enemy_trophy(raid.enemyTrophy);
    // Until the server has settled it, the choice remains.
    auto answered = [before = PlayerData::TrophyCount()](const Plunder_response& verdict, Outcome outcome) {
        if (outcome == Outcome::Lost) return;
        if (verdict.state() != PLUNDER_WAR_STATE_FAILED) PlunderInProgressModel::PlunderCheckData(verdict, before);
        PlunderBattleCombatRecordModel::AddAbnormalDataToAttackList(verdict.result_data().star_level() > 0,
                                                                    PlunderInProgressModel::SelfTrophyMount());
        std::vector<CommonRewardData> haul = TakeSavedHaul();
        PlunderUIModel::ForgetCutOff();
        PlunderUIModel::BringHome(haul);
    };
    S().verdict.Send<Plunder_response>(&S(), eCTS_PLUNDER_EVENT, &event, answered);
}

void PlunderUIModel::ForgetCutOff()
{
    S().abnormalData.clear();
    S().rewardDataList.clear();
    PlunderInProgressModel::ForgetCutOff();
    PlunderBattleCombatRecordModel::ForgetAbnormalData();
}

// On an island that is full of balls already it is left behind. It comes home once, however the game ends.
void PlunderUIModel::BringHome(const std::vector<CommonRewardData>& haul)
{
    bool hasRoom = TrophyBallMgr::BaseCampTrophyBallList().size() < mostBalls;
    if (!haul.empty() && hasRoom) {
        ComUtil::AddPlayerData(haul, {.isReported = true});
        GuideLogUpLoad::GuideLogMapObjectEvent(GuideLog_MapObjectType::Plunder, engine::ToText(haul[0].rewardID));
    }
    SavePlunderCacheData();
}

// ---- storage

void PlunderUIModel::LoadDataFromServer(const Plunder_army_data& data)
{
    Listen();
    S().battleServerData = Read(data.attack_army());
    S().defensiveServerData = Read(data.defense_army());
}

void PlunderUIModel::LoadPlunderFromLocalCache()
{
    Listen();
    for (const auto& row : LocalCache::LoadTable("plunder_army_data")) {
        S().battleServerData = engine::FromJson<std::vector<int32_t>>(row["attack_army"].Text());
        S().defensiveServerData = engine::FromJson<std::vector<int32_t>>(row["defense_army"].Text());
    }
}

void PlunderUIModel::LoadCacheRewardData()
{
    S().rewardDataList.clear();
    S().abnormalData.clear();
    for (const auto& row : LocalCache::LoadTable("plunder_army_data")) {
        S().rewardDataList = engine::FromJson<std::vector<int32_t>>(row["plunder_reward"].Text());
        std::string abnormal = row["plunder_abnormal"].Text();
        if (!abnormal.empty()) S().abnormalData = engine::FromJson<std::vector<AbnormalExit>>(abnormal);
    }
}

void PlunderUIModel::SavePlunderCacheData()
{
    if (!LocalCache::HasStore()) return;
    std::vector<int32_t> rewards;
    for (const auto& [id, count] : PlunderInProgressModel::AllCollectData()) {
        rewards.insert(rewards.end(), size_t(std::max(count, 0)), id);
    }
    const auto& own = PlunderInProgressModel::AbnormalExitList();
    LocalCache::Store().Run("REPLACE INTO plunder_army_data VALUES (1, ?, ?, ?, ?)",
                            engine::ToJson(S().battleServerData), engine::ToJson(S().defensiveServerData),
                            engine::ToJson(rewards.empty() ? S().rewardDataList : rewards),
                            engine::ToJson(own.empty() ? S().abnormalData : own));
}
