#include "game/features/activities/ConsumptionActivityUI.h"

#include <game_data.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityKind.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/ExchangeActivityUIModel.h"
#include "game/features/activities/LotteryActivityPanel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/Words.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// Where a card lies on the page. When it widens, it grows towards the other side.
enum class ConsumptionAStartDer { Left, Mid, Right };

// The card of a market or a wheel. When the player opens it, it becomes as wide as the page, pushes the other cards
// aside and shows the market or wheel.
class ConsumptionActivityItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Update() override;

    void Show(ActivityTaskUIModel::Activity activity);
    const ActivityTaskUIModel::Activity& Data() const { return data; }

    bool IsExpand() const { return isExpand; }
    void PlayImageAnimationEnter(ConsumptionAStartDer der, float offset);  // offset: how far the list was scrolled
    void PlayImageAnimationOut(std::function<void()> animationOver);
    void InitUIAnimation();  // makes the card narrow at once, without an animation

    Event<ConsumptionActivityItem&> Event_ActivityConsumptionButtonClick;

    // Hold the cards to the left and right while this one is wide. They move with its edges and fade out.
    Node *FIELD(leftTransform), *FIELD(rightTransform);
    Node* FIELD(activityPanel);  // holds the market or wheel of the wide card

private:
    Button *FIELD(choiceButton), *FIELD(enterButton);
    Image* FIELD(choiceButtonImage);
    Node *FIELD(lightImage), *FIELD(timeBGImage), *FIELD(enterRedDot), *FIELD(animationTransform);
    Node* FIELD(enterButtonArrowImage);
    Label *FIELD(activityNameText), *FIELD(timeText);
    Group *FIELD(canvasGroup1), *FIELD(canvasGroup2);  // what the narrow and the wide card show

    ActivityTaskUIModel::Activity data;
    bool isExpand = false;
    float originalPostion = 0;  // of the card in the list, before it became wide
};
COMPONENT(ConsumptionActivityItem)

constexpr Vec2 narrowSize{375, 614}, wideSize{1066, 614};
constexpr float turnTime = 0.2f;  // seconds that the arrow turns before the card grows or shrinks
constexpr Color normolColor = Color::Hex(0xF2F3E4), endSoonColor = Color::Hex(0xFF6161);

void ConsumptionActivityItem::Created()
{
    for (Button* button : {choiceButton, enterButton}) {
        button->click.Add(this, [this] { Event_ActivityConsumptionButtonClick.Raise(*this); });
    }
    AnimMgr::PlayRotateAnimation(lightImage, {0, 0, -359}, 10, -1, engine::RotationMode::Added);
}

void ConsumptionActivityItem::Show(ActivityTaskUIModel::Activity activity)
{
    data = std::move(activity);
    activityNameText->SetText(ActivityTaskUIModel::GetString(*data).name);
    choiceButtonImage->sprite = UISpriteAtlasMgr::LoadSprite(ActivityKind::Of(data->data->activity_type()).picture);
    enterRedDot->SetActive(ActivityTaskUIModel::ResidentActivityRedDotState(*data));
    InitUIAnimation();
}

void ConsumptionActivityItem::Update()
{
    constexpr int32_t soon = 4 * 3600;
    bool isCounting = data && TimerMgr::IsTimerOpen(data->activtyLifeTimer);
    timeBGImage->SetActive(isCounting);
    if (!isCounting) return;
    int32_t left = TimerMgr::GetRemainTimeToInt(data->activtyLifeTimer);
    timeText->SetText(SharedTexts::GetShieldTimeStr(left));
    timeText->SetColor(left < soon ? endSoonColor : normolColor);
}

void ConsumptionActivityItem::InitUIAnimation()
{
    for (Node* moved : {node, enterButtonArrowImage, animationTransform}) Tweens::Kill(moved);
    for (Group* face : {canvasGroup1, canvasGroup2}) Tweens::Kill(face);
    isExpand = enterButton->escape = false;
    canvasGroup1->interactable = true;
    canvasGroup1->alpha = 1;
    canvasGroup2->alpha = 0;
    enterButtonArrowImage->SetAngles({});
    animationTransform->area->SetPivot({0.5f, 0.5f});
    animationTransform->area->SetAnchored({0, 4.5f});
    animationTransform->area->SetSize(narrowSize);
}

