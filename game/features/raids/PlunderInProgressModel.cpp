#include "game/features/raids/PlunderInProgressModel.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/raids/CutOffRaid.h"
#include "game/features/raids/PlunderMgr.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/squads/HurtInformationModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/RaidRules.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/proto/Codec.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"

using namespace GameProto;
using enum PlunderInProgressUIState;

namespace {

constexpr float OBSERVATION_TIME = 30, ALL_TIME = 120, CHECK_TIME = 1;
constexpr float firstCheck = 4;  // seconds after a victory, before the first check whether anything is left to collect

// Where dragons that enter together stand around the chosen place.
constexpr Vec2 enterPostion[] = {{0, 0}, {-2, -2}, {-2, 2}, {2, 2}, {2, -2}};

// The state of one raid.
struct Raid {
    PlunderInProgressUIState phase = ObservationPeriod;
    bool isRunning = false;  // until it ends and the server is asked to settle it
    bool isPaused = false, isRevenge = false;
    float progressTimer = 0;       // seconds of looking around, and then of the raid from the safety period on
    float safeTime = 0;            // length of the safety period
    float postWarPlunderTime = 0;  // after a victory: since the last harvest or check for more
    int32_t collectionMount = 0;   // collected items; counted anew after the safety period
    int32_t collectionScore = 0;
    int32_t liveNumber = squadSize;  // five minus the fallen dragons, even if the line-up is smaller
    FightingCamp fightingCamp = FightingCamp::None;
    int32_t starMount = 0;
    std::vector<int32_t> collectedIds;  // the id of each collected item, as often as it was collected
    std::vector<LineUpDragon> goToBattleData;
};

struct State : Owner {
    Raid raid;
    Plunder_response found;  // the server's answer, without the island's land
    PlunderInProgressModel::Opponent opponent;
    LineUp monsterList, enemyList;
    int32_t trophiesBefore = -1;
    Request stakes;
};
PerGame<State> S;

float TimeLeft() { return ALL_TIME - S().raid.progressTimer; }

// How much of the safety period is over, from 0 to 1. Each collected item shortens the period.
float SafeFormula()
{
    const Raid& raid = S().raid;
    return (raid.progressTimer * 4 + float(raid.collectionMount) * 5) / 100;
}

// How close the defenders are to waking up, which they do at 1. Also the chance that a harvest wakes them.
float TriggerFormula()
{
    const Raid& raid = S().raid;
    return (raid.progressTimer - raid.safeTime) * 0.03f + 0.1f + float(raid.collectionMount) * 0.02f;
}

void SetPhase(PlunderInProgressUIState phase)
{
    S().raid.phase = phase;
    if (phase == BattleOverPeriod) S().raid.postWarPlunderTime = CHECK_TIME - firstCheck;
    PlunderInProgressModel::Event_PlunderProgressChange().Raise(phase);
    TutorialMgr::SwitchingPlunderState(int32_t(phase), PlunderInProgressModel::GetPlunderCanOperableMonster());
}

// ---- the end of the raid

PlunderHistory MakeHistoryEntry()
{
    const PlunderInProgressModel::Opponent& enemy = S().opponent;
    PlunderHistory raid{.enemy_id = enemy.id,
                        .level = enemy.level,
                        .trophy = enemy.trophies,
                        .name = enemy.name,
                        .url_icon = enemy.urlIcon,
                        .icon = enemy.icon,
                        .AI_flag = enemy.isComputer,
                        .start_time = enemy.foundAt};
    for (const Monster_data& dragon : S().found.defense_army()) {
        const Monster_identity_data& identity = dragon.identity();
        raid.dragons.push_back({int32_t(identity.only_id()), int32_t(identity.monster_id()), dragon.name()});
    }
    return raid;
}

float ScoreWith(FightingCamp winner)
{
    const Raid& raid = S().raid;
    bool won = winner == FightingCamp::PlayerCamp;
    return float(raid.collectionScore) + (won ? RaidRules::ScoreOfLiving(raid.liveNumber) : 0);
}

// Stores the result, so that the raid cannot be fought again if the game ends now.
int32_t SaveStars(FightingCamp winner)
{
    int32_t stars = RaidRules::GetStar(ScoreWith(winner));
    CutOffRaid::SetFought(stars);
    return stars;
}

// Ends the raid. Several reasons may come at once; only the first call counts.
void Finish()
{
    Raid& raid = S().raid;
    if (!std::exchange(raid.isRunning, false)) return;
    Debug::Log("掠夺结束");
    if (raid.phase == BattlePeriod) raid.fightingCamp = PlunderMgr::Fight().CalculateFightingResult();
    raid.starMount = SaveStars(raid.fightingCamp);
    bool fought = raid.phase == BattlePeriod || raid.phase == BattleOverPeriod;
    HurtInformationModel::SetCanShow(fought && CountOf(S().enemyList) > 0);
    PlunderMgr::ClearMonsterInstance();
    TutorialMgr::SetPlunderFightingValue(raid.starMount > 0);
    PlunderInProgressModel::Event_Settling().Raise();
    RaidVerdict::Ask({.entry = MakeHistoryEntry(), .stars = raid.starMount, .collectedIds = raid.collectedIds});
}

// Waits until the player's last dragon has finished dying, because the end of the raid returns it to its pool.
Routine FinishInNextFrame()
{
    co_await NextFrame();
    Finish();
}

void OnEndOfFighting(FightingCamp winner)
{
    if (!S().raid.isRunning) return;
    S().raid.fightingCamp = winner;
    PlunderMgr::StopEnterFightingAnimation();
    SaveStars(winner);
    if (winner == FightingCamp::PlayerCamp) return SetPhase(BattleOverPeriod);
    S().Run(FinishInNextFrame());
}

void ReportOpponent(const LineUp& attackers)
{
    AnalyticsModel::PlunderMatchCupRecording(PlayerData::TrophyCount(), S().opponent.trophies);
    auto withHandbook = [](int32_t power, float bonus) { return float(power) + float(power) * bonus; };
    const int32_t theirs = LineUpPower::GetOtherLineupCombat(S().found.defense_army(), S().found.allnc_tech());
    const float power = withHandbook(theirs, PlunderInProgressModel::EnemyBonuses().handbook);
    const float own = withHandbook(LineUpPower::GetOwnerLineupCombat(attackers), LineUpPower::OwnBonuses().handbook);
    if (power <= own) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_HIGH_WARFARE,
                                    Format("enemy CombatPower:{0}self CombatPower:{1}", power, own));
}

