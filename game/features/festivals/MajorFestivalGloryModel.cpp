#include "game/features/festivals/MajorFestivalGloryModel.h"

#include <network.pb.h>
#include <recharge.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/purse/ComUtil.h"
#include "game/storage/AccountData.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/Loot.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

using enum MajorGloryRewardData::State;

namespace {

constexpr int32_t levels = 76;  // from level 0 on

struct State : Owner {
    std::vector<MajorGloryRewardData> showRewardList;
    std::vector<const PassportData*> currentMonthPassportDataList;
    int32_t receiveFreeLevel = 0, receiveGloryLevel = 0;
    bool gloryPlayer = false;
    std::map<bool, Claim> claims;  // by lane: true for the glory lane
};
PerGame<State> S;

CommonRewardData RewardAt(const std::vector<Item>& rewards, size_t place)
{
    return place < rewards.size() ? CommonRewardData(rewards[place].id, rewards[place].count) : CommonRewardData(0, 0);
}

void AddLevel(const PassportData& row, int32_t level)
{
    std::vector<MajorGloryRewardData>& list = S().showRewardList;
    const std::vector<Item> free = ItemsOf(row.ordinaryReward), glory = ItemsOf(row.superReward);
    const size_t columns = std::max(free.size(), (glory.size() + 1) / 2);  // each has room for two of `glory`
    for (size_t column = 0; column < columns; column++) {
        list.push_back({.reward = RewardAt(free, column), .day = level, .showDay = column == 0});
        for (size_t place : {column * 2, column * 2 + 1}) {
            list.push_back({.reward = RewardAt(glory, place), .day = level, .gloryReward = true});
        }
    }
    if (columns > 0 && level + 1 < levels) list[list.size() - 3].showLine = true;
}

void InitializeTableData()
{
    State& s = S();
    s.showRewardList.clear();
    s.currentMonthPassportDataList.clear();
    for (int32_t level = 0; level < levels; level++) {
        const auto* row = TableDataMgr::GetSinglePassportData(MajorFestivalsModel::GetPassportDataID(level));
        if (!row) return;
        s.currentMonthPassportDataList.push_back(row);
        AddLevel(*row, level);
    }
}

int32_t& ReceivedUpTo(bool glory) { return glory ? S().receiveGloryLevel : S().receiveFreeLevel; }

// The rewards of a lane from the level after `before` up to `last`.
std::vector<CommonRewardData> RewardsOf(bool glory, int32_t before, int32_t last)
{
    std::vector<CommonRewardData> all;
    for (const MajorGloryRewardData& place : S().showRewardList) {
        bool isMeant = place.gloryReward == glory && place.day > before && place.day <= last;
        if (isMeant && place.reward.rewardID != 0) all.push_back(place.reward);
    }
    return all;
}

// Shows on the festival's button how many rewards can be claimed.
void RefreshRedPoint()
{
    using Glory = MajorFestivalGloryModel;
    MonthlyActivityModel::SetRedMount(MonthlyActivityType::MaojorFestival,
                                      Glory::GetNormalRedPoint() + Glory::GetGloryRedPoint());
}

std::vector<ShowObjectData> Receive(bool glory, int32_t level)
{
    int32_t& receivedUpTo = ReceivedUpTo(glory);
    const std::vector<CommonRewardData> rewards = RewardsOf(glory, receivedUpTo, level);
    receivedUpTo = level;
    ComUtil::AddPlayerData(rewards, {.place = TrophyBallMgr::INIT_POS});
    const int32_t ticket = DirectModificationDataID::ActivityTicket;
    if (std::ranges::find(rewards, ticket, &CommonRewardData::rewardID) != rewards.end()) {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_LOTTERY_TICKET_OBTAIN, "GloryReward");
    }
    for (MajorGloryRewardData& place : S().showRewardList) {
        if (place.day > level) break;
        if (place.gloryReward == glory && place.state == Waiting) place.state = Received;
    }
    RefreshRedPoint();
    MajorFestivalGloryModel::Event_ActivateMajorFestivalRewardReceive().Raise();
    return ShowObjectData::ConverFromCommonRewardData(rewards);
}

}  // namespace

void MajorFestivalGloryModel::LoadGameDataFromServer(uint32_t level, GameProto::Glory_medal_type gloryType,
                                                     const GameProto::Reward_get_record& record)
{
    State& s = S();
    InitializeTableData();
    s.gloryPlayer = gloryType == GameProto::NORMAL_GLORY_MEDAL;  // the player has bought either kind of the pass
    s.receiveFreeLevel = int32_t(record.normal_index());
    s.receiveGloryLevel = int32_t(record.glory_index());
    for (MajorGloryRewardData& place : s.showRewardList) {
        int32_t received = place.gloryReward ? s.receiveGloryLevel : s.receiveFreeLevel;
        bool isOpen = int32_t(level) >= place.day && (s.gloryPlayer || !place.gloryReward);
        place.state = !isOpen ? Locked : received >= place.day ? Received : Waiting;
    }
    RefreshRedPoint();
    Event_OnRewardStateChanged().Raise();
}

bool MajorFestivalGloryModel::GloryPlayer() { return S().gloryPlayer; }