void ConsumptionActivityItem::PlayImageAnimationEnter(ConsumptionAStartDer der, float offset)
{
    // For a card on the left, in the middle and on the right: the x in view at which the wide card fills the page.
    constexpr float places[] = {198, 541, 894};
    InitUIAnimation();
    isExpand = enterButton->escape = true;  // the arrow now leads back
    canvasGroup1->interactable = false;
    enterRedDot->SetActive(false);
    originalPostion = node->area->Anchored().x;
    // The pivot is 0, 0.5 or 1, so that the card grows away from its side of the page.
    animationTransform->area->SetPivot({float(der) / 2, 0.5f}, engine::Area::Keep::Place);

    Tweens::To(enterButtonArrowImage, engine::RotationMode::Full, 180, turnTime);
    Tweens::To(node, Anchored.x, std::abs(offset) + places[size_t(der)], 0.3f).Delay(turnTime);
    Tweens::To(canvasGroup1, Alpha, 0, 0.2f).Delay(turnTime);
    Tweens::To(canvasGroup2, Alpha, 1, 0.3f).Delay(turnTime + 0.15f);
    Tweens::To(animationTransform, engine::Size, wideSize, 0.2f).Delay(turnTime);
}

void ConsumptionActivityItem::PlayImageAnimationOut(std::function<void()> animationOver)
{
    Tweens::To(enterButtonArrowImage, engine::RotationMode::Full, 0, turnTime);
    Tweens::To(canvasGroup1, Alpha, 1, 0.3f).Delay(turnTime);
    Tweens::To(canvasGroup2, Alpha, 0, 0.2f).Delay(turnTime);
    Tweens::To(node, Anchored.x, originalPostion, 0.3f).Delay(turnTime);
    Tweens::To(animationTransform, engine::Size, narrowSize, 0.3f).Delay(turnTime).OnComplete(std::move(animationOver));
}

// An offer in the market. A tap opens a description of the goods, in which they can be bought.
class MarketActivityItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void Show(const ActivityOffer& offer);
    const ActivityOffer& Offer() const { return offer; }

    Event<const MarketActivityItem&> Event_BuyMarketButtonClick;

private:
    Button* FIELD(buyButton);
    CommonItemFrame* FIELD(marketAvatarBox);
    Image *FIELD(itemIconImage), *FIELD(costImage), *FIELD(costOriginalPriceImage);
    Label *FIELD(itemCountText), *FIELD(costText), *FIELD(costOriginalPriceText), *FIELD(remainText);
    Node *FIELD(originalPriceGroup), *FIELD(remain), *FIELD(soldOutImage);

    ActivityOffer offer;
};
COMPONENT(MarketActivityItem)

void MarketActivityItem::Created()
{
    buyButton->click.Add(this, [this] { Event_BuyMarketButtonClick.Raise(*this); });
}

void MarketActivityItem::Show(const ActivityOffer& newOffer)
{
    offer = newOffer;
    const CommonRewardData& item = offer.goods.front();
    marketAvatarBox->RefreshUI(item.rewardID, {.playAnimation = true});
    UIUtil::SetSpritePreserveAspectAndSize(itemIconImage, ComUtil::GetSprite(item.rewardID), {80, 80});
    itemCountText->SetText(Format("x{0}", item.rewardCount));

    for (Image* icon : {costImage, costOriginalPriceImage}) icon->sprite = ComUtil::GetSprite(offer.price.rewardID);
    costText->SetText(Format("{0}", offer.price.rewardCount));
    costOriginalPriceText->SetText(Format("{0}", offer.originalPrice));
    originalPriceGroup->SetActive(offer.HadOtherPrice());
    PriceLook::Market.Show(*costText, offer.IsAffordable());
    costOriginalPriceText->SetColor(costText->GetColor());

    bool isSoldOut = offer.IsSoldOut();
    remain->SetActive(!isSoldOut && offer.total != -1);
    remainText->SetText(Words::PiecesLeft, Format("<color=#fff600>{0}</color>", offer.Left()));
    soldOutImage->SetActive(isSoldOut);
    buyButton->interactable = !isSoldOut;
}

// The market, which sells things for the player's currencies. Many of them can be bought only a few times.
class MarketActivityUI : public Component {
public:
    void Created() override;
    void Update() override;

    void InitMarketUI(ActivityTaskUIModel::Activity activity);

    Event<> Event_MarketActivityUIClose;

private:
    void Buy(const MarketActivityItem& row);

    Button* FIELD(returnButton);  // hidden, because the market's card has a button to close it
    Label *FIELD(marketTitleText), *FIELD(timeText);
    ListView* FIELD(veliskWrapContent);

