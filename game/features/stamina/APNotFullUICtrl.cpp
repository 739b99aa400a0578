#include "game/features/stamina/APNotFullUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/stamina/StaminaPurchase.h"

COMPONENT(APNotFullUICtrl)

void APNotFullUICtrl::OnShow()
{
    UIBase::OnShow();
    RefreshShow();
}

void APNotFullUICtrl::Update()
{
    bool recovers = TimerMgr::IsTimerOpen(PlayerData::ApTimer());
    refreshTime->node->SetActive(recovers);
    if (!recovers) return;
    refreshTime->SetText(TimeUtil::ConvertSecondsToCountDown(TimerMgr::GetRemainTimeToInt(PlayerData::ApTimer())));
}

int32_t APNotFullUICtrl::WantedAP() const { return PlayerData::APCeiling(); }

void APNotFullUICtrl::Buy(int32_t points)
{
    StaminaPurchase::Buy(points, "体力补充满", std::exchange(callback, nullptr));
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_BUY_COUNT);
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_BUY_POINT_COUNT);
}