void OneMonsterDie(PlunderLineUpData& dragon)
{
    S().raid.liveNumber--;
    dragon.SetIsDie(true);
}

// ---- the periods of the raid

bool IsAnythingLeft()
{
    return std::ranges::any_of(MapMgr::MonsterHaverstList(), [](const MapObject* source) {
        CanNoBeCollectedReasonEnum reason = source->harvest.CanCollected();
        return reason == CanNoBeCollectedReasonEnum::Normal || reason == CanNoBeCollectedReasonEnum::MonsterFull;
    });
}

void CountStars()
{
    const int32_t starsBefore = S().raid.starMount;
    S().raid.starMount = RaidRules::GetStar(PlunderInProgressModel::ScoreFormula());
    PlunderInProgressModel::Event_UpdateScore().Raise(starsBefore);
}

void FinishIfNothingLeft()
{
    Raid& raid = S().raid;
    raid.postWarPlunderTime += Time::Delta();
    if (raid.postWarPlunderTime < CHECK_TIME) return;
    raid.postWarPlunderTime = 0;
    if (!IsAnythingLeft()) Finish();
}

// Runs once a frame. When a period ends, the next one begins in the same frame.
void Step()
{
    Raid& raid = S().raid;
    raid.progressTimer += Time::Delta();
    if (raid.phase == ObservationPeriod) {
        PlunderInProgressModel::Event_UpdatePlunderInProgressUITime().Raise(
            int32_t(std::max(OBSERVATION_TIME - raid.progressTimer, 0.f)), 0);
        if (raid.progressTimer > OBSERVATION_TIME) PlunderInProgressModel::EnterSafetyPeriod();
        return;
    }
    CountStars();
    if (raid.phase == SafetyPeriod && SafeFormula() >= 1) {
        raid.safeTime = raid.progressTimer;
        raid.collectionMount = 0;
        SetPhase(ProbabilityTriggerPeriod);
        Debug::Log("进入概率触发期");
    }
    if (raid.phase == ProbabilityTriggerPeriod && TriggerFormula() >= 1) PlunderInProgressModel::EnterBattlePeriod();
    float progress = 0;
    if (raid.phase == SafetyPeriod) progress = SafeFormula();
    if (raid.phase == ProbabilityTriggerPeriod) progress = TriggerFormula();
    PlunderInProgressModel::Event_UpdatePlunderInProgressUITime().Raise(int32_t(std::max(TimeLeft(), 0.f)), progress);
    if (TimeLeft() <= 0) return Finish();
    if (raid.phase == BattleOverPeriod) FinishIfNothingLeft();
}

}  // namespace

