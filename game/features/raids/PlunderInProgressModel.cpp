#include "game/features/raids/PlunderInProgressModel.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/boot/GameMgr.h"
#include "game/core/ComUtil.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/PlayerModel.h"
#include "game/core/TimerMgr.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderMgr.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidRules.h"
#include "game/features/squads/HurtInformationModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;
using enum PlunderInProgressUIState;

namespace {

constexpr float OBSERVATION_TIME = 30, ALL_TIME = 120, CHECK_TIME = 1;
constexpr float firstCheck = 4;     // seconds after a victory
constexpr double lastBreath = 1.5;  // so long the end of the last dragon is seen
constexpr int32_t squadSize = 5;

// Where the dragons of one landing stand around the place.
constexpr Vec2 enterPostion[] = {{0, 0}, {-2, -2}, {-2, 2}, {2, 2}, {2, -2}};

// What counts for one raid alone.
struct Raid {
    PlunderInProgressUIState phase = ObservationPeriod;
    bool isRunning = false;  // until it has an end that the server settles
    bool isPaused = false, isRevenge = false, isChallenge = false;
    float progressTimer = 0, postWarPlunderTime = 0, safeTime = 0;
    int32_t collectionMount = 0, collectionScore = 0;
    int32_t liveNumber = squadSize;  // whatever the size of the line-up
    FightingCamp fightingCamp = FightingCamp::None;
    int32_t starMount = 0;
    Dict<int32_t, int32_t> allCollectData;
    std::vector<LineUpDragon> goToBattleData;
};

struct State : Owner {
    Raid raid;
    Plunder_response found;  // without the land
    Plunder_check_data serverNeedData;
    PlunderInProgressModel::Opponent opponent;
    LineUp monsterList, enemyList;
    std::vector<AbnormalExit> abnormalExitList;
    int32_t nextCount = 0, selfTrophyMount = 0, trophiesBefore = -1;
    Event<PlunderInProgressUIState> progressChange;
    Event<int32_t, float> time;
    Event<int32_t> score;
    Event<MapObject*, int32_t, int32_t> collected;
    Event<> settling, result;
};
PerGame<State> S;

float TimeLeft() { return ALL_TIME - S().raid.progressTimer; }

float SafeFormula()
{
    const Raid& raid = S().raid;
    return (raid.progressTimer * 4 + float(raid.collectionMount) * 5) / 100;
}

float TriggerFormula()
{
    const Raid& raid = S().raid;
    return (raid.progressTimer - raid.safeTime) * 0.03f + 0.1f + float(raid.collectionMount) * 0.02f;
}

// Of the next dragon that can be sent in; -1 when there is none.
int32_t NextSlot()
{
    auto waits = [](const LineUpDragon& dragon) { return dragon && !dragon->GoToBattle(); };
    auto next = std::ranges::find_if(S().monsterList, waits);
    return next == S().monsterList.end() ? -1 : int32_t(next - S().monsterList.begin());
}

void SetPhase(PlunderInProgressUIState phase)
{
    S().raid.phase = phase;
    if (phase == BattleOverPeriod) S().raid.postWarPlunderTime = CHECK_TIME - firstCheck;
    S().progressChange.Raise(phase);
    TutorialMgr::SwitchingPlunderState(int32_t(phase), NextSlot());
}

// ---- its end

PlunderHistory Entry(int32_t trophyChange, bool won)
{
    const PlunderInProgressModel::Opponent& enemy = S().opponent;
    PlunderHistory raid{.enemy_id = enemy.id,
                        .level = enemy.level,
                        .trophy = enemy.trophies,
                        .name = enemy.name,
                        .url_icon = enemy.urlIcon,
                        .icon = enemy.icon,
                        .AI_flag = enemy.isComputer,
                        .win_flag = won,
                        .trophy_change = trophyChange};
    for (const Monster_data& dragon : S().found.defense_army()) {
        const Monster_identity_data& identity = dragon.identity();
        raid.dragons.push_back({int32_t(identity.only_id()), int32_t(identity.monster_id()), dragon.name()});
    }
    return raid;
}

// One more thing for a victory, by the player's grade.
void AddPlunderExclusiveReward()
{
    const RankData* grade = RaidRules::GetSingleRankInfoTableDataForScore(PlayerData::TrophyCount());
    if (!grade || S().raid.starMount < 1) return;
    int32_t count = MapObject::Draw(grade->count);
    const MapObjectData* item = count > 0 ? grade->reward.GetOutputResult() : nullptr;
    if (!item) return;
    S().raid.allCollectData[item->id] += count;
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_OUTPUT, Format("物品:{0} 数量：{1}", item->id, count));
}

