#include "game/features/chapters/ChapterModel.h"

#include <network.pb.h>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/LandKeeper.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/LeafMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/Unfinished.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/CommonRows.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

namespace {

// Wins needed for the first stage reward of a chapter, the second, and so on.
constexpr int32_t stages[] = {3, 5, 7, 9};

struct State : Owner {
    ChapterState chapterStatus = ChapterState::None;
    int32_t chapterScore = 0;
    int32_t timerCount = 0;    // seconds played
    int32_t timeAddCount = 0;  // seconds bought
    float uncounted = 0;       // part of a second that timerCount does not contain yet
    bool testAllMapObject = false;
    Request entering{ReloadIfLost::Yes};
};
PerGame<State> S;

struct Player {
    ChapterModel::Choice chosen;
    std::vector<int32_t> newlyOpened;
};
PerGame<Player, engine::Ends::WithPlayer> P;

constexpr Unfinished<ChapterModel::Choice> wonRun("won chapter");

void NoteChosen()
{
    const LocalChapterInfo& chapter = *ChapterModel::CurrentChapterInfo();
    ChapterModel::Choice& chosen = P().chosen;
    chosen.chapter = chapter.index;
    chosen.bestScore = chapter.maximum_pass_count;
    chosen.fastestTime = chapter.fastest_pass_time;
    chosen.stars = chapter.str_count;
    wonRun.Note(chosen);
}

// The score of a won run still rises during the final animation.
void KeepBestScore()
{
    if (!InChapter() || ChapterModel::ChapterStatus() != ChapterState::ChapterSuccess) return;
    LocalChapterInfo& chapter = *ChapterModel::CurrentChapterInfo();
    chapter.maximum_pass_count = std::max(chapter.maximum_pass_count, ChapterModel::ChapterScore());
}

// Each time that the player leaves a run, returning to it costs more.
int32_t StaminaToReturn(const LocalChapterInfo& chapter, const LevelData& row)
{
    return std::min(ConstValueMgr::ChapterMaxAp(), row.needAP + chapter.continuous_cache_count);
}

}  // namespace

// ---- the state of the run

ChapterState ChapterModel::ChapterStatus() { return S().chapterStatus; }

bool ChapterModel::IsRunning()
{
    return ChapterStatus() == ChapterState::ChapterRun || ChapterStatus() == ChapterState::ChapterPause;
}

void ChapterModel::Hear(const Deed& deed)
{
    if (deed.what == Deed::Scored) AddChapterScore(deed.count);
    if (deed.what == Deed::AllDarkened && InChapter() && IsRunning()) SetChapterStatus(ChapterState::ChapterFailed);
}

void ChapterModel::PauseRun()
{
    bool isOver = ChapterStatus() == ChapterState::ChapterSuccess || ChapterStatus() == ChapterState::ChapterFailed;
    if (!isOver) SetChapterStatus(ChapterState::ChapterPause);
}

void ChapterModel::ResumeRun()
{
    if (ChapterStatus() != ChapterState::ChapterPause) return;
    SetChapterStatus(ChapterState::ChapterRun);
    CheckGameSucceed();  // a merge may have ended while the dialog was open
}

void ChapterModel::SetChapterStatus(ChapterState state)
{
    S().chapterStatus = state;
    Event_ChapterStateChangeNotice().Raise(state);
    if (state == ChapterState::ChapterFailed || state == ChapterState::ChapterSuccess) {
        LeafMgr::RemoveWindGameData();
        if (state == ChapterState::ChapterSuccess) ChapterChallengeSucceed();
        Event_ChapterEventNotice().Raise(ChapterEventType::ExitChapter);
        SaveChapterData(false);
    }
    if (state == ChapterState::InChapterScene) Event_ChapterEventNotice().Raise(ChapterEventType::InChpater);
    Debug::LogFormat("关卡中的内在状态值目前为 ：{0}", *EnumNamesOf(state).Find(int64_t(state)));
}

// ---- starting a run

int32_t ChapterModel::CurrentChapterNeedAp()
{
    const Record chapter = CurrentChapterInfo();
    return chapter ? StaminaToReturn(*chapter, *CurrentLevelData()) : 0;
}

int32_t ChapterModel::NeedAp(const LocalChapterInfo& chapter)
{
    const LevelData* row = TableDataMgr::GetSingleLevelData(chapter.index);
    if (!row) return 0;
    return chapter.has_cache == 1 ? StaminaToReturn(chapter, *row) : row->needAP;
}

bool ChapterModel::IsCache()
{
    const Record chapter = CurrentChapterInfo();
    return chapter && chapter->has_cache > 0 && chapter->map_data;
}

