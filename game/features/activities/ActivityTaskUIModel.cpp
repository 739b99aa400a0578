#include "game/features/activities/ActivityTaskUIModel.h"

#include <google/protobuf/util/json_util.h>
#include <network.pb.h>
#include <recharge.pb.h>

#include "engine/assets/Files.h"
#include "engine/assets/Record.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/analytics/AttributionModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GameConfig.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityKind.h"
#include "game/features/activities/LevelOffers.h"
#include "game/features/activities/LotteryActivityModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/GameServers.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Currency.h"
#include "game/purse/PaidRequest.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/AccountData.h"
#include "game/storage/LocalCache.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;
using Activity = ActivityTaskUIModel::Activity;

namespace {

// What belongs to one player. Each login clears it.
struct Lists {
    std::vector<Activity> activities;  // in the order of their rows
    std::vector<Activity> over;        // ended since the server's last list; the player may still be paying for one
    std::vector<int32_t> redDotList;   // ids of activities that the player has looked at
    bool haveActivity = false;
    bool showLottryRedDot = true;  // on the tab of market and wheel
    int64_t showLottryTime = 0;    // a server time on the day to which showLottryRedDot belongs
};

struct State : Owner {
    Lists lists;
    int32_t marketDelay = 0, rouletteDelay = 0;  // seconds; at random, so that not all players ask at once
    Request loading{ActivityTaskUIModel::SendServerToGetAllActivityData};
};
PerGame<State> S;

// ---- reading records

bool IsPool(const Activity_base_data& record) { return record.activity_type() == ACTIVITY_PRIZE_POOL; }
int64_t SecondsLeft(const Activity_base_data& record) { return int64_t(record.end_time()) - TimerMgr::GetSeconds(); }

// Whether the record sells land that is already open. Only the loaded island tells that.
bool IsOpenLand(const Activity_base_data& record)
{
    return record.activity_type() == ACTIVITY_BUY_RECHARGE_AREA && OnIsland() && !MapMgr::IsMapInitialzeLoading() &&
           !MapMgr::IsUnlockHighEndArea(int32_t(record.step_id()));
}

// ---- the lists

void CloseTimers(ActivityTaskData& activity)
{
    for (int32_t* timer : {&activity.activtyLifeTimer, &activity.activtyMarketLifeTimer}) {
        if (TimerMgr::IsTimerOpen(*timer)) TimerMgr::CloseOneTimer(*timer);
        *timer = 0;
    }
}

void RemoveOneActivity(int32_t id)
{
    std::erase_if(S().lists.activities, [id](const Activity& activity) {
        if (activity->Id() != id) return false;
        CloseTimers(*activity);
        return true;
    });
}

void ActivityTimeOver(int32_t id)
{
    Activity activity = ActivityTaskUIModel::GetOneActivity(id);
    if (!activity) return;
    S().lists.over.push_back(activity);
    RemoveOneActivity(id);
    ActivityTaskUIModel::Event_OneActivityTimeOver().Raise(id, activity->GetActivityUIType());
}

void OpenTimers(ActivityTaskData& activity);

void ActivityRequestNewData(int32_t id)
{
    Activity activity = ActivityTaskUIModel::GetOneActivity(id);
    if (!activity) return;
    if (SecondsLeft(*activity->data) <= 0) return ActivityTimeOver(id);
    OpenTimers(*activity);  // the activity has to end on time even if the answer brings no new record
    ActivityTaskUIModel::RequestOneActivityData(id);
}

int32_t OpenTimer(int64_t seconds, int32_t id, void (*end)(int32_t))
{
    return TimerMgr::OpenOneTimerWithMillisecond(seconds * 1000, [=] { end(id); });
}

void OpenTimers(ActivityTaskData& activity)
{
    const Activity_base_data& record = *activity.data;
    const int32_t id = activity.Id();
    const int64_t now = TimerMgr::GetSeconds();
    CloseTimers(activity);
    if (record.end_time() == 0) return;  // it has no end
    if (activity.GetActivityUIType() == ActivityUIType::UNTIMED) {
        // No timer can run for 0 seconds.
        activity.activtyLifeTimer =
            OpenTimer(std::max<int64_t>(SecondsLeft(record), 1), id,
                      activity.isPersonalityActivity ? ActivityTaskUIModel::PersonalityActivityOver : ActivityTimeOver);
        return;
    }
    bool isMarket = record.activity_type() == ACTIVITY_MARKET;
    int32_t delay = isMarket ? S().marketDelay : S().rouletteDelay;
    int64_t left = SecondsLeft(record);
    if (record.refresh_time() > now) left = std::min(left, record.refresh_time() - now + delay);
    activity.activtyLifeTimer = OpenTimer(left, id, ActivityRequestNewData);
    int64_t reset = isMarket ? activity.Payload<Activity_market_data>().reset_time() : 0;
    if (reset > now) activity.activtyMarketLifeTimer = OpenTimer(reset - now + delay, id, ActivityRequestNewData);
}

// Inserts the activity in front of the form for gift codes, which stays last.
void AddOneActivity(Activity_base_data record, bool isPersonalityActivity = false)
{
    Lists& lists = S().lists;
    auto activity = std::make_shared<ActivityTaskData>();
    activity->data = std::make_shared<Activity_base_data>(std::move(record));
    activity->isPersonalityActivity = isPersonalityActivity;
    if (activity->Id() != ActivityTaskUIModel::REDEEM_ACTIVITY_ID) {
        OpenTimers(*activity);
        activity->showReDot = activity->GetActivityUIType() == ActivityUIType::UNTIMED &&
                              std::ranges::find(lists.redDotList, activity->Id()) == lists.redDotList.end();
        lists.haveActivity |= activity->showReDot;
    }
    auto codes = std::ranges::find(lists.activities, ActivityTaskUIModel::REDEEM_ACTIVITY_ID, &ActivityTaskData::Id);
    lists.activities.insert(codes, std::move(activity));
}

// The red dot of market and wheel appears anew each day.
void ResetDailyRedDot()
{
    Lists& lists = S().lists;
    constexpr int32_t day = 86400;
    const int64_t now = TimerMgr::GetSeconds();
    if (lists.showLottryTime / day == now / day) return;
    Debug::Log("不是同一天，活动红点重置");
    lists.showLottryTime = now;
    lists.showLottryRedDot = true;
}

// Replaces all activities by those of the server's list, and adds those of the client.
void TakeOver(const Get_all_activity_data_response& reply)
{
    Lists& lists = S().lists;
    Debug::Log("获取到所有的活动数据");
    while (!lists.activities.empty()) RemoveOneActivity(lists.activities.back()->Id());
    lists.over.clear();
    for (const Activity_base_data& record : reply.data()) {
        if (record.activity_type() == ACTIVITY_SHARE) continue;  // asks to share the game, which this client cannot do
        if (SecondsLeft(record) <= 0) continue;
        if (!ActivityKind::IsComplete(record)) {
            Debug::LogErrorFormat("Activity {0} lacks what its kind needs", record.only_id());
        } else if (!ActivityKind::IsUsedUp(record) && !IsOpenLand(record)) {
            AddOneActivity(record);
        }
    }
    for (Activity_base_data& offer : LevelOffers::Records()) AddOneActivity(std::move(offer), true);
    if (!GameServers::Get().RedirectToReview) {  // stores that review this version do not see the form for gift codes
        Activity_base_data codes;
        codes.set_only_id(ActivityTaskUIModel::REDEEM_ACTIVITY_ID);
        codes.set_activity_type(ACTIVITY_OUTSIDE);
        AddOneActivity(std::move(codes));
    }
    ResetDailyRedDot();
    ActivityTaskUIModel::Event_LoadGameDataOver().Raise();
}

// ---- what this device stores

// Loads which red dots the player has seen.
void InitActivityRed()
{
    Lists& lists = S().lists;
    for (auto seen : LocalCache::LoadTable("ActivityRedDot")) {
        lists.showLottryRedDot = seen["show"].Int();
        lists.showLottryTime = seen["time"].Int64();
        try {
            lists.redDotList = engine::FromJson<std::vector<int32_t>>(seen["redDotList"].Text());
        } catch (const engine::JsonError& problem) {
            Debug::LogErrorFormat("What the player has seen of activities cannot be read: {0}", problem.what());
        }
    }
}

// ---- prize pools

// Adds the player's progress to a prize pool and reports it to the server.
void MissionAccomplished(const ActivityTaskData& activity, int32_t amount)
{
    Debug::Log("完成一个活动任务");
    activity.data->set_count(activity.data->count() + uint32_t(amount));
    Activity_data_update_event event;
    event.set_only_id(uint32_t(activity.Id()));
    event.set_count(uint32_t(amount));
    auto answered = [](int32_t, const NetMgr::Message* message, bool isSucceed) {
        const auto* reply = dynamic_cast<const Act_activity_data_response*>(message);
        if (reply && isSucceed) ActivityTaskUIModel::CheckActivityReplyData(reply->data());
    };
    NetMgr::Send(NetAPIDef::eCTS_UPDATE_ACTIVITY_INFO, &event, Alive(&S(), answered));
}

// The id or the level of the objects made by merges that the pool counts, 0 for pools that count something else.
int32_t TargetOf(const Activity_prize_pool_data& pool)
{
    if (pool.prizepool_type() == ACTIVITY_PRIZE_POOL_MERGR_ID) return int32_t(pool.merge_article_id());
    if (pool.prizepool_type() == ACTIVITY_PRIZE_POOL_MERGR_LEVEL) return int32_t(pool.merge_article_level());
    return 0;
}

void FillPools(int32_t amount, ACTIVITY_PRIZE_POOL_TYPE kind, std::string_view event, int32_t target = 0)
{
    for (const Activity& activity : std::vector(S().lists.activities)) {
        const Activity_prize_pool_data& pool = activity->data->prizepool_data();
        if (!IsPool(*activity->data) || pool.prizepool_type() != kind || TargetOf(pool) != target) continue;
        Debug::Log(event);
        MissionAccomplished(*activity, amount);
    }
}

// ---- delivering purchases

// An object for the loot ball. `count` is the amount of spilled gold or stone, which gives all of it with one tap.
MapObjectGameData Content(int32_t id, int32_t count)
{
    bool isSpilled = id == MapObjectIds::OBJECT_ID_SPILLING_COIN || id == MapObjectIds::OBJECT_ID_SPILLING_STONE;
    if (!isSpilled) return {.id = id};
    return {.id = id, .remain_amount = count, .left_tap_count = 1, .tap_max_mount = 1};
}

void GiveBall(std::vector<MapObjectGameData> contents)
{
    std::vector<int32_t> ids;
    for (const MapObjectGameData& content : contents) ids.push_back(content.id);
    ComUtil::ShowPlaceOf(
        TrophyBallMgr::BringHome({.id = TrophyBallMgr::GetTrophyBallID(ids), .object_list = std::move(contents)}));
}

void GiveRewards(const Activity_base_data& record, int32_t times)
{
    std::vector<ShowObjectData> shown;
    std::vector<MapObjectGameData> objects;
    for (const Common_item& reward : record.reward_data_list()) {
        const auto id = int32_t(reward.id()), count = int32_t(reward.count());
        shown.push_back({.id = id, .count = count * times});
        if (Currency::Find(id)) {
            Currency::GiveBeyondCeiling(id, count * times);
        } else if (TableDataMgr::GetSingleMapObjectData(id)) {
            const size_t pieces = CommonRewardData(id, count * times).Pieces();
            objects.insert(objects.end(), pieces, Content(id, count));
        }
    }
    if (!objects.empty()) GiveBall(std::move(objects));
    std::ranges::sort(shown, {}, &ShowObjectData::id);  // currencies first, because they have the lowest ids
    if (!shown.empty() && !InRaid()) CommonObjectMgr::GetObjectCtrl()->ShowUI(shown);
}

// Gives the player what was paid for. A prize pool gives its rewards once for each time that the player has filled it.
// If the server has already emptied the pool, the record does not say how often that was, so the game is loaded anew.
void ReceiveEventReward(const Activity_base_data& record)
{
    const Activity_prize_pool_data& pool = record.prizepool_data();
    if (IsPool(record) && pool.finish_count() == 0) return NetMgr::ReloadNow();
    Debug::LogFormat("活动充值成功 活动唯一ID:{0}活动类型:{1}", record.only_id(),
                     Codec::ShortName(record.activity_type()));
    UserAccount().MothlyRecharge += int32_t(record.price_cn());
    if (record.vip_exp() > 0) PlayerModel::ChangePlayerData(PlayerDataType::VIPScore, int32_t(record.vip_exp()));
    if (record.activity_type() == ACTIVITY_BUY_RECHARGE_AREA) {
        MapMgr::UnlockHighEndArea(int32_t(record.step_id()));
    } else if (record.activity_type() != ACTIVITY_BUY_MONTHLY_CARD) {
        GiveRewards(record, IsPool(record) ? int32_t(std::min(pool.finish_count(), pool.save_times())) : 1);
    }
}

int32_t ProductOf(const Activity_base_data& record) { return engine::text::ToInt(record.recharge_code()).value_or(0); }

void ReportPurchase(const Activity_base_data& record)
{
    AttributionModel::SendPurchase(AttributionEvent::PassOrPackagePurchased, record.price_cn());
    if (const ProductIdData* product = TableDataMgr::GetSingleProductIdData(ProductOf(record))) {
        ZendraGameCallNative::EventPurchase(*product, "Activity", true);
    }
}

// Requests the record of an activity. givesGoods: the player has paid for the activity and gets the goods with the
// answer. If such an answer is lost or has no record, the game is loaded anew, because the server's copy has the goods.
void AskFor(int32_t id, bool givesGoods = false)
{
    Get_single_activity_data_event event;
    event.set_only_id(uint32_t(id));
    auto lost = [givesGoods] {
        if (givesGoods) NetMgr::ReloadNow();
    };
    auto answered = [=](int32_t, const NetMgr::Message* message, bool) {
        const auto* reply = dynamic_cast<const Get_single_activity_data_response*>(message);
        if (!reply || !reply->has_data()) return lost();
        if (givesGoods) ReceiveEventReward(reply->data());
        ActivityTaskUIModel::CheckActivityReplyData(reply->data());
    };
    NetMgr::Send(NetAPIDef::eCTS_GET_SINGLE_ACTIVITY, &event, Alive(&S(), answered), lost);
}

}  // namespace

