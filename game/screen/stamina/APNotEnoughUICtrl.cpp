#include "game/screen/stamina/APNotEnoughUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/ComUtil.h"
#include "game/screen/stamina/StaminaPurchase.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(APNotEnoughUICtrl, APOfferUI)

namespace {

struct State {
    Event<> buyAPSucceed;
};
PerGame<State> S;

}  // namespace

Event<>& APNotEnoughUICtrl::Event_BuyAPSucceed() { return S().buyAPSucceed; }

void APNotEnoughUICtrl::OnCreate()
{
    APOfferUI::OnCreate();
    titleText->SetText(L10NMgr::GetText(22100001));
    describeText->SetText(L10NMgr::GetText(22100002));
    tipText->SetText(Format("{0} {1}", ComUtil::Expression_Warning, L10NMgr::GetText(22100003)));
}

void APNotEnoughUICtrl::OnShow(std::any needed)
{
    needAP = std::any_cast<int32_t>(needed);
    RefreshShow();
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}

void APNotEnoughUICtrl::Buy(int32_t points)
{
    StaminaPurchase::Buy(points, [] { Event_BuyAPSucceed().Raise(); });
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_BUY_COUNT);
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_BUY_POINT_COUNT, engine::ToText(points));
    AnalyticsModel::UserDefineEvent(SelfEvent::AP_USE_POINT_COUNT, engine::ToText(needAP));
}