bool ChapterModel::ChapterSceneInChapterScene(int32_t level)
{
    const Record* chapter = ChapterDBDataDict().Find(level);
    if (!chapter || IsEntryPending()) return true;
    int32_t cost = NeedAp(**chapter);
    if (PlayerData::CurrentAP() < cost) return false;
    GameProto::Start_level_event event;
    event.set_level(uint32_t(level));
    event.set_exit_halfway_count(uint32_t((*chapter)->continuous_cache_count));
    event.set_need_ap_count(uint32_t(cost));
    auto answered = [cost, level](const GameProto::Game_common_response&, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        MapMgr::SetCurrentChapterIndex(level);  // the player may have selected another chapter meanwhile
        // Saves the run at once, so that the player does not lose it if the game ends before the chapter is loaded.
        CurrentChapterInfo()->has_cache = 2;
        SaveChapterData(false);
        PlayerModel::ChangePlayerData(PlayerDataType::CurrentPhysicalStrength, -cost);
        AnalyticsModel::UserDefineEvent(SelfEvent::AP_USE_POINT_COUNT, cost);
        UIMgr::HideUI(UIDef::ChapterSelectUI);
        UIMgr::ShowUI(UIDef::ChapterSceneUI);
    };
    S().entering.Send(&S(), NetAPIDef::eCTS_GAMESER_ENTER_LEVEL, &event, answered);
    S().testAllMapObject = false;
    return true;
}

// Adds stars only if the player has completed more of the chapter's tasks in this run than in any run before.
static void AddNewStars(LocalChapterInfo& chapter, int32_t stars)
{
    if (chapter.str_count >= stars) return;
    PlayerModel::ChangePlayerData(PlayerDataType::TaskStar, stars - chapter.str_count);
    chapter.str_count = stars;
}

// After a number of wins the chapter gives an extra reward, which waits on the island. Returns its id, or 0.
static int32_t CountTowardsStageReward(LocalChapterInfo& chapter, int32_t reward)
{
    constexpr auto all = int32_t(std::size(stages));
    chapter.chest_stage_count++;
    if (reward < 1 || chapter.chest_stage_count < ChapterModel::WinsForStageReward(chapter)) return 0;
    chapter.chest_stage = std::min(chapter.chest_stage + 1, all);
    chapter.chest_stage_count = 0;
    GameProto::Update_floating_event event;
    event.set_type(GameProto::UPDATE_FLOATING_TYPE_ADD);
    *event.mutable_floating_object() = DataConvert::GetMapObjectData(std::vector{reward});
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_FLOATING, &event);
    TrophyBallMgr::BringHome(std::vector{reward});
    return reward;
}

static void ApplyWin(ChapterModel::Choice won, int32_t winsAtServer)
{
    LocalChapterInfo& chapter = *ChapterModel::CurrentChapterInfo();
    if (won.stars != chapter.str_count) won.stagePrizes = 0;  // the stage has also been won on another device
    // Only TakeChosen reports the spent gems and the chest, so the loaded game does not know of them.
    if (won.gems) PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, -won.gems);
    if (won.chest) ChapterChestModel::CreateNewChest(won.chest);
    chapter.maximum_pass_count = std::max(chapter.maximum_pass_count, won.bestScore);
    if (won.wins > winsAtServer) {  // the server does not know of the win: report it before its rewards
        chapter.pass_count = won.wins;
        if (won.fastestTime) chapter.fastest_pass_time = won.fastestTime;  // older versions did not note the time
        if (!ChapterModel::IsChallengeChaper()) {
            AddNewStars(chapter, won.stars);
            CountTowardsStageReward(chapter, ChapterModel::CurrentLevelData()->stageReward);
        }
        ChapterModel::ChapterSucceedSendServer(0);
    }
    P().chosen = std::move(won);
    ChapterModel::TakeChosen();
}

void ChapterModel::SettleWonRun(const ChapterList& atTheServer)
{
    auto won = wonRun.Noted();
    if (!won || !ChapterDBDataDict().Find(won->chapter)) return;
    int32_t current = MapMgr::CurrentChapterIndex();
    MapMgr::SetCurrentChapterIndex(won->chapter);
    auto known = std::ranges::find(atTheServer, uint32_t(won->chapter), &GameProto::Chapter_data::level);
    int32_t winsAtServer = known == atTheServer.end() ? 0 : int32_t(known->info().finish_count());
    engine::Guard("a won chapter", [&] { ApplyWin(*won, winsAtServer); });
    MapMgr::SetCurrentChapterIndex(current);
}

bool ChapterModel::IsEntryPending() { return S().entering.IsUnderWay(); }

