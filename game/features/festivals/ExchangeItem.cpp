#include "game/features/festivals/ExchangeItem.h"

#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/features/festivals/ExchangeActivityItemSlider.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/ui/UIUtil.h"

FIELDS(ExchangeItem, Speciality, interactingIcon, exchangeActivityItemIcon, completedIcon, exchangeActivityItemSlider)

void ExchangeItem::OnTake()
{
    deleteTimer = 0;
    interactingIcon->SetActive(true);
    exchangeActivityItemIcon->node->SetActive(false);
    completedIcon->SetActive(false);
}

void ExchangeItem::Tapped() { ExchangeActivityModel::OnExchangeActivityItemClick(*node->Get<MapObject>()); }

void ExchangeItem::InitializeExchangeActivityItem()
{
    RemoveIn(node->Get<MapObject>()->deleteTimeStamp - TimerMgr::GetSeconds());
    RefreshExchangeActivityItem();
}

// Removes the stall after some seconds. With 0 it is removed a moment later, not inside this call: before that, the
// island has to be complete and the server has to know where the stall stands.
void ExchangeItem::RemoveIn(int64_t seconds)
{
    if (TimerMgr::IsTimerOpen(deleteTimer)) TimerMgr::CloseOneTimer(deleteTimer);
    auto remove = [this] { ExchangeActivityModel::RequestServer_RemoveExchangeActivityItem(*node->Get<MapObject>()); };
    deleteTimer = TimerMgr::OpenOneTimerWithSecond(seconds > 0 ? float(seconds) : 0.01f, Alive(this, remove));
}

void ExchangeItem::RefreshAllActivityItem()
{
    for (MapObject* stall : MapMgr::ObjectList(MapMgr::ExchangeActivityItemList())) {
        if (auto* item = stall->node->Get<ExchangeItem>()) item->RefreshExchangeActivityItem();
    }
}

void ExchangeItem::RefreshExchangeActivityItem()
{
    using enum InteractingStatus;
    const auto& stall = *node->Get<MapObject>();
    const ExchangeActivityGameData* task = ExchangeActivityModel::GetExchangeActivityData(stall.exchangeActivityItemID);
    InteractingStatus status = MonthlyActivityModel::CurrentStatus();
    // If a festival were open to the player, the request for its base data would have changed the status.
    const bool isOver = status == RequestOpenDataSuccess;
    const bool isOfEarlierMarket = status == RequestBaseDataSuccess && !task;
    if (isOver || isOfEarlierMarket) {
        Debug::LogError(isOver ? "异常情况:活动异常关闭，删除兑换活动物品"
                               : "异常情况:强行关闭兑换活动并开启了另一个活动");
        return RemoveIn(0);
    }
    if (task) {
        bool isComplete = task->CurrentCount() >= task->needItem.rewardCount;
        interactingIcon->SetActive(false);
        exchangeActivityItemIcon->SetSprite(ComUtil::GetSprite(task->needItem.rewardID));
        UIUtil::FitIntoSquare(*exchangeActivityItemIcon, 75);
        exchangeActivityItemIcon->node->SetActive(!isComplete);
        completedIcon->SetActive(isComplete);
        isComplete ? VFXMgr::PlayWeeklyCard2(stall) : VFXMgr::RemoveWeeklyCard2(stall);
    }
    exchangeActivityItemSlider->Refresh(stall.exchangeActivityItemID, deleteTimer);
}