int32_t ActivityTaskData::Id() const { return int32_t(data->only_id()); }

int32_t ActivityTaskData::SecondsLeft() const
{
    return TimerMgr::IsTimerOpen(activtyLifeTimer) ? TimerMgr::GetRemainTimeToInt(activtyLifeTimer) : 0;
}

ActivityUIType ActivityTaskData::GetActivityUIType() const
{
    return ActivityKind::Of(data->activity_type()).isResident ? ActivityUIType::RESIDENT : ActivityUIType::UNTIMED;
}

std::string ActivityTaskData::GetPrice() const
{
    const LanguageTypeEnum language = L10NMgr::GetGameLanguageType();
    if (language == LanguageTypeEnum::Chinese) return Format("¥{0:0.##}", data->price_cn());
    return language == LanguageTypeEnum::English ? Format("${0:0.##}", data->price_en()) : "";
}

void ActivityTaskUIModel::Init()
{
    State& s = S();
    s.CancelAll();
    while (!s.lists.activities.empty()) RemoveOneActivity(s.lists.activities.back()->Id());
    s.lists = {};
    s.marketDelay = engine::Random::Shared().Int(0, 10);
    s.rouletteDelay = engine::Random::Shared().Int(11, 20);
    InitActivityRed();
    LevelOffers::Init();

    MapMgr::Event_MapInitialzeLoadFinish().Add(&s, [] {
        // A game that starts in a chapter needs the list there, because prize pools count what the player does.
        if (OnIsland() || S().lists.activities.empty()) SendServerToGetAllActivityData();
    });
    MapMgr::Event_UnLockHighArea().Add(&s, [](int32_t area) {
        for (const Activity& activity : std::vector(S().lists.activities)) {
            bool isLand = activity->data->activity_type() == ACTIVITY_BUY_RECHARGE_AREA;
            if (!isLand || int32_t(activity->data->step_id()) != area) continue;
            RemoveOneActivity(activity->Id());
            Event_StopActivity().Raise(activity->Id(), activity->GetActivityUIType());
        }
    });
    PlayerData::Event_DiamondChange().Add(&s, [](int32_t gems) {
        bool isGain = gems > 0 && PaidRequest::CauseOfChange() != GemCause::GivenBack;
        if (isGain) FillPools(gems, ACTIVITY_PRIZE_POOL_GET_GEM, "活动记录获取宝石");
    });
    ChapterModel::Event_ChapterStateChangeNotice().Add(&s, [](ChapterState state) {
        if (state != ChapterState::ChapterSuccess) return;
        FillPools(1, ACTIVITY_PRIZE_POOL_CHALLENGE_SUCCESS, "活动挑战关卡胜利一次");
    });
    RaidVerdict::Event_PlunderResult().Add(&s, [](const EndedFight& fight) {
        if (!fight.counts || fight.stars < 1) return;
        FillPools(1, ACTIVITY_PRIZE_POOL_PLUNDER_WIN, "活动记录掠夺胜利一次");
    });
}

