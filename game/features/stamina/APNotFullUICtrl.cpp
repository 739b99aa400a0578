#include "game/features/stamina/APNotFullUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/stamina/StaminaPurchase.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(APNotFullUICtrl, APOfferUI, refreshTime, diamondText)

void APNotFullUICtrl::OnCreate()
{
    APOfferUI::OnCreate();
    titleText->SetText(L10NMgr::GetText(22400001));
    describeText->SetText(L10NMgr::GetText(22400002));
    tipText->SetText(Format("{0} {1}", ComUtil::Expression_Warning, L10NMgr::GetText(22400003)));
    diamondText->SetText(L10NMgr::GetText(22400005));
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
    int32_t left = TimerMgr::GetRemainTimeToInt(PlayerData::ApTimer());
    refreshTime->SetText(Format(L10NMgr::GetText(22400101), SharedTexts::GetMajorTimeStr(left)));
}

int32_t APNotFullUICtrl::WantedAP() const { return PlayerData::APCeiling(); }

void APNotFullUICtrl::Buy(int32_t points)
{
    StaminaPurchase::Buy(points, std::exchange(callback, nullptr));
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_BUY_COUNT);
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_BUY_POINT_COUNT);
}
