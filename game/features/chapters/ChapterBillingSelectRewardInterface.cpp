#include "game/features/chapters/ChapterBillingSelectRewardInterface.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterChest.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/chapters/ChapterRwardSelectItem.h"
#include "game/features/chapters/ChapterSelectRewardProbabilityDesInterface.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/GemBar.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/ConstValueMgr.h"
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
       gemBar, continueButton, exitButton, exitText, chapterChest, rewardProbability)

namespace {

constexpr int32_t freeCardsLeftText = 21500014;
constexpr int32_t leaveNowText = 21500015;
// ConstValue id for the price of the first card; the next three prices follow it.
constexpr int32_t CONST_VALUE_INDEX = 1006;
constexpr int32_t boughtCards = 4;
// So many first cards that are bought on a device are better than usual.
constexpr int32_t HIGH_PROBABILITY = 10;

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
        card->helpButton->click.Add(this, [this] { rewardProbability->InitData(diamondBuyCount); });
    }
    boxItem->button->click.Add(this, &ChapterBillingSelectRewardInterface::BuyChest);
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) {
        if (offered) ChapterRwardSelectItem::ShowPrice(boxItem->diamondCountText, offered->skipNeedDiamond);
    });
    continueButton->click.Add(this, &ChapterBillingSelectRewardInterface::Continue);
    exitButton->click.Add(this, [this] { Event_SelectRewardContinueButtonClick.Raise(); });
    gemBar->Event_OnClick.Add(this, [] {
        Debug::Log("购买钻石按钮点击  呼出钻石购买商店");
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAPTER_RECHARGEBUTTON_CLICK);
        ShopUICtrl::Open(ShopTag::PaidGoodsShop);
    });
}

void ChapterBillingSelectRewardInterface::InitData()
{
    node->SetActive(true);
    diamondBuyCount = 0;
    continueButton->node->SetActive(true);
    exitButton->node->SetActive(false);
    for (Node* hidden : {collectBoxTrans->node, rewardProbability->node}) hidden->SetActive(false);
    gemBar->RefreshValueWithoutAnimation();
    ShowFreeCards();
    for (ChapterRwardSelectItem* card : rewardList) card->InitData(NextPrice());
    chapterChest->Refresh();
    DrawChest();
    PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false);
}

void ChapterBillingSelectRewardInterface::ShowFreeCards()
{
    desText2->SetText(
        Format(L10NMgr::GetText(freeCardsLeftText), ChapterModel::Chosen().freeCards, ChapterModel::FREE_CARDS));
}

int32_t ChapterBillingSelectRewardInterface::NextPrice() const
{
    return ConstValueMgr::Constant(CONST_VALUE_INDEX + std::min(diamondBuyCount, boughtCards - 1));
}

// ---- the chest on the page

void ChapterBillingSelectRewardInterface::DrawChest()
{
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
    Run(CollectChest((*slot)->node));
}

// The chest is in its slot already. This only shows it flying there.
Routine ChapterBillingSelectRewardInterface::CollectChest(Node* landed)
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
    int32_t price = offered->skipNeedDiamond;
    if (PlayerData::CurrentGem() < price) return ShopUICtrl::Open(ShopTag::PaidGoodsShop);
    ChapterModel::Choose(offered->outputIndex, price);
    boxItem->ShowPurchased();
}

// ---- the cards

// Draws the content of a card. `picked` is false for cards that are only revealed at the end. Each card that the player
// buys is better than the one before, but a player gets only a few of the rarest objects a day.
const MapObjectData* ChapterBillingSelectRewardInterface::GetLotteryData(const ChapterRwardSelectItem& card,
                                                                         bool picked) const
{
    const LevelData& chapter = *ChapterModel::CurrentLevelData();
    if (card.IsFree()) return (picked ? chapter.freeReward1 : chapter.freeReward2).GetOutputResult();
    if (!picked) return chapter.payReward5.GetOutputResult();
    const OutputData* const rewards[] = {&chapter.payReward1, &chapter.payReward2, &chapter.payReward3,
                                         &chapter.payReward4};
    const OutputData* from = rewards[std::min(diamondBuyCount, boughtCards - 1)];
    int32_t firstCards = PlayerProfile::LoadChapterGetDiamondBuyRewaredCount();
    if (diamondBuyCount == 0 && firstCards < HIGH_PROBABILITY) {
        PlayerProfile::SaveChapterGetDiamondBuyRewaredCount(firstCards + 1);
        from = &chapter.payReward3;
    }
    constexpr int32_t rarest = 4, patience = 100;
    const MapObjectData* drawn = from->GetOutputResult();
    for (int32_t i = 0; i < patience && drawn && drawn->rarity == rarest && !PlayerProfile::CanGetEicpRewards(); i++) {
        drawn = from->GetOutputResult();
    }
    if (drawn && drawn->rarity == rarest) PlayerProfile::AddChapterGetDiamondBuyRawaredCount();
    return drawn;
}

void ChapterBillingSelectRewardInterface::TurnCard(ChapterRwardSelectItem& card)
{
    int32_t price = card.IsFree() ? 0 : NextPrice();
    if (PlayerData::CurrentGem() < price) return ShopUICtrl::Open(ShopTag::PaidGoodsShop);
    const MapObjectData* content = GetLotteryData(card, true);
    if (!content) return;
    card.Flip(*content, true);
    ChapterModel::Choose(content->id, price);
    card.IsFree() ? ShowFreeCards() : void(diamondBuyCount++);
    for (ChapterRwardSelectItem* other : rewardList) {
        if (other->IsTurned()) continue;
        if (!other->IsFree()) other->SetPrice(NextPrice());
        if (other->IsFree() && ChapterModel::Chosen().freeCards == 0) other->Close();
    }
    if (diamondBuyCount == boughtCards && ChapterModel::Chosen().freeCards == 0) Run(ShowTheRest());
}

// Free cards that are left are turned now, so that the player loses none.
void ChapterBillingSelectRewardInterface::Continue()
{
    for (ChapterRwardSelectItem* card : rewardList) {
        if (card->IsFree() && !card->IsTurned() && ChapterModel::Chosen().freeCards > 0) TurnCard(*card);
    }
    if (continueButton->node->IsActive()) Run(ShowTheRest());
}

// Reveals the cards that the player has not turned. The page closes by itself afterwards.
Routine ChapterBillingSelectRewardInterface::ShowTheRest()
{
    continueButton->node->SetActive(false);
    exitButton->node->SetActive(true);
    for (ChapterRwardSelectItem* card : rewardList) {
        const MapObjectData* content = card->IsTurned() ? nullptr : GetLotteryData(*card, false);
        if (content) card->Flip(*content, false);
    }
    // The countdown starts again while the player is in the shop, perhaps to buy gems for the chest.
    constexpr int32_t secondsToLook = 3;
    for (int32_t left = secondsToLook; left > 0; left = UIMgr::IsOpen(UIDef::ShopUI) ? secondsToLook : left - 1) {
        exitText->SetText(Format("{0} ({1})", L10NMgr::GetText(leaveNowText), left));
        co_await Seconds(left == secondsToLook ? 1.5f : 1);
    }
    Event_SelectRewardContinueButtonClick.Raise();
}