void Settled(const Plunder_response& verdict, int32_t trophiesBefore)
{
    State& s = S();
    if (verdict.state() == PLUNDER_WAR_STATE_FAILED) {
        s.selfTrophyMount = 0;
        Debug::Log("Plunder", "匹配数据失败" + Plunder_event_state_Name(verdict.state()));
    } else {
        PlunderInProgressModel::PlunderCheckData(verdict, trophiesBefore);
        PlunderHistory raid = Entry(s.selfTrophyMount, s.raid.starMount > 0);
        const Plunder_check_result& result = verdict.result_data();
        if (result.has_enemy_rank()) raid.trophy = int32_t(result.enemy_rank().trophy());
        PlunderBattleCombatRecordModel::UpdateAttackList(std::move(raid));
    }
    if (!s.raid.isChallenge) {
        s.abnormalExitList.clear();
        PlunderBattleCombatRecordModel::ForgetAbnormalData();
        AddPlunderExclusiveReward();
        PlunderUIModel::SavePlunderCacheData();  // the game may end before the way home
    }
    s.result.Raise();
}

void RequestVerdict(Plunder_event event);

Routine AskAgain(Plunder_event event)
{
    co_await Until(GameMgr::IsOnline);
    RequestVerdict(std::move(event));
}

// As often as it takes. The server settles a raid once, and says the same again to whoever asks again.
void RequestVerdict(Plunder_event event)
{
    auto answered = [event](const Plunder_response& reply, Outcome outcome) {
        if (outcome != Outcome::Lost) return Settled(reply, event.check_data().my_trophy());
        S().Run(AskAgain(event));
    };
    Request().Send<Plunder_response>(&S(), NetAPIDef::eCTS_PLUNDER_EVENT, &event, answered);
}

Plunder_event Question(Plunder_operate operate)
{
    Plunder_event event;
    event.set_operate(operate);
    event.set_enemy_id(uint32_t(S().opponent.id));
    *event.mutable_check_data() = S().serverNeedData;
    event.mutable_check_data()->set_my_trophy(PlayerData::TrophyCount());
    event.mutable_check_data()->set_enemy_trophy(S().opponent.trophies);
    return event;
}

// However many reasons there are at once, a raid ends for one of them.
void Finish()
{
    Raid& raid = S().raid;
    if (!std::exchange(raid.isRunning, false)) return;
    Debug::Log("掠夺结束");
    raid.starMount = RaidRules::GetStar(PlunderInProgressModel::ScoreFormula());
    bool fought = raid.phase == BattlePeriod || raid.phase == BattleOverPeriod;
    HurtInformationModel::SetCanShow(fought && CountOf(S().enemyList) > 0);
    PlunderMgr::ClearMonsterInstance();
    Plunder_event event = Question(PLUNDER_OPERATE_VERIFY);
    event.mutable_check_data()->set_star_level(uint32_t(raid.starMount));
    event.mutable_check_data()->set_start_time(uint64_t(TimerMgr::GetMillisecond()));
    TutorialMgr::SetPlunderFightingValue(raid.starMount > 0);
    S().settling.Raise();
    RequestVerdict(std::move(event));
}

Routine FinishAfterTheLastBreath()
{
    co_await RealSeconds(lastBreath);
    Finish();
}

void OnEndOfFighting(FightingCamp winner)
{
    if (!S().raid.isRunning) return;
    S().raid.fightingCamp = winner;
    PlunderMgr::StopEnterFightingAnimation();
    if (winner == FightingCamp::PlayerCamp) return SetPhase(BattleOverPeriod);
    S().Run(FinishAfterTheLastBreath());
}

void OneMonsterDie(PlunderLineUpData& dragon)
{
    S().raid.liveNumber--;
    dragon.SetIsDie(true);
}

// ---- its periods

bool IsAnythingLeft()
{
    return std::ranges::any_of(MapMgr::MonsterHaverstList(), [](const MapObject* source) {
        CanNoBeCollectedReasonEnum reason = source->harvest.CanCollected();
        return reason == CanNoBeCollectedReasonEnum::Normal || reason == CanNoBeCollectedReasonEnum::MonsterFull;
    });
}

