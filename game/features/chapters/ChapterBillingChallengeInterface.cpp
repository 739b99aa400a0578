#include "game/features/chapters/ChapterBillingChallengeInterface.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterAnalytics.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/presentation/AnimSteps.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(ChapterBillingChallengeInterface, Component, uiCanvas, rewardObjectImages, rewardObjectNameText, priceText,
       gemBar, continueButton, doubleRewaredButton)

constexpr float RewardObject2_Init_X = 100;

void ChapterBillingChallengeInterface::Created()
{
    doubleRewaredButton->click.Add(this, &ChapterBillingChallengeInterface::Double);
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { ShowPriceColor(); });
    gemBar->Event_OnClick.Add(this, [] {
        Debug::Log("Chapter Model  打开购买钻石页面");
        ShopWindow::Open(ShopTag::PaidGoodsShop);
    });
    continueButton->click.Add(this, [this] {
        ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Chapter_{0}_Billing_Click_Continue_Button");
        Debug::Log("继续进行下一步结束关卡");
        Event_ChallengeContinueButtonClick.Raise();
    });
}

void ChapterBillingChallengeInterface::OpenInterface()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::LEVEL_SHOW_BUY_DOUBLE_REWARD);
    node->SetActive(true);
    price = ChapterModel::DoublePrice();
    priceText->SetText(engine::ToText(price));
    SetDoubleButtonGrey(false);
    continueButton->interactable = true;
    for (Tween& pulse : pulses) pulse.Kill();
    pulses.clear();
    const int32_t prize = ChapterModel::StagePrize();
    for (size_t i = 0; i < rewardObjectImages.size(); i++) {
        Node* picture = rewardObjectImages[i]->node;
        Tweens::Kill(picture);
        picture->SetScale(1);
        Anchored.set(*picture, {0, Anchored.get(*picture).y});
        picture->SetActive(i == 0);
        rewardObjectImages[i]->sprite = UISpriteAtlasMgr::LoadSprite(prize);
    }
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(prize);
    rewardObjectNameText->SetText(row ? L10NMgr::GetText(row->name) : "");
    gemBar->RefreshValueWithoutAnimation();
    ActiveBars::Replace(gemBar);
}

void ChapterBillingChallengeInterface::SetDoubleButtonGrey(bool isGrey)
{
    doubleRewaredButton->interactable = !isGrey;
    SharedLooks::ChangeALLTextMaterial(doubleRewaredButton->node, isGrey);
    if (!isGrey) UIUtil::Tint(doubleRewaredButton->node->GetWithin<Image>(), Color::Hex(0x88A158));
    ShowPriceColor();
}

void ChapterBillingChallengeInterface::ShowPriceColor()
{
    bool isPaid = !doubleRewaredButton->interactable;
    PriceLook::TintedButton.Show(*priceText, isPaid || PlayerData::CurrentGem() >= price);
}

void ChapterBillingChallengeInterface::Double()
{
    if (!ChapterModel::DoubleStagePrize()) return ShopWindow::Open(ShopTag::PaidGoodsShop);
    if (ChapterModel::CurrentChapterInfo()->pass_count == 1) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_BUY_CHAPTER_5_DOUBLE_REWARED);
    }
    AnalyticsModel::UserDefineEvent(SelfEvent::LEVEL_BUY_DOUBLE_REWARD);
    SetDoubleButtonGrey(true);
    Run(ShowSecondPrize());
}

// The second prize slides out from behind the first.
Routine ChapterBillingChallengeInterface::ShowSecondPrize()
{
    continueButton->interactable = false;
    float side = -RewardObject2_Init_X;
    for (Image* picture : rewardObjectImages) {
        picture->node->SetActive(true);
        Tweens::To(picture->node, Anchored.x, side, 0.3f);
        side = -side;
    }
    co_await Seconds(0.3);
    for (Image* picture : rewardObjectImages) {
        Sequence pulse;
        pulse.Wait(0.3f);
        AppendSteps(pulse, picture->node, Scale, {{1.3f, 0.75f}, {1, 0.75f}});
        pulses.push_back(pulse.Loops(-1));
        VFXMgr::PlayGetObject(picture->node->WorldPosition());
        VFXMgr::PlayShowObject(picture->node->WorldPosition(), uiCanvas->Order() + 1);
    }
    continueButton->interactable = true;
}