void ActivityTaskUIModel::SaveActivityData()
{
    LevelOffers::SavePersonalityActivity();
    if (!LocalCache::HasStore() || !LocalCache::Store().HasTable("ActivityRedDot")) return;
    const Lists& lists = S().lists;
    LocalCache::Store().Run("REPLACE INTO ActivityRedDot VALUES (1, ?, ?, ?)", lists.showLottryRedDot,
                            lists.showLottryTime, engine::ToJson(lists.redDotList));
}

void ActivityTaskUIModel::SendServerToGetAllActivityData()
{
    Get_all_activity_data_event event;
    event.set_version_number(GameConfig::Get().Version);
    auto answered = [](const Get_all_activity_data_response& reply, Outcome outcome) {
        if (outcome == Outcome::Yes) TakeOver(reply);
    };
    S().loading.Send(&S(), NetAPIDef::eCTS_GET_ACTIVITY_INFO, &event, answered);
}

// ---- the activities that are on

static std::vector<Activity> Of(ActivityUIType page)
{
    std::vector<Activity> found;
    std::ranges::copy_if(S().lists.activities, std::back_inserter(found),
                         [page](const Activity& activity) { return activity->GetActivityUIType() == page; });
    return found;
}

std::vector<Activity> ActivityTaskUIModel::UntimedActivityData() { return Of(ActivityUIType::UNTIMED); }
std::vector<Activity> ActivityTaskUIModel::ResidentActivityData() { return Of(ActivityUIType::RESIDENT); }