    ActivityTaskUIModel::Activity data;
    std::vector<ActivityOffer> offers;
};
COMPONENT(MarketActivityUI)

void MarketActivityUI::Created()
{
    returnButton->click.Add(this, [this] { Event_MarketActivityUIClose.Raise(); });
    veliskWrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<MarketActivityItem>()->Event_BuyMarketButtonClick.Add(this, &MarketActivityUI::Buy);
    });
    veliskWrapContent->Rows<MarketActivityItem>(
        [this](MarketActivityItem& row, int32_t index) { row.Show(offers[size_t(index)]); });
    // Prices that are too high have another colour, and the player may have bought more of a currency in the shop.
    UIMgr::Event_UIHide().Add(this, [this](UIBase* panel) {
        if (panel->Name() == UIDef::ShopUI) veliskWrapContent->RefreshWrapContent(int32_t(offers.size()), true);
    });
}

void MarketActivityUI::InitMarketUI(ActivityTaskUIModel::Activity activity)
{
    data = std::move(activity);
    offers = ExchangeActivityUIModel::Offers(*data);
    // A dialog over the window may be about an offer that is gone, so it is closed.
    const UIBase* top = UIMgr::CurrentUI();
    bool isAboutOffer = top && (top->Name() == UIDef::MapObjectMsgUI || top->Name() == UIDef::CurrencyNotEnoughUI);
    if (isAboutOffer && UIMgr::IsOpen(UIDef::AllActivityUI)) UIMgr::BackwardToUI(UIDef::AllActivityUI);

    marketTitleText->SetText(ActivityTaskUIModel::GetString(*data).name);
    veliskWrapContent->RefreshWrapContent(int32_t(offers.size()), true);
}

void MarketActivityUI::Update()
{
    if (!data || !TimerMgr::IsTimerOpen(data->activtyMarketLifeTimer)) return;
    timeText->SetText(SharedTexts::GetShieldTimeStr(TimerMgr::GetRemainTimeToInt(data->activtyMarketLifeTimer)));
}

void MarketActivityUI::Buy(const MarketActivityItem& row)
{
    int32_t id = data->Id(), index = row.Index();
    if (ExchangeActivityUIModel::IsExistActivity(id, index)) return;
    const ActivityOffer offer = row.Offer();
    auto buy = [id, index, offer] { ExchangeActivityUIModel::RequestBuyItem(id, index, offer); };
    const CommonRewardData& item = offer.goods.front();
    MapObjectMsgUI::Offer({item.rewardID, offer.price.rewardCount, offer.price.rewardID, item.rewardCount}, buy);
}

COMPONENT(ConsumptionActivityUI)

constexpr float backdropTime = 0.7f, maskTime = 0.8f;
constexpr Vec2 wholeScreen{4000, 3000};

void ConsumptionActivityUI::Created()
{
    veliskWrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* made) {
        made->Get<ConsumptionActivityItem>()->Event_ActivityConsumptionButtonClick.Add(
            this, [this](ConsumptionActivityItem& card) { card.IsExpand() ? Fold(card) : Widen(card); });
    });
    veliskWrapContent->Rows<ConsumptionActivityItem>(
        [this](ConsumptionActivityItem& card, int32_t index) { card.Show(cards[size_t(index)]); });

    ActivityTaskUIModel::Event_OneActivityDataChange().Add(this, &ConsumptionActivityUI::DataChanged);
    ActivityTaskUIModel::Event_OneActivityTimeOver().Add(this, &ConsumptionActivityUI::DataChanged);
    ActivityTaskUIModel::Event_StopActivity().Add(this, &ConsumptionActivityUI::DataChanged);
    ActivityTaskUIModel::Event_LoadGameDataOver().Add(
        this, [this] { DataChanged(currentChoiceData ? currentChoiceData->Id() : 0, ActivityUIType::RESIDENT); });
}

void ConsumptionActivityUI::ShowUI()
{
    ShowCards();
    ConsumptionActivityItem* wheel = nullptr;
    for (auto* row : veliskWrapContent->ItemList()) {
        auto* card = static_cast<ConsumptionActivityItem*>(row);
        if (card->Data()->data->activity_type() == GameProto::ACTIVITY_ROULETTE) wheel = card;
    }
    if (!wheel) return;
    Widen(*wheel);
    mask->area->SetSize(veliskWrapContent->node->area->Size());  // the player can turn to another page at once
}