void PlunderInProgressModel::Update()
{
    const Raid& raid = S().raid;
    if (!raid.isRunning || raid.isPaused || PlunderMgr::TimingPause() || MapMgr::IsMapInitialzeLoading()) return;
    Step();
}

// ---- the opponent

bool PlunderInProgressModel::IsFound(const Plunder_response& reply)
{
    bool isFound = reply.state() == PLUNDER_WAR_STATE_SUCCESS || reply.state() == PLUNDER_WAR_STATE_MATCH_AI;
    if (!isFound) Debug::Log("Plunder", "请求玩家失败返回状态" + Codec::ShortName(reply.state()));
    return isFound;
}

bool PlunderInProgressModel::CheckOpponentAvailable(const Plunder_response& reply)
{
    switch (reply.state()) {
        case PLUNDER_WAR_STATE_SUCCESS:
        case PLUNDER_WAR_STATE_MATCH_AI:
            return true;
        case PLUNDER_WAR_STATE_ENEMY_ONLINE:
            Debug::Log("掠夺玩家在线，无法掠夺");
            break;
        case PLUNDER_WAR_STATE_ENEMY_PROTECTED:
            Debug::Log("被掠夺的玩家还在保护期");
            break;
        case PLUNDER_WAR_STATE_FAILED:
            Debug::Log("未知原因失败");
            break;
        default:
            return false;
    }
    AnimMgr::PlayThirdLevelTip(Words::NoIslandInReach);
    return false;
}

void PlunderInProgressModel::ParseFromProtobuffData(const Plunder_response& found)
{
    State& s = S();
    s.found = found;
    s.found.clear_grid();  // large, and only the map needs it
    s.trophiesBefore = PlayerData::TrophyCount();
    const Player_data& player = found.player_data();
    bool isComputer = found.state() == PLUNDER_WAR_STATE_MATCH_AI;
    s.opponent = {.id = int32_t(found.dest_user_id()),
                  .level = int32_t(found.level()),
                  .trophies = int32_t(found.rank_data().trophy()),
                  .name = player.name(),
                  .urlIcon = player.url_icon(),
                  .icon = int32_t(player.icon()),
                  .isComputer = isComputer,
                  .foundAt = TimerMgr::GetSeconds()};
    s.enemyList = {};
    size_t place = 0;
    for (const Monster_data& sent : found.defense_army()) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(int32_t(sent.identity().monster_id()));
        if (!row || place == size_t(squadSize)) continue;
        auto dragon = std::make_shared<PlunderLineUpData>();
        dragon->monsterName = sent.name();
        dragon->objectdata = row;
        s.enemyList[place++] = std::move(dragon);
    }
}

const PlunderInProgressModel::Opponent& PlunderInProgressModel::Enemy() { return S().opponent; }
const LineUp& PlunderInProgressModel::EnemyList() { return S().enemyList; }
int32_t PlunderInProgressModel::Winnings() { return int32_t(S().found.winning_streak()); }

SquadFight::SideBonuses PlunderInProgressModel::EnemyBonuses()
{
    return LineUpPower::OpponentBonuses(S().found.handbook_bonus(), S().found.allnc_tech());
}

int32_t PlunderInProgressModel::NextCount()
{
    const auto& kept = CutOffRaid::Kept();
    return kept ? kept->exit.nextMount : 0;
}

void PlunderInProgressModel::RequestStakes(std::function<void(int32_t victory, int32_t defeat)> told)
{
    Plunder_event event;
    event.set_operate(PLUNDER_OPERATE_GET_CHECK);
    event.set_enemy_id(uint32_t(Enemy().id));
    event.mutable_check_data()->set_ai_flag(Enemy().isComputer);
    event.mutable_check_data()->set_my_trophy(PlayerData::TrophyCount());
    event.mutable_check_data()->set_enemy_trophy(Enemy().trophies);
    auto answered = [told = std::move(told)](const Plunder_response& reply, Outcome) {
        if (reply.state() != PLUNDER_WAR_STATE_SUCCESS || reply.star_data_size() < 2) return;
        const int32_t now = PlayerData::TrophyCount();
        const int32_t afterDefeat = reply.star_data(0).my_trophy(), afterVictory = reply.star_data(1).my_trophy();
        told(afterVictory - now, afterDefeat - now);
    };
    S().stakes.Forget();  // an earlier answer would be about the previous opponent
    S().stakes.Send(&S(), NetAPIDef::eCTS_PLUNDER_EVENT, &event, std::move(answered));
}