bool ChapterModel::PriorityLoadChapter()
{
    const Record chapter = CurrentChapterInfo();
    return chapter && chapter->has_cache == 2;
}

void ChapterModel::ChapterBeforeTheGameStartsToContinue()
{
    ZendraNativeCallGame::SetBlockDeepLink(true);  // a link must not lead away from the run
    UIMgr::ShowUI(UIDef::ChapterSceneUI);
}

// ---- the run

void ChapterModel::BeginRun()
{
    State& s = S();
    s.timeAddCount = s.timerCount = s.chapterScore = 0;
    s.uncounted = 0;
    if (!IsCache()) return;
    const Record chapter = CurrentChapterInfo();
    s.timeAddCount = chapter->cache_add_time;
    s.timerCount = chapter->cache_time;
    s.chapterScore = chapter->cache_score;
}

int32_t ChapterModel::ChapterScore() { return S().chapterScore; }

void ChapterModel::AddChapterScore(int32_t value)
{
    int32_t old = std::exchange(S().chapterScore, ChapterScore() + value);
    KeepBestScore();
    Event_ChapterScoreChange().Raise(old, ChapterScore(), value);
}

int32_t ChapterModel::TimerCount() { return S().timerCount; }
int32_t ChapterModel::TimeAddCount() { return S().timeAddCount; }
int32_t ChapterModel::AddTimeValue() { return ConstValueMgr::Constant(1005); }

void ChapterModel::SetTimerCount(int32_t seconds)
{
    int32_t old = std::exchange(S().timerCount, seconds);
    if (IsChallengeChaper()) Event_ChapterTimeChange().Raise(seconds - old, TotalTimeCount() - seconds);
}

void ChapterModel::CountTime()
{
    float& uncounted = S().uncounted;
    uncounted += Time::Delta();
    if (uncounted < 1) return;
    uncounted = 0;  // what exceeds the second is dropped, in the player's favour
    SetTimerCount(TimerCount() + 1);
}

int32_t ChapterModel::TotalTimeCount()
{
    const LevelData* row = CurrentLevelData();
    const Record chapter = CurrentChapterInfo();
    if (!row || !chapter) return 0;
    const int32_t limits[] = {row->challengeLevel1, row->challengeLevel2, row->challengeLevel3};
    return limits[std::clamp(chapter->str_count, 0, 2)] + TimeAddCount();
}

void ChapterModel::AddTime()
{
    S().timeAddCount += AddTimeValue();
    CurrentChapterInfo()->add_time_count++;
}

bool ChapterModel::BuyTime()
{
    int32_t price = CurrentChapterAddTimePrice();
    if (PlayerData::CurrentGem() < price) return false;
    PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_DIAMOND, GameProto::ECMT_BUY_LEVEL_TIME, -price);
    AddTime();
    return true;
}

bool ChapterModel::IsTimeUp() { return IsChallengeChaper() && TimerCount() >= TotalTimeCount(); }

int32_t ChapterModel::CurrentChapterAddTimePrice()
{
    constexpr int32_t first = 1003, highest = 1004;
    return std::min(ConstValueMgr::Constant(first) * (CurrentChapterInfo()->add_time_count + 1),
                    ConstValueMgr::Constant(highest));
}

bool ChapterModel::IsChallengeChaper()
{
    const LevelData* row = CurrentLevelData();
    const Record chapter = CurrentChapterInfo();
    return row && chapter && row->challengeLevel && chapter->str_count < 3;
}

bool ChapterModel::CanBeLost()
{
    const LevelData* row = CurrentLevelData();
    return IsChallengeChaper() || (row && row->hasEnemy);
}

int32_t ChapterModel::RemainingDiamondAcquisitions()
{
    const Record chapter = CurrentChapterInfo();
    return chapter ? CurrentLevelData()->diamondCap - chapter->get_diamond_count : 0;
}

bool ChapterModel::CountGemsIfAllowed(int32_t amount)
{
    if (amount > RemainingDiamondAcquisitions()) return false;
    CurrentChapterInfo()->get_diamond_count += amount;
    return true;
}

const TipsData* ChapterModel::CurChapterTips()
{
    int32_t chapter = MapMgr::CurrentChapterIndex();
    return chapter > 0 ? TableDataMgr::GetSingleTipsData(chapter) : nullptr;
}

// ---- the end of the run

const std::vector<int32_t>& ChapterModel::NewlyOpened() { return P().newlyOpened; }
void ChapterModel::RemoveNewlyOpened(int32_t chapter) { std::erase(P().newlyOpened, chapter); }

