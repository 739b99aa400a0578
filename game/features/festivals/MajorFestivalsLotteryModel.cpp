#include "game/features/festivals/MajorFestivalsLotteryModel.h"

#include <network.pb.h>

#include "engine/core/Date.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/map/entities/MapObject.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/ThrowItemAnimationTemplate.h"
#include "game/proto/Codec.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Currency.h"
#include "game/purse/PaidRequest.h"
#include "game/tables/CommonRows.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

struct State : Owner {
    int32_t ticketMount = 0, remainMount = 0, lotteryCount = 0, stageReceivedCount = 0;
    Request draw{ReloadIfLost::Yes};
    PaidRequest purchase;
};
PerGame<State> S;

const Currency::Kept ticketCurrency(Currency{
    .id = DirectModificationDataID::ActivityTicket,
    .icon = "4",
    .month = MajorFestivalsModel::GloryMonth,
    .held = [](int32_t) -> std::optional<int32_t> {
        if (!MajorFestivalsModel::IsActivityOpen()) return {};
        return MajorFestivalsLotteryModel::TicketMount();
    },
    .change = [](int32_t, int32_t amount) { MajorFestivalsLotteryModel::AddTickets(amount); },
    .drop = [](int32_t, int32_t amount,
               const MapObject& from) { MajorFestivalsLotteryModel::RequestGetTicket(from, amount); },
});

int32_t PriceOf(const LotteryData& table, Play_lottery_type type)
{
    return type == LOTTERY_SENIOR_TYPE ? table.lcLottery : table.costLottery;
}

MajorFestivalsLotteryModel::Won Receive(const Event_use_ticket_play_lotter_response& reply)
{
    std::vector<CommonRewardData> rewards;
    MajorFestivalsLotteryModel::Won won;
    for (const Event_item_data& item : reply.list()) {
        rewards.emplace_back(int32_t(item.id()), int32_t(item.count()));
        for (size_t piece = rewards.back().Pieces(); piece > 0; piece--) {
            AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_LOTTERY_REWARD_ID, item.id());
        }
        won.push_back(
            {.id = int32_t(item.id()), .count = int32_t(item.count()), .rarityLevel = int32_t(item.rarity())});
    }
    ComUtil::AddPlayerData(rewards);
    return won;
}

}  // namespace

void MajorFestivalsLotteryModel::InitData(const Large_festival_event_data& data)
{
    S().ticketMount = int32_t(data.lottery_ticket_count());
    RefreshTicketGetTime(data.has_glory_medal_limit() ? &data.glory_medal_limit() : nullptr);
    S().lotteryCount = int32_t(data.play_lottery_count());
    S().stageReceivedCount = int32_t(data.lottery_stage_reward_index());
}

void MajorFestivalsLotteryModel::RefreshTicketGetTime(const Get_glory_medal_limit_info* limitData)
{
    const NonObjectData* row = MajorFestivalsModel::FreeTickets();
    S().remainMount = row ? row->maxDailyFreeOutput : 0;
    if (!limitData) return Debug::Log("复活节免费奖券数据为空，奖券获取次数重置");
    constexpr int64_t day = 86400;
    const int64_t last = int64_t(limitData->first_update_time()), now = TimerMgr::GetSeconds();
    auto date = [](int64_t seconds) { return engine::FormatDate("yyyy-MM-dd HH:mm:ss", seconds * 1000); };
    Debug::Log("上次获得奖券时间：" + date(last));
    Debug::Log("当前服务器时间" + date(now));
    const bool isOfToday = last / day == now / day;
    Debug::Log(isOfToday ? "同一天，奖券获取次数不重置" : "不是同一天，奖券获取次数重置");
    if (isOfToday) S().remainMount -= int32_t(limitData->get_count());
}

int32_t MajorFestivalsLotteryModel::TicketMount() { return S().ticketMount; }

void MajorFestivalsLotteryModel::AddTickets(int32_t count)
{
    S().ticketMount += count;
    Event_RefreshData().Raise();
}

int32_t MajorFestivalsLotteryModel::RemainMount() { return S().remainMount; }

void MajorFestivalsLotteryModel::RequestRemainMount()
{
    if (!MajorFestivalsModel::IsActivityOpen()) return;
    auto answered = [](const Response_large_festival_event_data& reply, Outcome outcome) {
        if (outcome == Outcome::Yes) RefreshTicketGetTime(&reply.data().glory_medal_limit());
    };
    Request().Send(&S(), NetAPIDef::eCTS_GET_LARGE_FESTIVAL_EVENT_DATA, nullptr, answered);
}