void CountStars()
{
    int32_t before = std::exchange(S().raid.starMount, RaidRules::GetStar(PlunderInProgressModel::ScoreFormula()));
    S().score.Raise(before);
}

void StepBattleOver()
{
    Raid& raid = S().raid;
    raid.postWarPlunderTime += Time::Delta();
    if (raid.postWarPlunderTime < CHECK_TIME) return;
    raid.postWarPlunderTime = 0;
    if (!IsAnythingLeft()) Finish();
}

// A period that ends gives way to the next one in the same frame.
void Step()
{
    Raid& raid = S().raid;
    raid.progressTimer += Time::Delta();
    if (raid.phase == ObservationPeriod) {
        S().time.Raise(int32_t(std::max(OBSERVATION_TIME - raid.progressTimer, 0.f)), 0);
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
    float progress = raid.phase == SafetyPeriod               ? SafeFormula()
                     : raid.phase == ProbabilityTriggerPeriod ? TriggerFormula()
                                                              : 0;
    S().time.Raise(int32_t(std::max(TimeLeft(), 0.f)), progress);
    if (TimeLeft() <= 0) {
        if (raid.phase == BattlePeriod) raid.fightingCamp = FightingCamp::EnemyCamp;
        return Finish();
    }
    if (raid.phase == BattleOverPeriod) StepBattleOver();
}

}  // namespace

void PlunderInProgressModel::Update()
{
    const Raid& raid = S().raid;
    if (raid.isRunning && !raid.isPaused && !PlunderMgr::TimingPause() && !MapMgr::IsMapInitialzeLoading()) Step();
}

// ---- the opponent

void PlunderInProgressModel::ParseFromProtobuffData(const Plunder_response& found)
{
    State& s = S();
    s.found = found;
    s.found.clear_grid();
    const Player_data& player = found.player_data();
    bool isComputer = found.state() == PLUNDER_WAR_STATE_MATCH_AI;
    s.opponent = {.id = int32_t(found.dest_user_id()),
                  .level = int32_t(found.level()),
                  .trophies = int32_t(found.rank_data().trophy()),
                  .name = player.name(),
                  .urlIcon = player.url_icon(),
                  .icon = int32_t(player.icon()),
                  .isComputer = isComputer};
    s.serverNeedData.Clear();
    s.serverNeedData.set_ai_flag(isComputer);
    s.enemyList = {};
    size_t place = 0;
    for (const Monster_data& sent : found.defense_army()) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(int32_t(sent.identity().monster_id()));
        if (!row || place == s.enemyList.size()) continue;
        auto dragon = std::make_shared<PlunderLineUpData>();
        dragon->monsterName = sent.name();
        dragon->objectdata = row;
        dragon->monsterdata = TableDataMgr::GetSingleMonsterAttributesData(row->id);
        s.enemyList[place++] = std::move(dragon);
    }
}

const PlunderInProgressModel::Opponent& PlunderInProgressModel::Enemy() { return S().opponent; }
const LineUp& PlunderInProgressModel::EnemyList() { return S().enemyList; }
int32_t PlunderInProgressModel::Winnings() { return int32_t(S().found.winning_streak()); }

int32_t PlunderInProgressModel::EnemyPower()
{
    int32_t power = LineUpPower::GetOtherLineupCombat(S().found.defense_army(), S().found.allnc_tech());
    return int32_t(float(power) * (1 + EnemyStrength().handbook));
}

SquadFight::Strength PlunderInProgressModel::EnemyStrength()
{
    return LineUpPower::OtherStrength(S().found.handbook_bonus(), S().found.allnc_tech());
}

int32_t PlunderInProgressModel::NextCount() { return S().nextCount; }
void PlunderInProgressModel::SetNextCount(int32_t count) { S().nextCount = count; }

// ---- its course

