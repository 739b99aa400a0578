#include "game/features/chapters/ChapterBillingSelectRewardInterface.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterChest.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/chapters/ChapterRwardSelectItem.h"
#include "game/features/chapters/ChapterSelectRewardProbabilityDesInterface.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/LayerDef.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ChapterFreeBoxItem, Component, button, icon, nameText, diamondCountText, diamondIcon, purchasedBg)
FIELDS(ChapterBillingSelectRewardInterface, Component, background, desText2, rewardList, boxItem, collectBoxTrans,
       gemBar, continueButton, exitButton, chapterChest, rewardProbability)

namespace {

constexpr int32_t freeCardsLeftText = 21500014;

}  // namespace

// ---- the chest

void ChapterFreeBoxItem::InitRefresh(const TimedChestData& chest, bool isOwn)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(chest.outputIndex);
    icon->sprite = UISpriteAtlasMgr::LoadSprite(chest.outputIndex);
    nameText->SetText(row ? L10NMgr::GetText(row->name) : "");
    ChapterRwardSelectItem::ShowPrice(diamondCountText, chest.skipNeedDiamond);
    diamondIcon->SetActive(!isOwn);
    purchasedBg->SetActive(false);
    button->interactable = !isOwn;
}

void ChapterFreeBoxItem::ShowPurchased()
{
    button->interactable = false;
    diamondIcon->SetActive(false);
    Sequence stamp;
    stamp.Wait(0.5f)
        .Call(this,
              [this] {
                  purchasedBg->SetScale(3);
                  purchasedBg->SetActive(true);
              })
        .Append(Tweens::To(purchasedBg, Scale, 0.8f, 0.15f))
        .Append(Tweens::To(purchasedBg, Scale, 1, 0.1f));
}

// ---- the page

void ChapterBillingSelectRewardInterface::Created()
{
    for (ChapterRwardSelectItem* card : rewardList) {
        card->cardButton->click.Add(this, [this, card] { TurnCard(*card); });
        card->helpButton->click.Add(this, [this] { rewardProbability->InitData(ChapterModel::Chosen().boughtCards); });
    }
    boxItem->button->click.Add(this, &ChapterBillingSelectRewardInterface::BuyChest);
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) {
        if (offered) ChapterRwardSelectItem::ShowPrice(boxItem->diamondCountText, offered->skipNeedDiamond);
    });
    continueButton->click.Add(this, [this] { Run(RevealRemainingCards()); });
    // A second quick Escape, after the one that leaves the shop or the explanation, must not give up the other cards.
    auto rest = [this] { continueButton->Rest(); };
    rewardProbability->closeButton->click.Add(this, rest);
    UIMgr::Event_UIHide().Add(this, [rest](UIBase*) { rest(); });
    exitButton->click.Add(this, [this] { Event_SelectRewardContinueButtonClick.Raise(); });
    gemBar->Event_OnClick.Add(this, [] {
        Debug::Log("购买钻石按钮点击  呼出钻石购买商店");
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAPTER_RECHARGEBUTTON_CLICK);
        ShopWindow::Open(ShopTag::PaidGoodsShop);
    });
}

void ChapterBillingSelectRewardInterface::InitData()
{
    node->SetActive(true);
    continueButton->node->SetActive(true);
    continueButton->Rest(1);  // the player may still be tapping the last page's button, which was in the same place
    exitButton->node->SetActive(false);
    for (Node* hidden : {collectBoxTrans->node, rewardProbability->node}) hidden->SetActive(false);
    gemBar->RefreshValueWithoutAnimation();
    ActiveBars::Replace(gemBar);
    ShowFreeCardCount();
    for (ChapterRwardSelectItem* card : rewardList) card->InitData(ChapterModel::CardPrice());
    chapterChest->Refresh();
    OfferChest();
    PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false);
}

void ChapterBillingSelectRewardInterface::ShowFreeCardCount()
{
    desText2->SetText(freeCardsLeftText, ChapterModel::Chosen().freeCards, ChapterModel::FREE_CARDS);
}

// ---- the chest on the page