Activity ActivityTaskUIModel::MarketActivityData()
{
    Activity market;
    for (const Activity& activity : S().lists.activities) {
        if (activity->data->activity_type() == ACTIVITY_MARKET) market = activity;
    }
    return market;
}

Activity ActivityTaskUIModel::GetOneActivity(int32_t id)
{
    auto found = std::ranges::find(S().lists.activities, id, &ActivityTaskData::Id);
    return found == S().lists.activities.end() ? nullptr : *found;
}

int32_t ActivityTaskUIModel::NearEndTime()
{
    int32_t longest = 0;
    for (const Activity& activity : S().lists.activities) {
        if (!activity->isPersonalityActivity) longest = std::max(longest, activity->SecondsLeft());
    }
    return longest;
}

ActivityTaskUIModel::Texts ActivityTaskUIModel::GetString(const ActivityTaskData& activity)
{
    const Activity_base_data& record = *activity.data;
    return {L10NMgr::Choose(record.name_cn(), record.name_en()), L10NMgr::Choose(record.des_cn(), record.des_en())};
}

bool ActivityTaskUIModel::DetermineOnlyHasGems(const Activity_base_data& record)
{
    return std::ranges::any_of(record.reward_data_list(),
                               [](const Common_item& reward) { return int32_t(reward.id()) == MATERIAL_DIAMOND; });
}