bool ChapterModel::IsGoalReached()
{
    if (S().testAllMapObject) return false;
    const LevelData* row = CurrentLevelData();
    return row && row->needCount > 0 && MapMgr::GetMapObjectEntityCountByID(row->finishCondition) >= row->needCount;
}

void ChapterModel::CheckGameSucceed()
{
    if (ChapterStatus() != ChapterState::ChapterRun || !IsGoalReached()) return;
    SetChapterStatus(ChapterState::ChapterSuccess);
    Deeds::Tell({Deed::ChapterWon});
}

int32_t ChapterModel::WinsForStageReward(const LocalChapterInfo& chapter)
{
    return stages[std::clamp(chapter.chest_stage, 0, int32_t(std::size(stages)) - 1)];
}

void ChapterModel::ChapterChallengeSucceed()
{
    LocalChapterInfo& chapter = *CurrentChapterInfo();
    bool isChallenge = IsChallengeChaper();
    chapter.pass_count++;
    int32_t stageReward = 0;
    if (!isChallenge) {
        AddNewStars(chapter, TaskModel::ChapterGetStarCount());
        stageReward = CountTowardsStageReward(chapter, CurrentLevelData()->stageReward);
    }
    int32_t& fastest = chapter.fastest_pass_time;
    fastest = fastest ? std::min(fastest, TimerCount()) : TimerCount();
    KeepBestScore();
    chapter.Forget();
    ChapterSucceedSendServer(0);
    bool hasCards = !isChallenge && !CurrentLevelData()->chestList.empty();
    P().chosen = {.stagePrizes = isChallenge,
                  .freeCards = hasCards ? FREE_CARDS : 0,
                  .freeChests = hasCards,
                  .wins = chapter.pass_count,
                  .stageReward = stageReward};
    NoteChosen();
    if (chapter.pass_count != 1) return;
    P().newlyOpened = CurrentLevelData()->unlockLevelList;
    AnalyticsModel::UserDefineEvent(SelfEvent::LEVEL_FIRST_FINISHED, chapter.index);
}

const ChapterModel::Choice& ChapterModel::Chosen() { return P().chosen; }

bool ChapterModel::Choose(int32_t object, int32_t gems)
{
    if (PlayerData::CurrentGem() < gems) return false;
    Choice& chosen = P().chosen;
    chosen.objects.push_back(object);
    chosen.gems += gems;
    if (gems > 0) PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, -gems);
    NoteChosen();
    return true;
}

const MapObjectData* ChapterModel::TurnCard(bool isFree)
{
    int32_t price = isFree ? 0 : CardPrice();
    // Cards are drawn before they are paid, so a tap with too few gems may use up one of the better first cards.
    const MapObjectData* content = GetLotteryData(isFree, true);
    if (!content || PlayerData::CurrentGem() < price) return nullptr;
    isFree ? P().chosen.freeCards-- : P().chosen.boughtCards++;
    Choose(content->id, price);
    return content;
}

const TimedChestData* ChapterModel::DrawChest()
{
    std::vector<const TimedChestData*> chests;
    for (int32_t id : CurrentLevelData()->chestList) {
        if (const TimedChestData* row = TableDataMgr::GetSingleTimedChestData(id)) chests.push_back(row);
    }
    P().chosen.freeChests = 0;
    if (chests.empty()) return nullptr;
    // The first chest also wins the number 0, so it is slightly more likely than its weight.
    int32_t sum = 0;
    for (const TimedChestData* chest : chests) sum += chest->weight;
    int32_t left = engine::Random::Shared().Int(0, sum);
    const TimedChestData* offered = nullptr;
    for (const TimedChestData* chest : chests) {
        offered = chest;
        left -= chest->weight;
        if (left <= 0) break;
    }
    if (ChapterChestModel::CreateNewChest(offered->id)) P().chosen.chest = offered->id;
    NoteChosen();
    return offered;
}

bool ChapterModel::BuyChest(const TimedChestData& offered)
{
    return Choose(offered.outputIndex, offered.skipNeedDiamond);
}

void ChapterModel::TakeStagePrize()
{
    P().chosen.objects.push_back(StagePrize());
    CurrentChapterInfo()->str_count++;
    PlayerModel::ChangePlayerData(PlayerDataType::TaskStar, 1);
}

static GameProto::Chapter_info InfoOf(const LocalChapterInfo& chapter)
{
    GameProto::Chapter_info info;
    info.set_finish_count(uint32_t(chapter.pass_count));
    info.set_star_count(uint32_t(chapter.str_count));
    info.set_fastest_time(uint32_t(chapter.fastest_pass_time));
    info.set_highest_score(uint32_t(chapter.maximum_pass_count));
    info.set_box_stage(uint32_t(chapter.chest_stage));
    info.set_stage_count(uint32_t(chapter.chest_stage_count));
    info.set_finish_mission_count(uint32_t(chapter.chest_stage_count));  // deliberately the same as stage_count
    return info;
}

