#include "game/features/handbook/HandBookRewardData.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using Status = HandBookRewardItemStatus;

constexpr int32_t reachScoreText = 10200010;
constexpr int32_t openCardText = 10200009;

static bool IsForScore(const ChainRewardData& row) { return row.type == 1; }

const ChainRewardData& HandBookRewardData::Data() const
{
    return unRecievedList.empty() ? *recievedList.back() : *unRecievedList.front();
}

HandBookRewardItemStatus HandBookRewardData::Status() const
{
    if (CheckAllRecieve()) return Status::AllReceived;
    const ChainRewardData& row = Data();
    bool isEarned = IsForScore(row) ? HandbookModel::GetChainScoreValue() >= row.needScore
                                    : HandbookModel::GetHandbookStatus(row.condition) == HandbookStatus::Unlocked;
    // A dragon's reward stays in unRecievedList until the player has closed the panel that shows it. It must not be
    // received twice.
    return isEarned && !HandBookRewardModel::IsRecieved(row.id) ? Status::Available : Status::NoAvailable;
}

HandBookRewardData::Progress HandBookRewardData::GetProgress() const
{
    const ChainRewardData& row = Data();
    if (IsForScore(row)) return {HandbookModel::GetChainScoreValue(), row.needScore};
    // Each kind of dragon has two rewards: one for level 5, and the last for level 10.
    int32_t stage = row.nextId >= 1 ? STAGE_1_MAX_LEVEL : STAGE_2_MAX_LEVEL;
    return {CurrentLevel(stage), stage};
}

float HandBookRewardData::FillAmount() const
{
    Progress progress = GetProgress();
    return progress.needed > 0 ? float(progress.reached) / float(progress.needed) : 1;
}

std::string HandBookRewardData::Text() const
{
    Progress progress = GetProgress();
    return engine::Format("{0}/{1}", progress.reached, progress.needed);
}

std::string HandBookRewardData::Des() const
{
    const ChainRewardData& row = Data();
    if (IsForScore(row)) return L10NMgr::GetText(reachScoreText, row.needScore);
    const MapObjectData* dragon = TableDataMgr::GetSingleMapObjectData(row.condition);
    if (!dragon) return "";
    return L10NMgr::GetText(openCardText, dragon->level, L10NMgr::GetText(dragon->name));
}

std::vector<Item> HandBookRewardData::RewardList() const { return ItemsOf(Data().reward); }

int32_t HandBookRewardData::CurrentLevel(int32_t stage) const
{
    const MapObjectData* dragon = TableDataMgr::GetSingleMapObjectData(Data().condition);
    HandbookModel::ObjectType type = dragon ? HandbookModel::TypeOf(*dragon) : nullptr;
    int32_t level = 0;
    if (!type) return level;
    for (const HandbookModel::Entry& entry : type->GoodsDataList()) {
        bool counts = entry->Status() == HandbookStatus::Unlocked && entry->TableData().level <= stage;
        if (counts) level = entry->TableData().level;
    }
    return level;
}

void HandBookRewardData::RecieveReward()
{
    if (!CanRecieve()) return;
    const ChainRewardData& row = Data();
    std::vector<ShowObjectData> shown;
    for (const Item& item : RewardList()) shown.push_back({.id = item.id, .count = item.count});

    HandBookRewardModel::RecieveRewardSendServer(row);
    AnalyticsModel::UserDefineEvent(SelfEvent::Handbook_Reward_Reviceve_Succeed, row.id);
    if (IsForScore(row)) {
        recievedList.push_back(&row);
        unRecievedList.erase(unRecievedList.begin());
    }
    CommonObjectMgr::GetObjectCtrl()->ShowUI(shown, [told = Event_RewardRecieve] {
        if (told) told();
    });
}