void MajorFestivalGloryModel::RequestServer_ActivateMajorGlory(int32_t id)
{
    const PassportActivationData* pass = TableDataMgr::GetSinglePassportActivationData(id);
    if (GloryPlayer() || !pass) return;
    PurchaseMgr::StartPurchase(RechargeProto::RECHARGE_TYPE_FESTIVAL, id, pass->productId,
                               L10NMgr::GetText(id == Normal_Activate_ID ? Words::Glory : Words::GrandGlory));
}

static void RecordPassPurchase(int32_t id)
{
    const PassportActivationData* pass = TableDataMgr::GetSinglePassportActivationData(id);
    const ProductIdData* product = pass ? TableDataMgr::GetSingleProductIdData(pass->productId) : nullptr;
    if (!product) return;
    // Minors may spend only a limited amount each month.
    UserAccount().MothlyRecharge += int32_t(product->priceCN);
    AttributionModel::SendPurchase(AttributionEvent::PassOrPackagePurchased, product->priceCN);
    ZendraGameCallNative::EventPurchase(*product, "Festival", true);
}

void MajorFestivalGloryModel::DeliverPass(int32_t id, bool isLate)
{
    RecordPassPurchase(id);
    // When the festival of this pass is over, all rewards of the pass come by mail. If another one may have begun since
    // the payment, the server says whether the player has its pass.
    if (!MajorFestivalsModel::MayBeOn()) return;
    ActivateMajorGlorySucceed(id);
    if (isLate) MonthlyActivityModel::AgainRequestServerGameData();
}

void MajorFestivalGloryModel::ActivateMajorGlorySucceed(int32_t id)
{
    S().gloryPlayer = true;
    const PassportActivationData* pass = TableDataMgr::GetSinglePassportActivationData(id);
    bool isAdvanced = id == Advanced_Activate_ID && pass;
    AnalyticsModel::UserDefineEvent(isAdvanced ? SelfEvent::GENERAL_ACTIVITY_ADVANCED_GLORY_ACTIVATION_COUNT
                                               : SelfEvent::GENERAL_ACTIVITY_ORDINARY_GLORY_ACTIVATION_COUNT);
    int32_t level = MajorFestivalsModel::FestivalsLevel();
    if (isAdvanced) {
        MajorFestivalsModel::SetFestivalsLevel(level + pass->getLevel);
    } else {
        RefreshRewardState(level);
    }
    Event_ActivateMajorFestivalGlorySucceed().Raise(id);
}

const std::vector<MajorGloryRewardData>& MajorFestivalGloryModel::ShowRewardList() { return S().showRewardList; }

int32_t MajorFestivalGloryModel::GetCurrentRewardIndex()
{
    const auto& list = ShowRewardList();
    auto found = std::ranges::find(list, MajorFestivalsModel::FestivalsLevel(), &MajorGloryRewardData::day);
    return found == list.end() ? 0 : int32_t(found - list.begin());
}

void MajorFestivalGloryModel::RefreshRewardState(int32_t level)
{
    for (MajorGloryRewardData& place : S().showRewardList) {
        if (place.day > level) break;
        if (place.state == Locked && (GloryPlayer() || !place.gloryReward)) place.state = Waiting;
    }
    RefreshRedPoint();
    Event_OnRewardStateChanged().Raise();
}

int32_t MajorFestivalGloryModel::ReceiveFreeLevel() { return S().receiveFreeLevel; }
int32_t MajorFestivalGloryModel::ReceiveGloryLevel() { return S().receiveGloryLevel; }

void MajorFestivalGloryModel::RequestReward(bool glory,
                                            std::function<void(const std::vector<ShowObjectData>&)> received)
{
    int32_t before = ReceivedUpTo(glory), level = MajorFestivalsModel::FestivalsLevel();
    if (before >= level || (glory && !GloryPlayer())) return;
    GameProto::Event_get_reward_event event;
    GameProto::Event_get_reward_info& range = glory ? *event.mutable_glory_reward() : *event.mutable_normal_reward();
    range.set_begin_index(uint32_t(before + 1));
    range.set_end_index(uint32_t(level));
    auto answered = [=](const GameProto::Large_festival_event_common_response&, Outcome outcome) {
        if (outcome == Outcome::Yes) received(Receive(glory, level));
    };
    S().claims[glory].Send(&S(), NetAPIDef::eCTS_EVENT_GET_REWARD, &event, answered);
}

bool MajorFestivalGloryModel::HaveRewardToReceive()
{
    int32_t level = MajorFestivalsModel::FestivalsLevel();
    return S().receiveFreeLevel < level || (GloryPlayer() && S().receiveGloryLevel < level);
}

int32_t MajorFestivalGloryModel::GetNormalRedPoint()
{
    return int32_t(RewardsOf(false, S().receiveFreeLevel, MajorFestivalsModel::FestivalsLevel()).size());
}

int32_t MajorFestivalGloryModel::GetGloryRedPoint()
{
    if (!GloryPlayer()) return 0;
    return int32_t(RewardsOf(true, S().receiveGloryLevel, MajorFestivalsModel::FestivalsLevel()).size());
}

const PassportData* MajorFestivalGloryModel::GetCurrentSpecialReward(int32_t day)
{
    const auto& rows = S().currentMonthPassportDataList;
    if (rows.size() < 2) return nullptr;
    for (size_t i = std::min(size_t(day) + 1, rows.size() - 1); i < rows.size(); i++) {
        if (rows[i]->specialLevel) return rows[i];
    }
    return nullptr;
}
