#include "server/desks/Festivals.h"

#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/purse/ComUtil.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/CommonRows.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Calendar.h"
#include "server/Desk.h"
#include "server/desks/Letters.h"
#include "server/FestivalPart.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using enum NetAPIDef::Id;
using ID = DirectModificationDataID;
using Status = Large_festival_event_status;
using festivals::Part;

namespace {

constexpr Status Done = LARGE_FESTIVAL_EVENT_STATUS_SUCCESS, NotOn = LARGE_FESTIVAL_EVENT_STATUS_UNOPEND,
                 Refused = LARGE_FESTIVAL_EVENT_STATUS_REQUEST_ERROR;

// The table has the same levels for each of the 12 months, beginning with level 0.
uint32_t HighestLevel() { return uint32_t(TableDataMgr::GetAllPassportDatas().size()) / 12 - 1; }

const PassportData* LevelRow(const Large_festival_event_data& part, uint32_t level)
{
    return TableDataMgr::GetSinglePassportData(int32_t(level + 100 * part.glory_activity_month()));
}

bool Pay(Visit& visit, int32_t gems)
{
    if (int64_t(visit.game.essential_data().diamond()) < gems) return false;
    purse::AddDiamonds(visit.game, -gems);
    return true;
}

// Gives the player rewards: tickets and currencies directly, all objects in one loot ball.
void Give(Visit& visit, Part& part, const std::vector<CommonRewardData>& rewards)
{
    Map_object_data ball;
    for (const CommonRewardData& reward : rewards) {
        if (reward.rewardID == ID::ActivityTicket) {
            part->set_lottery_ticket_count(part->lottery_ticket_count() + uint32_t(reward.rewardCount));
        } else if (ID::Has(reward.rewardID)) {
            purse::AddMaterial(visit.game, reward.rewardID, reward.rewardCount);
        } else {
            for (int32_t i = 0; i < reward.rewardCount; i++) {
                ball.add_include_objects()->set_id(uint32_t(reward.rewardID));
            }
        }
    }
    if (ball.include_objects_size()) saved_island::AddLootBall(visit.game, ball);
}

// ---- what is on

Status Tell(Visit& visit, Get_festival_open_data_response& answer)
{
    auto festival = Calendar::Festival(visit.now);
    if (!festival) return NotOn;
    *answer.mutable_data() = *festival;
    bool isOn = int64_t(festival->start_time()) <= visit.now;
    answer.mutable_data()->set_status(isOn);
    return isOn ? Done : NotOn;
}

Status TellPart(Visit& visit, Response_large_festival_event_data& answer)
{
    Part part(visit);
    if (!part) return NotOn;
    *answer.mutable_data() = *part.data;
    return part.Keep();
}

// ---- points, islands and levels

Status Score(Visit& visit, const Event_update_score_event& event, Large_festival_event_common_response&)
{
    constexpr uint32_t brightest = 50;  // the most points that a collected light can bring
    Part part(visit);
    if (!part) return NotOn;
    if (event.score() > brightest) return Refused;
    uint32_t score = part->score() + event.score(), level = part->level();
    for (const auto* row = LevelRow(*part.data, level);
         row && level < HighestLevel() && score >= uint32_t(row->needExp); row = LevelRow(*part.data, level)) {
        score -= uint32_t(row->needExp);
        level++;
    }
    part->set_score(score);
    part->set_level(level);
    return part.Keep();
}

Status EnterIsland(Visit& visit, const Event_enter_level_event& event, Large_festival_event_common_response&)
{
    Part part(visit);
    if (!part) return NotOn;
    const EventLevelData* next = TableDataMgr::GetSingleEventLevelData(int32_t(event.next_level()));
    bool isReached = next && uint32_t(next->eventLevel) <= part->level();
    if (event.next_level() != part->current_level() + 1 || !isReached) return Refused;
    part->set_current_level(event.next_level());
    part->clear_task_record();
    part->clear_bought_list();
    return part.Keep();
}

Status FinishTask(Visit& visit, const Event_complete_task_request& event, Large_festival_event_common_response&)
{
    Part part(visit);
    if (!part) return NotOn;
    part->add_task_record(event.task_id());
    return part.Keep();
}

Status BuyGoods(Visit& visit, const Event_buy_shop_product_event& event, Large_festival_event_common_response&)
{
    Part part(visit);
    if (!part) return NotOn;
    const ShopData* row = TableDataMgr::GetSingleShopData(int32_t(event.id()));
    if (!row) return Refused;
    Common_item& bought = EntryOf(*part->mutable_bought_list(), event.id());
    purse::AddMaterial(visit.game, row->currency, -int64_t(row->PriceAfter(int32_t(bought.count()))));
    bought.set_count(bought.count() + 1);
    return part.Keep();
}

Status BuyBall(Visit& visit, const Event_buy_special_offer_product_event& event, Large_festival_event_common_response&)
{
    Part part(visit);
    if (!part) return NotOn;
    return Pay(visit, int32_t(event.diamond_count())) ? Done : LARGE_FESTIVAL_EVENT_STATUS_LESS_DIAMOND;
}

Status BuyLevel(Visit& visit, const Event_increase_level_event& event, Large_festival_event_common_response&)
{
    Part part(visit);
    if (!part) return NotOn;
    const PassportLevelData* offer = TableDataMgr::GetSinglePassportLevelData(int32_t(event.id()));
    if (!offer || part->level() >= HighestLevel()) return Refused;
    if (!Pay(visit, offer->costGem)) return LARGE_FESTIVAL_EVENT_STATUS_LESS_DIAMOND;
    part->set_level(std::min(part->level() + uint32_t(offer->num), HighestLevel()));
    return part.Keep();
}

// ---- the pass

std::vector<CommonRewardData> LaneRewards(const Large_festival_event_data& part, bool glory, uint32_t from, uint32_t to)
{
    std::vector<CommonRewardData> rewards;
    for (uint32_t level = from; level <= to; level++) {
        const PassportData* row = LevelRow(part, level);
        if (!row) continue;
        for (const Item& item : ItemsOf(glory ? row->superReward : row->ordinaryReward)) {
            rewards.emplace_back(item.id, item.count);
        }
    }
    return rewards;
}

// Takes the rewards of several levels, beginning with the first one that has not been taken.
Status Claim(Visit& visit, const Event_get_reward_event& event, Large_festival_event_common_response&)
{
    Part part(visit);
    if (!part) return NotOn;
    bool glory = event.has_glory_reward();
    const Event_get_reward_info& range = glory ? event.glory_reward() : event.normal_reward();
    Reward_get_record& record = *part->mutable_reward_record();
    uint32_t before = glory ? record.glory_index() : record.normal_index();
    if (glory && part->glory_type() == NOT_HAS_GLORY_MEDAL) return LARGE_FESTIVAL_EVENT_STATUS_HAS_NOT_GLORY;
    if (range.begin_index() != before + 1) return LARGE_FESTIVAL_EVENT_STATUS_REWARD_BEGIN_ERROR;
    if (range.end_index() > part->level()) return LARGE_FESTIVAL_EVENT_STATUS_REWARD_END_ERROR;
    Give(visit, part, LaneRewards(*part.data, glory, range.begin_index(), range.end_index()));
    glory ? record.set_glory_index(range.end_index()) : record.set_normal_index(range.end_index());
    return part.Keep();
}

// ---- the lottery

Status BuyTickets(Visit& visit, const Event_buy_ticket_event& event, Large_festival_event_common_response&)
{
    Part part(visit);
    if (!part) return NotOn;
    const LotteryPriceData* pack = TableDataMgr::GetSingleLotteryPriceData(int32_t(event.id()));
    if (!pack) return Refused;
    if (!Pay(visit, pack->costGem)) return LARGE_FESTIVAL_EVENT_STATUS_LESS_DIAMOND;
    part->set_lottery_ticket_count(part->lottery_ticket_count() + uint32_t(pack->num));
    return part.Keep();
}

Status FindTicket(Visit& visit, const Event_get_daily_ticket_event& event, Large_festival_event_common_response&)
{
    constexpr int64_t day = 86400;
    Part part(visit);
    if (!part) return NotOn;
    const NonObjectData* row = TableDataMgr::GetSingleNonObjectData(ID::ActivityTicket);
    Get_glory_medal_limit_info& today = *part->mutable_glory_medal_limit();
    if (int64_t(today.first_update_time()) / day != visit.now / day) {
        today.set_first_update_time(uint64_t(visit.now));
        today.set_get_count(0);
    }
    if (!row || today.get_count() + event.count() > uint32_t(row->maxDailyFreeOutput)) {
        return LARGE_FESTIVAL_EVENT_STATUS_DIALY_TICKET_LIMIT;
    }
    today.set_get_count(today.get_count() + event.count());
    part->set_lottery_ticket_count(part->lottery_ticket_count() + event.count());
    return part.Keep();
}

// Counts draws of the lottery. A draw reaches one stage at most, whose reward is given at once.
void CountDrawAndReward(Visit& visit, Part& part, const LotteryData& table, int32_t points)
{
    const std::vector<int32_t>& stages = table.stageOutput;  // three numbers each: points needed, reward id, count
    uint32_t count = part->play_lottery_count() + uint32_t(points), stage = part->lottery_stage_reward_index();
    size_t at = stage * 3;
    if (at + 2 < stages.size() && count >= uint32_t(stages[at])) {
        CommonRewardData reward(stages[at + 1], stages[at + 2]);
        Give(visit, part, {reward});
        Common_item told;
        told.set_id(uint32_t(reward.rewardID));
        told.set_count(uint32_t(reward.rewardCount));
        visit.Tell(visit.user, eSTC_NOTIFY_LOTTER_STAGE_REWARD, &told);
        stage++;
        if (at + 3 >= stages.size()) {
            count -= uint32_t(stages[at]);
            stage = 0;
        }
    }
    part->set_play_lottery_count(count);
    part->set_lottery_stage_reward_index(stage);
}

Status PlayLottery(Visit& visit, const Event_use_ticket_play_lotter_event& event,
                   Event_use_ticket_play_lotter_response& answer)
{
    Part part(visit);
    const LotteryData* table = TableDataMgr::GetSingleLotteryData(int32_t(part->glory_activity_month()));
    if (!part || !table) return NotOn;
    bool isTen = event.type() == LOTTERY_SENIOR_TYPE;
    auto price = uint32_t(isTen ? table->lcLottery : table->costLottery);
    if (part->lottery_ticket_count() < price) return LARGE_FESTIVAL_EVENT_STATUS_LESS_TICKET;
    part->set_lottery_ticket_count(part->lottery_ticket_count() - price);

    std::vector<CommonRewardData> won;
    for (int i = 0; i < (isTen ? 10 : 1); i++) {
        // The last one of ten draws always brings a good prize.
        const LotteryItemData* item = (isTen && i == 9 ? table->lcMustOutput : table->output).GetOutputResult();
        if (!item) return Refused;
        won.emplace_back(item->itemId, item->count);
        Event_item_data& told = *answer.add_list();
        told.set_id(uint32_t(item->itemId));
        told.set_count(uint32_t(item->count));
        // The client shows rays behind rarity 6 and 7: the month's three grand prizes, above all the middle one.
        auto grand = std::ranges::find(table->grandPrize, item->itemId);
        if (grand != table->grandPrize.end()) told.set_rarity(grand == table->grandPrize.begin() + 1 ? 7 : 6);
    }
    Give(visit, part, won);
    CountDrawAndReward(visit, part, *table, isTen ? table->lcPlayAddCount : table->oncePlayAddCount);
    return part.Keep();
}

// ---- after the festival

std::vector<CommonRewardData> Unclaimed(const Large_festival_event_data& part)
{
    const Reward_get_record& taken = part.reward_record();
    std::vector<CommonRewardData> all = LaneRewards(part, false, taken.normal_index() + 1, part.level());
    if (part.glory_type() != NOT_HAS_GLORY_MEDAL) {
        for (const auto& reward : LaneRewards(part, true, taken.glory_index() + 1, part.level())) all.push_back(reward);
    }
    const Festival_exchange_data& market = part.exchange();
    for (const auto* stage : TableDataMgr::GetAllExchangeActivityRewardDatas()) {
        bool isWaiting = stage->id >= int32_t(market.received_index()) && int32_t(market.score()) >= stage->needScore;
        const auto& rewards = market.score_reward_config().list();
        if (isWaiting && stage->id < rewards.size()) all.emplace_back(rewards[stage->id]);
    }
    for (const Single_merge_data& task : part.merge().merge_data()) {
        const auto* row = TableDataMgr::GetSingleMergeEggActivityTaskData(int32_t(task.level()) + 1);
        for (size_t stage = task.received_index(); row && stage < row->needNum.size(); stage++) {
            if (int32_t(task.count()) < row->needNum[stage]) break;
            all.emplace_back(int32_t(part.merge().reward_id()), row->rewardNum.at(stage));
        }
    }
    // Tickets are useless after the festival.
    std::erase_if(all, [](const CommonRewardData& one) { return one.rewardID == ID::ActivityTicket; });
    return all;
}

// Marks all rewards as taken. Those of the glory pass stay open without a pass, because its payment may still arrive.
void TakeAll(Large_festival_event_data& part)
{
    part.mutable_reward_record()->set_normal_index(part.level());
    if (part.glory_type() != NOT_HAS_GLORY_MEDAL) part.mutable_reward_record()->set_glory_index(part.level());
    part.mutable_exchange()->set_received_index(uint32_t(TableDataMgr::GetAllExchangeActivityRewardDatas().size()));
    for (Single_merge_data& task : *part.mutable_merge()->mutable_merge_data()) {
        const auto* row = TableDataMgr::GetSingleMergeEggActivityTaskData(int32_t(task.level()) + 1);
        if (row) task.set_received_index(uint32_t(row->needNum.size()));
    }
}

}  // namespace