void MajorFestivalsLotteryModel::RequestGetTicket(const MapObject& obj, int32_t count)
{
    count = std::min(count, RemainMount());
    if (!MajorFestivalsModel::IsActivityOpen() || count <= 0) return;
    Event_get_daily_ticket_event event;
    event.set_count(uint32_t(count));
    // Several requests may be under way together. So RemainMount is lowered at once, and raised again after a failure.
    auto answered = [count](const Large_festival_event_common_response& reply, Outcome outcome) {
        if (outcome != Outcome::Lost) {  // the statistics count refusals too
            AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_LOTTERY_TICKET_OBTAIN, "Free");
        }
        if (outcome == Outcome::Yes) {
            Debug::Log("Major", "成功");
            return AddTickets(count);
        }
        S().remainMount += count;
        Debug::Log("Major", "增加奖券失败" + Codec::ShortName(reply.status()));
    };
    Request().Send(&S(), NetAPIDef::eCTS_EVENT_GET_DAILY_TICKET, &event, answered);
    S().remainMount -= count;
    ThrowItemAnimationTemplate::ThrowTicketFrom(obj);
}

bool MajorFestivalsLotteryModel::RequestBuyTicket(const LotteryPriceData& pack)
{
    if (S().purchase.IsUnderWay()) return true;
    if (PlayerData::CurrentGem() < pack.costGem) return false;
    Event_buy_ticket_event event;
    event.set_id(uint32_t(pack.id));
    event.set_diamond_count(uint32_t(pack.costGem));
    auto answered = [&pack](const Large_festival_event_common_response&, Outcome outcome) {
        if (outcome != Outcome::Yes) return Debug::Log("Major", "购买奖券失败");
        Debug::Log("Major", "购买奖券成功");
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_LOTTERY_TICKET_OBTAIN, "DiamondBuy");
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_BUY_LOTTERY_TICKET_UI_BUY_TICKET_BUTTON_COUNT,
                                        engine::ToText(pack.id));
        ComUtil::AddPlayerData({CommonRewardData(DirectModificationDataID::ActivityTicket, pack.num)},
                               {.isShown = true});
    };
    return S().purchase.Send(&S(), NetAPIDef::eCTS_EVENT_BUY_TICKET, &event,
                             {DirectModificationDataID::Gem, pack.costGem}, answered);
}

const LotteryData* MajorFestivalsLotteryModel::Table()
{
    return TableDataMgr::GetSingleLotteryData(MajorFestivalsModel::GloryMonth());
}

bool MajorFestivalsLotteryModel::CanDraw(Play_lottery_type type)
{
    const LotteryData* table = Table();
    return table && MajorFestivalsModel::IsActivityOpen() && TicketMount() >= PriceOf(*table, type);
}

bool MajorFestivalsLotteryModel::Draw(Play_lottery_type type, std::function<void(const std::optional<Won>&)> answered)
{
    const LotteryData* table = Table();
    if (!table) return false;
    const bool isTen = type == LOTTERY_SENIOR_TYPE;
    AnalyticsModel::UserDefineEvent(isTen ? SelfEvent::GENERAL_ACTIVITY_LOTTERY_UI_TEN_CONSECUTIVE_DRAW
                                          : SelfEvent::GENERAL_ACTIVITY_LOTTERY_UI_SINGLE_DRAW);
    Event_use_ticket_play_lotter_event event;
    event.set_type(type);
    auto replied = [table, type, isTen, answered = std::move(answered)](
                       const Event_use_ticket_play_lotter_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return answered({});
        Lottery(PriceOf(*table, type), isTen ? table->lcPlayAddCount : table->oncePlayAddCount, *table);
        answered(Receive(reply));
    };
    return S().draw.Send(&S(), NetAPIDef::eCTS_EVENT_PLAY_LOTTERY, &event, std::move(replied));
}

int32_t MajorFestivalsLotteryModel::LotteryCount() { return S().lotteryCount; }
int32_t MajorFestivalsLotteryModel::StageReceivedCount() { return S().stageReceivedCount; }

// A draw reaches at most one stage. When its points suffice for more, the next draw reaches the next stage.
void MajorFestivalsLotteryModel::Lottery(int32_t ticketCount, int32_t grandCount, const LotteryData& tableData)
{
    State& s = S();
    s.ticketMount -= ticketCount;
    s.lotteryCount += grandCount;
    const std::vector<int32_t>& stageValues = tableData.stageOutput;
    constexpr size_t perStage = 3;  // values: its points, and the id and number of its reward
    const size_t next = size_t(s.stageReceivedCount) * perStage;
    if (next + perStage > stageValues.size() || s.lotteryCount < stageValues[next]) return;
    s.stageReceivedCount++;
    AnalyticsModel::UserDefineEvent(SelfEvent::Majorfeistivals_LuckValue_Stage_Complete,
                                    engine::ToText(s.stageReceivedCount));
    if (next + perStage >= stageValues.size()) {
        s.lotteryCount -= stageValues[next];
        s.stageReceivedCount = 0;
    }
    Event_StageRewardReciveCountChange().Raise();
}