// ---- what the server says about a single activity

void ActivityTaskUIModel::RequestOneActivityData(int32_t id) { AskFor(id); }

void ActivityTaskUIModel::CheckActivityReplyData(const Activity_base_data& record, bool raise)
{
    const auto id = int32_t(record.only_id());
    Activity activity = GetOneActivity(id);
    if (!activity || !ActivityKind::IsComplete(record)) return;
    activity->data = std::make_shared<Activity_base_data>(record);
    if (record.end_time() && SecondsLeft(record) <= 0) return ActivityTimeOver(id);  // the server has ended it early
    if (ActivityKind::IsUsedUp(record)) {
        Debug::Log("移除该活动");
        RemoveOneActivity(id);
        return Event_StopActivity().Raise(id, activity->GetActivityUIType());
    }
    OpenTimers(*activity);
    if (raise) Event_OneActivityDataChange().Raise(id, activity->GetActivityUIType());
}

void ActivityTaskUIModel::AddLevelOffer(Activity_base_data offer)
{
    AddOneActivity(std::move(offer), true);
    Event_LoadGameDataOver().Raise();
}

void ActivityTaskUIModel::PersonalityActivityOver(int32_t level)
{
    if (!LevelOffers::Remove(level)) return;
    RemoveOneActivity(level);  // the level is also the id of the offer's activity
    Event_OneActivityTimeOver().Raise(level, ActivityUIType::UNTIMED);
}