void ConsumptionActivityUI::ShowCards()
{
    Tweens::Kill(treeAnimation);
    treeAnimation->alpha = 0;
    mask->SetActive(false);
    ConsumptionAnimationOver();
    veliskWrapContent->MoveToTargetPosition(0);
}

void ConsumptionActivityUI::RefreshCards()
{
    constexpr int32_t margin = 30, widthAndGap = 348;
    cards = ActivityTaskUIModel::ResidentActivityData();
    const auto count = int32_t(cards.size());
    veliskWrapContent->paddingLeft = margin + std::max(0, 3 - count) * widthAndGap / 2;  // centres one or two cards
    veliskWrapContent->RefreshWrapContent(count, true);
    layoutTransform->SetActive(cards.empty());
}

void ConsumptionActivityUI::ShowOneActivity()
{
    bool isMarket = currentChoiceData && currentChoiceData->data->activity_type() == GameProto::ACTIVITY_MARKET;
    bool isWheel = currentChoiceData && !isMarket;
    marketActivityUI->node->SetActive(isMarket);
    rouletteActivityUI->node->SetActive(isWheel);
    if (isMarket) marketActivityUI->InitMarketUI(currentChoiceData);
    if (isWheel) rouletteActivityUI->RefreshUI(currentChoiceData);
}

// While the wheel turns, nothing changes: the player first sees what was won, then the wheel refreshes itself.
void ConsumptionActivityUI::DataChanged(int32_t id, ActivityUIType page)
{
    if (page != ActivityUIType::RESIDENT || !node->IsActiveInTree() || rouletteActivityUI->IsPlaying()) return;
    if (!currentChoiceData) return RefreshCards();
    if (currentChoiceData->Id() != id) return;
    ActivityTaskUIModel::Activity changed = ActivityTaskUIModel::GetOneActivity(id);
    if (!changed) return ShowCards();  // the activity has ended
    currentChoiceData = std::move(changed);
    ShowOneActivity();
}

// ---- the cards

void ConsumptionActivityUI::Widen(ConsumptionActivityItem& card)
{
    if (!veliskWrapContent->IsScrollStop()) return;
    veliskWrapContent->ScrollView()->locked = true;
    Run(ShowMask(wholeScreen));
    Tweens::To(treeAnimation, Alpha, 1, backdropTime);
    currentChoiceData = card.Data();
    ShowOneActivity();
    if (marketActivityUI->node->IsActive()) AnalyticsModel::UserDefineEvent(SelfEvent::MARKET_ACTIVITY_OPEN_UI);

    const float distance = card.node->WorldPosition().x - node->WorldPosition().x;
    Debug::LogFormat("{0}", distance);
    for (auto* other : veliskWrapContent->ItemList()) {
        if (other == &card) continue;
        other->node->SetParent(other->Index() < card.Index() ? card.leftTransform : card.rightTransform);
    }
    MovePanels(card.activityPanel);
    auto der = ConsumptionAStartDer::Mid;
    if (std::abs(distance) >= 4) der = distance < 0 ? ConsumptionAStartDer::Left : ConsumptionAStartDer::Right;
    card.PlayImageAnimationEnter(der, veliskWrapContent->ContentOffset().x);
}

void ConsumptionActivityUI::Fold(ConsumptionActivityItem& card)
{
    // The window around the cards can be closed at once, also with a second quick Escape.
    Run(ShowMask(veliskWrapContent->node->area->Size()));
    rouletteActivityUI->Hide();
    Tweens::To(treeAnimation, Alpha, 0, backdropTime);
    card.PlayImageAnimationOut(Alive(this, [this] { ConsumptionAnimationOver(); }));
}

// Puts all cards, the market and the wheel back to where they rest.
void ConsumptionActivityUI::ConsumptionAnimationOver()
{
    currentChoiceData = nullptr;
    ShowOneActivity();
    MovePanels(contentParent);
    for (auto* card : veliskWrapContent->ItemList()) card->node->SetParent(veliskWrapContent->Content());
    veliskWrapContent->ScrollView()->locked = false;
    RefreshCards();
}

void ConsumptionActivityUI::MovePanels(Node* parent)
{
    for (Node* panel : {marketActivityUI->node, rouletteActivityUI->node}) panel->SetParent(parent, Node::Keep::Local);
}

Routine ConsumptionActivityUI::ShowMask(Vec2 size)
{
    mask->area->SetSize(size);
    mask->SetActive(true);
    co_await Seconds(maskTime);
    mask->SetActive(false);
}