void ChapterModel::ChapterSucceedSendServer(int32_t isSelectReward)
{
    const LocalChapterInfo& chapter = *CurrentChapterInfo();
    const Choice& chosen = Chosen();
    GameProto::Finish_level_event event;
    event.set_level(uint32_t(chapter.index));
    const TimedChestData* chest = TableDataMgr::GetSingleTimedChestData(chosen.chest);
    if (isSelectReward && chest) {
        Debug::Log("有宝箱 可以给服务器发送宝箱数据");
        event.set_box_id(uint32_t(chest->outputIndex));
        event.set_config_index(uint32_t(chest->id));
    }
    if (isSelectReward && !chosen.objects.empty()) {
        event.set_spend_diamond(uint32_t(chosen.gems));
        *event.add_floating_list() = DataConvert::GetMapObjectData(chosen.objects);
    }
    *event.mutable_chapter_info() = InfoOf(chapter);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_FINISH_LEVEL, &event);
}

void ChapterModel::SendServerChapterAction()
{
    GameProto::Report_level_action_event event;
    event.set_level(uint32_t(MapMgr::CurrentChapterIndex()));
    event.set_type(GameProto::LEVEL_ACTION_TYPE_MISSION);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_REPORT_LEVEL_ACTION, &event);
}

void ChapterModel::TakeChosen()
{
    if (!NetMgr::CanReport()) return NetMgr::ReloadNow();  // SettleWonRun gives the rewards later
    Choice& chosen = P().chosen;
    if (chosen.stagePrizes) TakeStagePrize();
    if (chosen.freeChests > 0) DrawChest();
    while (chosen.freeCards > 0 && TurnCard(true)) continue;
    for (int32_t id : chosen.objects) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
        if (!row || row->objectType != MapObject::OBJECT_TYPE_CHAPTER_CHEST) continue;
        Debug::Log("钻石购买了 关卡宝箱");
        AnalyticsModel::UserDefineEvent(SelfEvent::DIAMOND_BUY_LEVEL_CHEST, id);
    }
    TrophyBallMgr::BringHome(chosen.objects);
    ChapterSucceedSendServer(1);
    chosen = {};
    wonRun.Forget();
}

// ---- for developers

void ChapterModel::UnlockAllChapter()
{
    for (const auto& [index, chapter] : ChapterDBDataDict()) {
        chapter->pass_count = 1;
        chapter->str_count = 3;
        chapter->fastest_pass_time = 100;
        chapter->maximum_pass_count = 3000;
    }
    Event_UnlockAllChapter().Raise();
}

void ChapterModel::SetTestAllMapObject(bool on) { S().testAllMapObject = on; }

// ---- leaving the run

bool ChapterModel::KeepRun()
{
    LandKeeper::SettleAndSave();
    if (IsGoalReached()) return false;
    CurrentChapterInfo()->continuous_cache_count++;
    SaveChapterData(false);
    return true;
}

void ChapterModel::GiveUpRun()
{
    SetChapterStatus(ChapterState::ChapterScelet);
    LeafMgr::RemoveWindGameData();
    SaveChapterData(false);  // drops the run, because the state set above ends it
    ChapterSceneBackChapterSelect();
}

static void LeaveFor(std::string_view panel)
{
    UIMgr::HideUI(UIDef::ChapterSceneUI);
    UIMgr::ShowUI(panel);
    S().chapterStatus = ChapterState::ChapterEnd;
    ChapterModel::Event_ChapterEventNotice().Raise(ChapterEventType::CacheChapter);
}

void ChapterModel::ChapterSceneBackBaseCamp() { LeaveFor(UIDef::MainUI); }
void ChapterModel::ChapterSceneBackChapterSelect() { LeaveFor(UIDef::ChapterSelectUI); }

void ChapterModel::ChapterSceneInChapterBilling()
{
    if (ChapterStatus() == ChapterState::ChapterSuccess) NoteChosen();  // with the score after the final animation
    const UIBase* top = UIMgr::CurrentUI();
    bool isCovered = top && top->Name() != UIDef::ChapterSceneUI;
    if (isCovered && NetMgr::GetClientState() == engine::SocketState::Connected)
        UIMgr::BackwardToUI(UIDef::ChapterSceneUI);
    UIMgr::ShowUI(UIDef::ChapterBillingPageUI);
}
