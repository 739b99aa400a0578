#include "game/features/festivals/ExchangeItem.h"

#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/ui/UIUtil.h"

// The plaque over a stall of the Market of Wishes: how many of the wished things the player has, and the time left.
class ExchangeActivityItemSlider : public Component {
public:
    void Refresh(int32_t onlyID, int32_t timer);
    void Update() override;

    VeliskSlider* FIELD(progress);
    Label *FIELD(remainTime), *FIELD(progressText);

private:
    int32_t SecondsLeft() const;

    int32_t timerID = 0;
};
COMPONENT(ExchangeActivityItemSlider)

void ExchangeActivityItemSlider::Refresh(int32_t onlyID, int32_t timer)
{
    constexpr int32_t allThere = 31700014, countOfNeeded = 31700013;
    timerID = timer;
    const ExchangeActivityGameData* task = ExchangeActivityModel::GetExchangeActivityData(onlyID);
    int32_t count = task ? task->CurrentCount() : 0, needed = task ? task->needItem.rewardCount : 0;
    bool isReady = task && count >= needed;
    progressText->SetText(isReady ? allThere : countOfNeeded, count, needed);
    // Before the festival's data has arrived, the bar fills during the time that is left to the stall.
    int64_t start = task ? ExchangeActivityModel::StartTimestamp() : TimerMgr::GetSeconds();
    int64_t length = task ? ExchangeActivityModel::EndTimestamp() - start : SecondsLeft();
    if (length < 1) return;
    progress->totalTime = float(length);
    progress->SetValueWithOutAnimation(float(TimerMgr::GetSeconds() - start) / float(length));
    progress->SetValue(1);
}

int32_t ExchangeActivityItemSlider::SecondsLeft() const
{
    return TimerMgr::IsTimerOpen(timerID) ? TimerMgr::GetRemainTimeToInt(timerID) : 0;
}

void ExchangeActivityItemSlider::Update()
{
    bool isOn = TimerMgr::IsTimerOpen(timerID);
    remainTime->SetText(isOn ? TimeUtil::ConvertSecondsToDateTimeString(SecondsLeft()) : "");
}

COMPONENT(ExchangeItem)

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
