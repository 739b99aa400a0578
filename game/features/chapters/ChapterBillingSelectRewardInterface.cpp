#include "game/features/chapters/ChapterBillingSelectRewardInterface.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterChest.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/LayerDef.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

enum class ChapterRewardSelectItemType { Free, DiamondBuy };

// A card on the reward page. It lies face down until it is turned. Cards that cost gems show their price.
class ChapterRwardSelectItem : public Component {
public:
    void Created() override;

    void InitData(int32_t price);
    void SetPrice(int32_t price);
    static void ShowPrice(Label* label, int32_t price);  // red when the player has fewer gems
    void Close();                                        // the card can no longer be turned
    // `picked`: the player has chosen the card. Otherwise its content is only revealed, in grey.
    void Flip(const MapObjectData& content, bool picked);
    bool IsTurned() const { return isTurned; }
    bool IsFree() const { return type == ChapterRewardSelectItemType::Free; }

    ChapterRewardSelectItemType FIELD(type) = ChapterRewardSelectItemType::Free;
    Image *FIELD(background), *FIELD(icon), *FIELD(qualityImage);
    Label *FIELD(nameText), *FIELD(levelText), *FIELD(rarityText), *FIELD(priceText);
    Node* FIELD(diamondPrice);
    Button *FIELD(cardButton), *FIELD(helpButton);

private:
    Routine Turn(const MapObjectData* content, bool picked);

    int32_t price = 0;
    bool isTurned = false;
};
COMPONENT(ChapterRwardSelectItem)

constexpr int32_t turnMeText = 21500006;
constexpr int32_t allDoneText = 21500009;

constexpr const char *CARD_FRONT_BG = "chapter_pass_itme_bg_front",
                     *CARD_FRONT_BG_GREY = "chapter_pass_itme_bg_front_grey",
                     *CARD_BACK_BG = "chapter_pass_itme_bg_back", *CARD_BACK_BG_GREY = "chapter_pass_itme_bg_back_grey",
                     *FREE_LOG_NAME = "chapter_pass_item_free_logo", *EGG_LOG_NAME = "chapter_pass_item_egg_logo";

void ChapterRwardSelectItem::Created()
{
    node->GetOrAdd<Group>();
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { ShowPrice(priceText, price); });
}

void ChapterRwardSelectItem::InitData(int32_t price)
{
    isTurned = false;
    node->SetScale(1);
    node->Get<Group>()->alpha = 1;
    cardButton->interactable = true;
    background->sprite = UISpriteAtlasMgr::LoadSprite(CARD_BACK_BG);
    icon->sprite = UISpriteAtlasMgr::LoadSprite(IsFree() ? FREE_LOG_NAME : EGG_LOG_NAME);
    icon->look = nullptr;
    nameText->SetText(turnMeText);
    icon->node->SetActive(true);
    for (Node* hidden : {levelText->node, qualityImage->node}) hidden->SetActive(false);
    rarityText->node->SetActive(IsFree());
    diamondPrice->SetActive(!IsFree());
    SetPrice(price);
}

void ChapterRwardSelectItem::SetPrice(int32_t price)
{
    this->price = price;
    ShowPrice(priceText, price);
}

void ChapterRwardSelectItem::ShowPrice(Label* label, int32_t price)
{
    label->SetText(engine::ToText(price));
    label->SetColor(PriceLook::Market.ColorFor(PlayerData::CurrentGem() >= price));
}

void ChapterRwardSelectItem::Close()
{
    cardButton->interactable = false;
    background->sprite = UISpriteAtlasMgr::LoadSprite(CARD_BACK_BG_GREY);
    nameText->SetText(allDoneText);
    for (Node* hidden : {icon->node, rarityText->node}) hidden->SetActive(false);
}

void ChapterRwardSelectItem::Flip(const MapObjectData& content, bool picked)
{
    isTurned = true;
    cardButton->interactable = false;
    Run(Turn(&content, picked));
}

Routine ChapterRwardSelectItem::Turn(const MapObjectData* content, bool picked)
{
    auto* group = node->Get<Group>();
    Sequence away;
    away.Append(Tweens::To(node, Scale.x, 1.2f, 0.1f)).Append(Tweens::To(node, Scale.x, 0.8f, 0.02f));
    away.Append(Tweens::To(node, Scale.x, 0, 0.03f));
    co_await Seconds(0.15);

    background->sprite = UISpriteAtlasMgr::LoadSprite(picked ? CARD_FRONT_BG : CARD_FRONT_BG_GREY);
    icon->sprite = UISpriteAtlasMgr::LoadSprite(content->id);
    icon->look = picked ? nullptr : SharedLooks::GetGreyMaterial();
    qualityImage->sprite = SharedLooks::GetMapobjectQualityIcon(content->rarity);
    nameText->SetText(content->name);
    levelText->SetText(L10NMgr::Level(content->level));
    for (Node* shown : {icon->node, levelText->node, qualityImage->node}) shown->SetActive(true);
    for (Node* hidden : {rarityText->node, diamondPrice}) hidden->SetActive(false);
    group->alpha = 0;
    co_await Seconds(0.05);

    Sequence back;
    back.Append(Tweens::To(node, Scale.x, 1.2f, 0.08f)).Join(Tweens::To(group, Alpha, 1, 0.08f));
    back.Append(Tweens::To(node, Scale.x, 1, 0.03f));
}

// The chest on the reward page. It is free when the player has an empty slot for it; otherwise it is sold for gems.
class ChapterFreeBoxItem : public Component {
public:
    void InitRefresh(const TimedChestData& chest, bool isOwn);
    void ShowPurchased();

    Button* FIELD(button);
    Image* FIELD(icon);
    Label *FIELD(nameText), *FIELD(diamondCountText);
    Node *FIELD(diamondIcon), *FIELD(purchasedBg);
};
COMPONENT(ChapterFreeBoxItem)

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

// How likely each rarity is on the card that can be bought now, and on the next one.
class ChapterSelectRewardProbabilityDesInterface : public Component {
public:
    void Created() override;
    void InitData(int32_t bought);

    Node* FIELD(backGround);
    Button* FIELD(closeButton);
    std::vector<Label*> FIELD(gradeTexts), FIELD(thisCardTexts), FIELD(nextCardTexts);  // by rarity, from 1
};
COMPONENT(ChapterSelectRewardProbabilityDesInterface)

constexpr size_t cards = 4;
constexpr const char* chances[][cards] = {
    {"60%", "10%", "0%", "0%"},    // rarity 1
    {"25%", "60%", "20%", "0%"},   // 2
    {"10%", "20%", "60%", "50%"},  // 3
    {"5%", "10%", "20%", "50%"},   // 4
    {"0%", "0%", "0%", "0%"},      // 5
};

void ChapterSelectRewardProbabilityDesInterface::Created()
{
    closeButton->click.Add(this, [this] { node->SetActive(false); });
}

void ChapterSelectRewardProbabilityDesInterface::InitData(int32_t bought)
{
    size_t card = std::min(size_t(bought), cards - 1);
    for (size_t i = 0; i < gradeTexts.size(); i++) {
        auto rarity = int32_t(i) + 1;
        gradeTexts[i]->SetText(SharedLooks::RarityToString(rarity));
        gradeTexts[i]->SetColor(SharedLooks::RarityToColor(rarity));
        thisCardTexts[i]->SetText(chances[i][card]);
        nextCardTexts[i]->SetText(card + 1 < cards ? chances[i][card + 1] : "--");
    }
    node->SetActive(true);
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}

COMPONENT(ChapterBillingSelectRewardInterface)

constexpr int32_t freeCardsLeftText = 21500014;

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
