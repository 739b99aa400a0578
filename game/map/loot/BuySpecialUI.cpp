#include "game/map/loot/BuySpecialUI.h"

#include "game/core/TimeUtil.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(BuySpecialUI)

void BuySpecialUI::OnCreate()
{
    buyBtn->click.Add(this, &BuySpecialUI::Buy);
    AnimMgr::PlayRayRotationAnimation(
        {.light1 = bgLight1, .light2 = bgLight2, .light3 = bgLight3, .item = itemImage->node});
}

void BuySpecialUI::OnShow()
{
    UIBase::OnShow();
    buy = nullptr;
    remainTime = 0;
}

void BuySpecialUI::RefreshUI(int32_t diamondCount, float seconds, int32_t mapObjectID)
{
    UIUtil::SetSpritePreserveAspectAndSize(itemImage, ComUtil::GetSprite(mapObjectID), {100, 100});
    diamondCountText->SetText(Format("{0} {1}", ComUtil::Expression_Gem, diamondCount));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, diamondCount, diamondCountText);
    remainTime = seconds;
    Update();
}

void BuySpecialUI::SetDetail(std::function<void()> purchaseCallback) { buy = std::move(purchaseCallback); }

void BuySpecialUI::Update()
{
    const bool isFilled = buy || remainTime > 0;
    if (!isFilled) return;
    remainTime -= Time::Delta();
    std::string left = TimeUtil::ConvertSecondsToDateTimeString(int32_t(remainTime));
    describe->SetText(Format("{0} {1}", ComUtil::Expression_Warning, L10NMgr::GetText(Words::TimeLeft, left)));
    if (remainTime <= 0) Hide();
}

void BuySpecialUI::Buy()
{
    Hide();
    if (auto purchase = std::exchange(buy, nullptr)) purchase();
}
