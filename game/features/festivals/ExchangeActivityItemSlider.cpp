#include "game/features/festivals/ExchangeActivityItemSlider.h"

#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/festivals/ExchangeActivityModel.h"

FIELDS(ExchangeActivityItemSlider, Component, progress, remainTime, progressText)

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