void ChapterBillingSelectRewardInterface::OfferChest()
{
    // Look for the slot first, because a drawn chest fills it at once.
    auto slot = std::ranges::find_if(chapterChest->slotImages, [](Image* chest) { return !chest->node->IsActive(); });
    offered = ChapterModel::DrawChest();
    boxItem->node->SetActive(offered);
    if (!offered) return;

    std::string kind = engine::ToText(offered->outputIndex);
    bool isOwn = ChapterModel::Chosen().chest;
    boxItem->InitRefresh(*offered, isOwn);
    AnalyticsModel::UserDefineEvent(SelfEvent::LEVEL_DROP_CHEST, kind);
    if (!isOwn) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::LEVEL_RECIEVE_CHEST, kind);
    boxItem->ShowPurchased();
    // A VIP level may open more slots than the page has pictures for.
    if (slot != chapterChest->slotImages.end()) Run(FlyChestToSlot((*slot)->node));
}

// The chest is in its slot already. This only shows it flying there.
Routine ChapterBillingSelectRewardInterface::FlyChestToSlot(Node* landed)
{
    Node* flying = collectBoxTrans->node;
    landed->SetActive(false);
    co_await Seconds(0.5);
    collectBoxTrans->sprite = boxItem->icon->sprite;
    collectBoxTrans->SetColor(Color::Hex(0xFFFFFF));
    flying->SetActive(true);
    flying->SetScale(1);
    flying->SetWorldPosition(boxItem->node->WorldPosition());
    Tweens::To(flying, Scale, 0.5f, 0.5f);
    Tweens::To(flying, engine::WorldPosition, landed->WorldPosition(), 0.5f);
    co_await Seconds(0.5);
    landed->SetActive(true);
    VFXMgr::PlayGetResourceVFX(flying->WorldPosition(), SortingLayerDef::UI_EFFECT);
    Tweens::To(collectBoxTrans, Alpha, 0, 0.5f);
    Sequence pulse;
    pulse.Append(Tweens::To(chapterChest->node, Scale, 1.2f, 0.2f));
    pulse.Append(Tweens::To(chapterChest->node, Scale, 1, 0.3f));
    co_await Seconds(0.5);
    flying->SetActive(false);
}

void ChapterBillingSelectRewardInterface::BuyChest()
{
    if (!ChapterModel::BuyChest(*offered)) return ShopWindow::Open(ShopTag::PaidGoodsShop);
    boxItem->ShowPurchased();
}

// ---- the cards

void ChapterBillingSelectRewardInterface::TurnCard(ChapterRwardSelectItem& card)
{
    const MapObjectData* content = ChapterModel::TurnCard(card.IsFree());
    if (!content) return ShopWindow::Open(ShopTag::PaidGoodsShop);
    card.Flip(*content, true);
    ShowFreeCardCount();
    const ChapterModel::Choice& chosen = ChapterModel::Chosen();
    for (ChapterRwardSelectItem* other : rewardList) {
        if (other->IsTurned()) continue;
        if (!other->IsFree()) other->SetPrice(ChapterModel::CardPrice());
        if (other->IsFree() && chosen.freeCards == 0) other->Close();
    }
    if (chosen.boughtCards == ChapterModel::PAID_CARDS && chosen.freeCards == 0) Run(RevealRemainingCards());
}

// Turns the free cards that are left for the player, and reveals the cards that he does not get. The page closes by
// itself afterwards.
Routine ChapterBillingSelectRewardInterface::RevealRemainingCards()
{
    continueButton->node->SetActive(false);
    exitButton->node->SetActive(true);
    for (ChapterRwardSelectItem* card : rewardList) {
        if (card->IsTurned()) continue;
        const bool isWon = card->IsFree() && ChapterModel::Chosen().freeCards > 0;
        const MapObjectData* content =
            isWon ? ChapterModel::TurnCard(true) : ChapterModel::GetLotteryData(card->IsFree(), false);
        if (content) card->Flip(*content, isWon);
    }
    ShowFreeCardCount();
    // The countdown starts again while the player is in the shop, perhaps to buy gems for the chest.
    for (float seen = 0; seen < 3.5f; seen = UIMgr::IsOpen(UIDef::ShopUI) ? 0 : seen + Time::Delta()) {
        co_await NextFrame();
    }
    Event_SelectRewardContinueButtonClick.Raise();
}