void PlunderInProgressModel::Begin(const LineUp& attackers, bool isRevenge)
{
    State& s = S();
    s.Renew();
    PlunderMgr::ClearMonsterInstance();
    PlunderMgr::Fight().Event_OnEndOfFighting.Set(&s, OnEndOfFighting);
    PlunderMgr::Event_SelfDead().Set(&s, OneMonsterDie);
    s.raid = {};
    s.raid.isRevenge = isRevenge;
    s.monsterList = attackers;
    for (const LineUpDragon& dragon : s.monsterList) {
        if (!dragon) continue;
        dragon->SetGoToBattle(false);
        dragon->SetIsDie(false);
    }
    s.abnormalExitList = {{.startTime = TimerMgr::GetSeconds(),
                           .enemyId = s.opponent.id,
                           .myTrophy = PlayerData::TrophyCount(),
                           .enemyTrophy = s.opponent.trophies,
                           .nextMount = s.nextCount}};
    s.raid.isRunning = true;
    SetPhase(ObservationPeriod);
}

void PlunderInProgressModel::EnterSafetyPeriod()
{
    State& s = S();
    if (s.raid.phase != ObservationPeriod || !s.raid.isRunning) return;
    s.raid.progressTimer = 0;
    PlunderMgr::Init(s.monsterList, s.enemyList);
    SetPhase(SafetyPeriod);
    Debug::Log("进入安全采集期");

    // From now on it counts, and the game may end without a warning.
    RaidRules::Side own{.trophies = PlayerData::TrophyCount(), .others = s.opponent.trophies};
    PlunderBattleCombatRecordModel::UpdateAbnormalExitAttackList(Entry(RaidRules::GetCupNumber(own), false));
    PlunderUIModel::SavePlunderCacheData();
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

void PlunderInProgressModel::Retreat() { Finish(); }

void PlunderInProgressModel::SettleChallenge(int32_t stars)
{
    S().raid = {.isChallenge = true, .starMount = stars};
    Plunder_event event = Question(PLUNDER_OPERATE_VERIFY);
    event.mutable_check_data()->set_star_level(uint32_t(stars));
    event.mutable_check_data()->set_start_time(uint64_t(TimerMgr::GetMillisecond()));
    RequestVerdict(std::move(event));
}

// Who only looked around meets the same opponent the next time; a revenge is over.
void PlunderInProgressModel::Leave()
{
    State& s = S();
    s.Renew();
    bool onlyLooked = s.raid.isRunning && s.raid.phase == ObservationPeriod && !s.raid.isRevenge;
    if (!onlyLooked) s.abnormalExitList.clear();
    PlunderMgr::ClearMonsterInstance();
    s.raid = {};
}

PlunderInProgressUIState PlunderInProgressModel::PlunderProgressState() { return S().raid.phase; }
void PlunderInProgressModel::SetPaused(bool paused) { S().raid.isPaused = paused; }

void PlunderInProgressModel::LookAgain()
{
    S().raid.progressTimer = 0;
    SetPaused(false);
}

const LineUp& PlunderInProgressModel::MonsterList() { return S().monsterList; }

bool PlunderInProgressModel::MayCollect()
{
    const Raid& raid = S().raid;
    return raid.isRunning && raid.phase != ObservationPeriod && raid.phase != BattlePeriod;
}

// ---- dragons to be sent in

void PlunderInProgressModel::AddChoiceMonster(const LineUpDragon& dragon)
{
    if (dragon->GoToBattle()) return Debug::Log("该生物已经上场");
    S().raid.goToBattleData.push_back(dragon);
    TutorialMgr::PutMonsterIntoScene();
}

void PlunderInProgressModel::RemoveChoiceMonster(const LineUpDragon& dragon)
{
    std::erase(S().raid.goToBattleData, dragon);
    TutorialMgr::ChoiceBattleMonster(NextSlot());
}

void PlunderInProgressModel::RemoveAllChoiceMonster() { S().raid.goToBattleData.clear(); }

void PlunderInProgressModel::DragEndPutDownMonster(Vec2 place)
{
    Raid& raid = S().raid;
    if (raid.goToBattleData.empty() || !raid.isRunning || PlunderMgr::TimingPause()) return;
    TutorialMgr::OnDragEnd();  // who sends a second one knows how
    EnterSafetyPeriod();
    auto landing = std::exchange(raid.goToBattleData, {});
    for (size_t i = 0; i < landing.size(); i++) {
        PlunderMgr::Enter(*landing[i], place + enterPostion[i % std::size(enterPostion)]);
        landing[i]->SetGoToBattle(true);
        Debug::Log("怪物下场,生成一个怪物入场");
    }
    TutorialMgr::ChoiceBattleMonster(NextSlot());
}

// ---- what it brings

void PlunderInProgressModel::CollectedAnItem(const MapObjectData& item, int32_t count, MapObject& source)
{
    State& s = S();
    Raid& raid = s.raid;
    Debug::LogFormat("采集了一个物品ID为：{0}", item.id);
    for (int32_t i = 0; i < count; i++) s.serverNeedData.add_col_list(uint32_t(item.id));
    raid.postWarPlunderTime = std::min(raid.postWarPlunderTime, 0.f);
    raid.collectionMount += count;
    raid.collectionScore += count * source.BasicData().harvestScore;
    if (item.objectType != MapObject::OBJECT_TYPE_PURIFY_POWER) {  // orbs heal the land where they are, or none
        raid.allCollectData[item.id] += count;
        s.collected.Raise(&source, item.id, count);
    }
    // Where they have been it is dark.
    std::vector<Point> cells;
    for (const MapGrid* cell : source.staticMapGridList) cells.push_back(cell->point);
    for (Point cell : cells) {
        MapMgr::SealOneLand(cell);
        if (const MapGrid* land = MapMgr::GetMapGridData(cell)) VFXMgr::PlayPlunderFightingVFX(*land);
    }
    if (raid.phase == ProbabilityTriggerPeriod && engine::Random::Shared().Float(0, 1) < TriggerFormula()) {
        EnterBattlePeriod();
    }
}

const Dict<int32_t, int32_t>& PlunderInProgressModel::AllCollectData() { return S().raid.allCollectData; }

float PlunderInProgressModel::ScoreFormula()
{
    const Raid& raid = S().raid;
    bool won = raid.fightingCamp == FightingCamp::PlayerCamp;
    return float(raid.collectionScore) + (won ? RaidRules::ScoreOfLiving(raid.liveNumber) : 0);
}

int32_t PlunderInProgressModel::StarMount() { return S().raid.starMount; }
int32_t PlunderInProgressModel::SelfTrophyMount() { return S().selfTrophyMount; }
int32_t PlunderInProgressModel::TrophiesBefore()
{
    return S().trophiesBefore < 0 ? PlayerData::TrophyCount() : S().trophiesBefore;
}
void PlunderInProgressModel::SetTrophiesBefore(int32_t trophies) { S().trophiesBefore = trophies; }

void PlunderInProgressModel::AddTroplyEnterMainSence()
{
    std::vector<CommonRewardData> haul;
    for (const auto& [id, count] : S().raid.allCollectData) haul.emplace_back(id, count);
    S().raid.allCollectData.Clear();
    PlunderUIModel::BringHome(haul);
}

// ---- when it is cut off

void PlunderInProgressModel::RefreshDataOnDropped()
{
    State& s = S();
    s.Renew();
    if (std::exchange(s.raid.isRunning, false)) PlunderMgr::ClearMonsterInstance();
    s.raid.phase = ObservationPeriod;
}

const std::vector<AbnormalExit>& PlunderInProgressModel::AbnormalExitList() { return S().abnormalExitList; }

void PlunderInProgressModel::ForgetCutOff() { S().abnormalExitList.clear(); }

void PlunderInProgressModel::PlunderCheckData(const Plunder_response& verdict, int32_t trophiesBefore)
{
    if (!verdict.result_data().has_my_rank()) {
        S().selfTrophyMount = 0;
        return;
    }
    auto trophies = int32_t(verdict.result_data().my_rank().trophy());
    S().selfTrophyMount = trophies - trophiesBefore;
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_SETTLEMENT, std::to_string(S().selfTrophyMount));
    PlayerModel::ChangePlayerData(PlayerDataType::TrophyMount, trophies - PlayerData::TrophyCount());
}

Event<PlunderInProgressUIState>& PlunderInProgressModel::Event_PlunderProgressChange() { return S().progressChange; }
Event<int32_t, float>& PlunderInProgressModel::Event_UpdatePlunderInProgressUITime() { return S().time; }
Event<int32_t>& PlunderInProgressModel::Event_UpdateScore() { return S().score; }
Event<MapObject*, int32_t, int32_t>& PlunderInProgressModel::Event_Collected() { return S().collected; }
Event<>& PlunderInProgressModel::Event_Settling() { return S().settling; }
Event<>& PlunderInProgressModel::Event_PlunderResult() { return S().result; }
