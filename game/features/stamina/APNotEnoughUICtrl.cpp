#include "game/features/stamina/APNotEnoughUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/features/stamina/StaminaPurchase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(APNotEnoughUICtrl)

void APNotEnoughUICtrl::Open(int32_t needed)
{
    auto* panel = UIMgr::ShowUI<APNotEnoughUICtrl>(UIDef::APNotEnoughUI);
    if (!panel) return;
    panel->needAP = needed;
    panel->RefreshShow();
}

void APNotEnoughUICtrl::Buy(int32_t points)
{
    StaminaPurchase::Buy(points, "体力补充足够", [] { Event_BuyAPSucceed().Raise(); });
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_BUY_COUNT);
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_BUY_POINT_COUNT, points);
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_USE_POINT_COUNT, needAP);
}
