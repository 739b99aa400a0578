#include "game/features/stamina/APNotFullUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/stamina/StaminaPurchase.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(APNotFullUICtrl, APOfferUI, refreshTime, diamondText)

constexpr int32_t morePointsText = 22400001;
constexpr int32_t fillUpForGemsText = 22400002;
constexpr int32_t pointsComeBackText = 22400003;
constexpr int32_t fillUpText = 22400005;

void APNotFullUICtrl::OnCreate()
{
    APOfferUI::OnCreate();
    titleText->SetText(L10NMgr::GetText(morePointsText));
    describeText->SetText(L10NMgr::GetText(fillUpForGemsText));
    tipText->SetText(Format("{0}{1}", ComUtil::Expression_Warning, L10NMgr::GetText(pointsComeBackText)));
    diamondText->SetText(L10NMgr::GetText(fillUpText));
}

void APNotFullUICtrl::OnShow()
{
    RefreshShow();
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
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