void ActivityTaskUIModel::Hear(const Deed& deed)
{
    const MapObjectData* row = deed.what == Deed::MadeByMerge ? TableDataMgr::GetSingleMapObjectData(deed.id) : nullptr;
    if (!row) return;
    FillPools(deed.count, ACTIVITY_PRIZE_POOL_MERGR_ID, Format("活动记录合成指定ID的物品 ID为:{0}", row->id), row->id);
    FillPools(deed.count, ACTIVITY_PRIZE_POOL_MERGR_LEVEL, "活动记录合成产出相同等级的物品", row->level);
}

// ---- activities for real money

void ActivityTaskUIModel::Event_RechargeOneActivity(const ActivityTaskData& activity)
{
    PurchaseMgr::StartPurchase(RechargeProto::RECHARGE_TYPE_ACTIVITY, activity.Id(), ProductOf(*activity.data),
                               GetString(activity).name);
}

void ActivityTaskUIModel::ActivityRechargeSuccess(int32_t id)
{
    const std::vector<Activity>& over = S().lists.over;
    Activity activity = GetOneActivity(id);
    if (activity) ReportPurchase(*activity->data);
    std::string_view about = activity ? "(该活动时为到达还没有移除)" : "";
    auto late = std::ranges::find(over, id, &ActivityTaskData::Id);
    if (!activity && late != over.end()) {
        activity = *late;
        about = "(该活动 时间已到达 已经移除)";
    }
    Debug::LogFormat("服务器反馈活动:{0}充值成功{1}", id, about);
    if (activity) ReceiveEventReward(*activity->data);
    AskFor(id, !activity);  // without a record here, the goods come with the answer
}

// ---- red dots

int32_t ActivityTaskUIModel::GetActivityShowMount()
{
    return int32_t(std::ranges::count_if(S().lists.activities, [](const Activity& activity) {
        return activity->showReDot && !activity->isPersonalityActivity;
    }));
}

bool ActivityTaskUIModel::HaveActivity() { return S().lists.haveActivity; }
void ActivityTaskUIModel::MarkListSeen() { S().lists.haveActivity = false; }

void ActivityTaskUIModel::MarkSeen(ActivityTaskData& activity)
{
    if (std::exchange(activity.showReDot, false)) S().lists.redDotList.push_back(activity.Id());
}

bool ActivityTaskUIModel::ShowLottryRedDot() { return S().lists.showLottryRedDot && !ResidentActivityData().empty(); }

void ActivityTaskUIModel::MarkResidentsSeen() { S().lists.showLottryRedDot = false; }

bool ActivityTaskUIModel::ResidentActivityRedDotState(const ActivityTaskData& resident)
{
    if (resident.data->activity_type() != ACTIVITY_ROULETTE) return false;
    const auto wheel = resident.Payload<Activity_roulette_data>();
    return !LotteryActivityModel::IsEmpty(wheel) && LotteryActivityModel::Price(wheel).rewardCount == 0;
}

void ActivityTaskUIModel::CheckRechargeArea()
{
    for (const Activity& activity : UntimedActivityData()) {
        if (IsOpenLand(*activity->data)) RemoveOneActivity(activity->Id());
    }
}

// ---- records as JSON

std::vector<Activity_base_data> ActivityTaskUIModel::LoadPersonalityActivitiyFromCache()
{
    std::vector<Activity_base_data> records;
    for (auto row : LocalCache::LoadTable("Blacklist")) {
        const engine::Json list = engine::Json::Parse(row["Dic"].Text());
        for (const engine::Json& record : list.Elements()) {
            auto status = google::protobuf::util::JsonStringToMessage(record.ToText(), &records.emplace_back());
            if (!status.ok()) throw engine::JsonError(status.ToString());
        }
    }
    return records;
}

bool ActivityTaskUIModel::Serialize(const std::string& path, const Codec::Message& record)
{
    return engine::Files::WriteText(path, Codec::ToJson(record, Codec::Json::Plain));
}