// ---- the course of the raid

void PlunderInProgressModel::BeginRaid(const Plunder_response& found, LineUp attackers, bool isRevenge)
{
    State& s = S();
    const bool comesFromIsland = !InRaid();  // and not from another opponent, whom the player has paid to skip
    const int32_t skipped = isRevenge ? 0 : NextCount() + (comesFromIsland ? 0 : 1);
    if (TutorialModel::IsTutorialUnlockAndNotComplete(TutorialSection::PlunderFighting)) {
        AnalyticsModel::UserDefineEvent(SelfEvent::Trigger_Guide_ID_14140);
    }
    const bool showsLoading = comesFromIsland;
    MapMgr::LoadPlunderData(found.grid(), showsLoading);
    ParseFromProtobuffData(found);
    if (!isRevenge) ReportOpponent(attackers);
    s.CancelAll();
    PlunderMgr::ClearMonsterInstance();
    PlunderMgr::Fight().Event_OnEndOfFighting.Set(&s, OnEndOfFighting);
    PlunderMgr::Event_SelfDead().Set(&s, OneMonsterDie);
    s.raid = {.isRunning = true, .isRevenge = isRevenge};
    s.monsterList = std::move(attackers);
    for (const LineUpDragon& dragon : s.monsterList) {
        if (!dragon) continue;
        dragon->SetGoToBattle(false);
        dragon->SetIsDie(false);
    }
    CutOffRaid::Begin({.startTime = TimerMgr::GetSeconds(),
                       .enemyId = s.opponent.id,
                       .myTrophy = PlayerData::TrophyCount(),
                       .enemyTrophy = s.opponent.trophies,
                       .nextMount = skipped});
    SetPhase(ObservationPeriod);
}

void PlunderInProgressModel::EnterSafetyPeriod()
{
    State& s = S();
    if (s.raid.phase != ObservationPeriod || !s.raid.isRunning) return;
    s.raid.progressTimer = 0;
    PlunderMgr::Init(s.monsterList, s.enemyList);
    SetPhase(SafetyPeriod);
    // Updates the panel's countdown here, because Update() pauses if the player starts the battle at once.
    Event_UpdatePlunderInProgressUITime().Raise(int32_t(TimeLeft()), 0);
    Debug::Log("进入安全采集期");

    // From now on the raid counts. If the game ends, the player can only continue this raid or accept a defeat.
    CutOffRaid::SetEntry(MakeHistoryEntry());
}

void PlunderInProgressModel::EnterBattlePeriod()
{
    EnterSafetyPeriod();
    const Raid& raid = S().raid;
    if (!raid.isRunning || (raid.phase != SafetyPeriod && raid.phase != ProbabilityTriggerPeriod)) return;
    SetPhase(BattlePeriod);
    Debug::Log("进入战斗期");
    PlunderMgr::PlayFinghtAnimation();
}

void PlunderInProgressModel::SaveResult() { SaveStars(PlunderMgr::Fight().CalculateFightingResult()); }
void PlunderInProgressModel::Retreat() { Finish(); }

// A player who has only looked around meets the same opponent the next time, except after a revenge.
void PlunderInProgressModel::Leave()
{
    State& s = S();
    s.CancelAll();
    bool onlyLooked = s.raid.isRunning && s.raid.phase == ObservationPeriod && !s.raid.isRevenge;
    PlunderMgr::ClearMonsterInstance();
    s.raid = {};
    // Gives the haul before the island is loaded, so that the loot ball with it is there from the start.
    onlyLooked ? CutOffRaid::Postpone() : CutOffRaid::AddTroplyEnterMainSence();
}

PlunderInProgressUIState PlunderInProgressModel::PlunderProgressState() { return S().raid.phase; }
void PlunderInProgressModel::SetPaused(bool paused) { S().raid.isPaused = paused; }

void PlunderInProgressModel::RestartObservation()
{
    S().raid.progressTimer = 0;
    SetPaused(false);
}

void PlunderInProgressModel::EndRevenge() { S().raid.isRevenge = false; }

const LineUp& PlunderInProgressModel::MonsterList() { return S().monsterList; }

bool PlunderInProgressModel::MayCollect()
{
    const Raid& raid = S().raid;
    return raid.isRunning && raid.phase != ObservationPeriod && raid.phase != BattlePeriod;
}