void festivals::SendWhatWasLeft(Visit& visit)
{
    auto parts = visit.database.Query("SELECT start, data FROM festivals WHERE user = @user", {{"@user", visit.user}});
    for (const auto& kept : parts) {
        auto part = Codec::Parse<Large_festival_event_data>(kept[1].Text());
        if (!part || int64_t(part->open_data().end_time()) + Calendar::mayBeLate > visit.now) continue;
        google::protobuf::RepeatedPtrField<Common_item> rewards;
        for (const CommonRewardData& reward : Unclaimed(*part)) {
            Common_item& item = EntryOf(rewards, uint32_t(reward.rewardID));
            item.set_count(item.count() + uint32_t(reward.rewardCount));
        }
        if (rewards.empty()) continue;
        letters::Send(visit, visit.user, letters::leftGifts, rewards);
        TakeAll(*part);
        Part::Keep(visit, *part);
    }
}

bool festivals::IsPassSold(Visit& visit) { return bool(Part(visit)); }

void festivals::NotePass(Visit& visit, uint32_t ticket)
{
    Part part(visit);
    part.Keep();
    visit.database.Run("INSERT INTO passes (ticket, start) VALUES (?, ?)", ticket, part->open_data().start_time());
}

void festivals::ActivatePass(Visit& visit, uint32_t ticket, uint32_t pass)
{
    const PassportActivationData* row = TableDataMgr::GetSinglePassportActivationData(int32_t(pass));
    auto kept =
        visit.database.Query("SELECT data FROM festivals NATURAL JOIN passes WHERE user = @user AND ticket = @ticket",
                             {{"@user", visit.user}, {"@ticket", ticket}});
    auto part = kept.Size() > 0 ? Codec::Parse<Large_festival_event_data>(kept[0][0].Text()) : std::nullopt;
    if (!part || !row) return;
    part->set_glory_type(NORMAL_GLORY_MEDAL);
    part->set_level(std::min(part->level() + uint32_t(row->getLevel), HighestLevel()));
    Part::Keep(visit, *part);
}