// ---- sending dragons in

void PlunderInProgressModel::AddChoiceMonster(const LineUpDragon& dragon)
{
    if (dragon->GoToBattle()) return Debug::Log("该生物已经上场");
    S().raid.goToBattleData.push_back(dragon);
}

void PlunderInProgressModel::RemoveChoiceMonster(const LineUpDragon& dragon)
{
    if (!std::erase(S().raid.goToBattleData, dragon)) Debug::Log("该生物已经上场");
}

void PlunderInProgressModel::RemoveAllChoiceMonster() { S().raid.goToBattleData.clear(); }

void PlunderInProgressModel::DragEndPutDownMonster(Vec2 place)
{
    if (S().raid.goToBattleData.empty() || !S().raid.isRunning || PlunderMgr::TimingPause()) return;
    EnterSafetyPeriod();
    const std::vector<LineUpDragon> dragons = std::exchange(S().raid.goToBattleData, {});
    for (size_t i = 0; i < dragons.size(); i++) {
        PlunderMgr::Enter(*dragons[i], place + enterPostion[i % std::size(enterPostion)]);
        dragons[i]->SetGoToBattle(true);
        Debug::Log("怪物下场,生成一个怪物入场");
    }
    TutorialMgr::ChoiceBattleMonster(GetPlunderCanOperableMonster());
}

int32_t PlunderInProgressModel::GetPlunderCanOperableMonster()
{
    auto waits = [](const LineUpDragon& dragon) { return dragon && !dragon->GoToBattle(); };
    auto next = std::ranges::find_if(S().monsterList, waits);
    return next == S().monsterList.end() ? -1 : int32_t(next - S().monsterList.begin());
}

// ---- what the raid brings

void PlunderInProgressModel::CollectedAnItem(const MapObjectData& item, int32_t count, MapObject& source)
{
    State& s = S();
    Raid& raid = s.raid;
    Debug::LogFormat("采集了一个物品ID为：{0}", item.id);
    raid.collectedIds.insert(raid.collectedIds.end(), size_t(count), item.id);
    raid.postWarPlunderTime = 0;
    raid.collectionMount += count;
    raid.collectionScore += count * source.BasicData().harvestScore;
    const bool isOrb = item.objectType == MapObject::OBJECT_TYPE_PURIFY_POWER;  // a loot ball cannot hold orbs
    if (!isOrb) CutOffRaid::AddToHaul(item.id, count);
    if (raid.phase == BattleOverPeriod) SaveStars(raid.fightingCamp);  // this item may bring another star
    Event_Collected().Raise(&source, item.id, count);
    for (const MapGrid* cell : source.staticMapGridList) {  // the land under the source becomes dark
        MapMgr::SealOneLand(cell->point);
        VFXMgr::PlayPlunderFightingVFX(*cell);
    }
    if (raid.phase == ProbabilityTriggerPeriod && engine::Random::Shared().Float(0, 1) < TriggerFormula()) {
        EnterBattlePeriod();
    }
}

const Dict<int32_t, int32_t>& PlunderInProgressModel::AllCollectData()
{
    static const Dict<int32_t, int32_t> nothing;
    const auto& kept = CutOffRaid::Kept();
    return kept ? kept->haul : nothing;
}

float PlunderInProgressModel::ScoreFormula() { return ScoreWith(S().raid.fightingCamp); }
int32_t PlunderInProgressModel::StarMount() { return S().raid.starMount; }
int32_t PlunderInProgressModel::SelfTrophyMount() { return RaidVerdict::SelfTrophyMount(); }
int32_t PlunderInProgressModel::TrophiesBefore()
{
    return S().trophiesBefore < 0 ? PlayerData::TrophyCount() : S().trophiesBefore;
}

// ---- duels in the arena

void PlunderInProgressModel::SettleDuel(int32_t stars)
{
    S().raid = {.starMount = stars};
    HurtInformationModel::SetCanShow(true);
    RaidVerdict::Ask({.entry = MakeHistoryEntry(), .stars = stars, .isDuel = true});
}

// ---- the end of the game or of its connection

void PlunderInProgressModel::RefreshDataOnDropped()
{
    State& s = S();
    s.CancelAll();
    if (std::exchange(s.raid.isRunning, false)) PlunderMgr::ClearMonsterInstance();
    s.raid.phase = ObservationPeriod;
    s.trophiesBefore = -1;
}