// The festivals of the calendar, and each player's part in the one that is on.
const Subject desks::Festivals = {{
                                      {eCTS_EVENT_GET_OPEN_DATA, On(Tell)},
                                      {eCTS_GET_LARGE_FESTIVAL_EVENT_DATA, On(TellPart)},
                                      {eCTS_EVENT_UPDATE_EXP, On(Score)},
                                      {eCTS_EVENT_ENTER_LEVEL, On(EnterIsland)},
                                      {eCTS_EVENT_COMPLETE_TASK, On(FinishTask)},
                                      {eCTS_EVENT_BUY_SHOP_PRODUCT, On(BuyGoods)},
                                      {eCTS_EVENT_SPECIAL_OFFER_PRODUCT, On(BuyBall)},
                                      {eCTS_EVENT_INCREASE_LEVEL, On(BuyLevel)},
                                      {eCTS_EVENT_GET_REWARD, On(Claim)},
                                      {eCTS_EVENT_BUY_TICKET, On(BuyTickets)},
                                      {eCTS_EVENT_GET_DAILY_TICKET, On(FindTicket)},
                                      {eCTS_EVENT_PLAY_LOTTERY, On(PlayLottery)},
                                  },
                                  R"(
    CREATE TABLE IF NOT EXISTS festivals (user INTEGER, start INTEGER, data BLOB, PRIMARY KEY (user, start))
        WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS passes (ticket INTEGER PRIMARY KEY, start INTEGER);
)"};
