#include "game/features/activities/ConsumptionActivityUI.h"

#include <game_data.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/features/activities/ConsumptionActivityItem.h"
#include "game/features/activities/LotteryActivityPanel.h"
#include "game/features/activities/MarketActivityUI.h"

FIELDS(ConsumptionActivityUI, Component, marketActivityUI, rouletteActivityUI, returnButton, veliskWrapContent,
       contentParent, layoutTransform, mask)

constexpr float pushTime = 0.3f, maskTime = 0.8f;
constexpr float turnTime = ConsumptionActivityItem::turnTime;

void ConsumptionActivityUI::Created()
{
    veliskWrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* card) {
        card->Get<ConsumptionActivityItem>()->Event_ActivityConsumptionButtonClick.Add(this,
                                                                                       &ConsumptionActivityUI::Widen);
    });
    veliskWrapContent->Rows<ConsumptionActivityItem>(
        [this](ConsumptionActivityItem& card, int32_t index) { card.Show(cards[size_t(index)]); });
    marketActivityUI->Event_MarketActivityUIClose.Add(this, [this] { Run(Close()); });
    returnButton->click.Add(this, [this] { Run(Close()); });

    auto showAnew = [this] {
        if (node->IsActiveInTree()) Run(ShowAnew());
    };
    auto left = [showAnew](int32_t, ActivityUIType page) {
        if (page == ActivityUIType::RESIDENT) showAnew();
    };
    ActivityTaskUIModel::Event_OneActivityDataChange().Add(this, &ConsumptionActivityUI::DataChanged);
    ActivityTaskUIModel::Event_OneActivityTimeOver().Add(this, left);
    ActivityTaskUIModel::Event_StopActivity().Add(this, left);
    ActivityTaskUIModel::Event_LoadGameDataOver().Add(this, showAnew);
}

// Waits while the wheel turns, so that the player first sees what was won.
Routine ConsumptionActivityUI::ShowAnew()
{
    auto isDrawn = [this] { return !rouletteActivityUI->IsPlaying(); };
    if (!isDrawn()) co_await Until(isDrawn);
    // An activity that was opened from its card stays open while it is still on.
    auto same = currentConsumptionItem ? ActivityTaskUIModel::GetOneActivity(currentChoiceData->Id()) : nullptr;
    same ? ShowOneActivity(same) : ShowUI();
}

void ConsumptionActivityUI::ShowUI()
{
    cards = ActivityTaskUIModel::ResidentActivityData();
    bool hasChoice = cards.size() > 1;
    layoutTransform->SetActive(cards.empty());
    veliskWrapContent->node->SetActive(hasChoice);
    for (auto* card : veliskWrapContent->ItemList()) Tweens::Kill(card->node);
    veliskWrapContent->ScrollView()->locked = false;
    veliskWrapContent->paddingLeft = cards.size() == 2 ? 160 : 10;  // two cards stand in the middle
    veliskWrapContent->RefreshWrapContent(hasChoice ? int32_t(cards.size()) : 0, true);
    if (hasChoice) veliskWrapContent->MoveToTargetPosition(0);
    mask->SetActive(false);

    currentConsumptionItem = nullptr;
    Tweens::Kill(contentParent);
    contentParent->alpha = 1;
    ShowOneActivity(cards.size() == 1 ? cards.front() : nullptr);
}

void ConsumptionActivityUI::ShowOneActivity(ActivityTaskUIModel::Activity activity)
{
    currentChoiceData = std::move(activity);
    bool isMarket = currentChoiceData && currentChoiceData->data->activity_type() == GameProto::ACTIVITY_MARKET;
    bool isWheel = currentChoiceData && !isMarket;
    marketActivityUI->node->SetActive(isMarket);
    marketActivityUI->returnButton->node->SetActive(currentConsumptionItem);
    rouletteActivityUI->node->SetActive(isWheel);
    returnButton->node->SetActive(isWheel && currentConsumptionItem);
    if (isMarket) marketActivityUI->InitMarketUI(currentChoiceData);
    if (isWheel) rouletteActivityUI->RefreshUI(currentChoiceData);
}

void ConsumptionActivityUI::DataChanged(int32_t id, ActivityUIType page)
{
    if (page != ActivityUIType::RESIDENT || !node->IsActiveInTree()) return;
    if (rouletteActivityUI->IsPlaying()) return;  // the wheel refreshes itself once the player has seen the prize
    if (currentChoiceData && currentChoiceData->Id() == id) ShowOneActivity(currentChoiceData);
    if (!currentConsumptionItem && cards.size() > 1) veliskWrapContent->RefreshWrapContent(int32_t(cards.size()), true);
}

// ---- the cards

void ConsumptionActivityUI::Widen(ConsumptionActivityItem& card)
{
    if (!veliskWrapContent->IsScrollStop() || currentConsumptionItem) return;
    currentConsumptionItem = &card;
    wayToMiddle = -node->ToLocal(card.node->WorldPosition()).x;
    if (card.Data()->data->activity_type() == GameProto::ACTIVITY_MARKET) {
        AnalyticsModel::UserDefineEvent(SelfEvent::MARKET_ACTIVITY_OPEN_UI);
    }
    ShowOneActivity(card.Data());
    Run(Open());
}

Routine ConsumptionActivityUI::Open()
{
    mask->SetActive(true);
    veliskWrapContent->ScrollView()->locked = true;
    Slide(1);
    currentConsumptionItem->PlayImageAnimationEnter();
    Tweens::To(contentParent, Alpha, 1, 0.3f).From(0).Delay(turnTime + 0.15f);
    co_await Seconds(maskTime);
    mask->SetActive(false);
}

Routine ConsumptionActivityUI::Close()
{
    mask->SetActive(true);
    Slide(-1);
    currentConsumptionItem->PlayImageAnimationOut();
    Tweens::To(contentParent, Alpha, 0, 0.2f).Delay(turnTime);
    co_await Seconds(maskTime);
    ShowUI();
}

void ConsumptionActivityUI::Slide(int32_t direction)
{
    constexpr float growth = (1066 - 375) / 2.0f;  // how much wider the open card gets on each side
    for (auto* card : veliskWrapContent->ItemList()) {
        int32_t side = card->Index() - currentConsumptionItem->Index();
        float way = wayToMiddle + (side < 0 ? -growth : side > 0 ? growth : 0);
        Tweens::To(card->node, Anchored.x, Anchored.x.get(*card->node) + float(direction) * way, pushTime)
            .Delay(turnTime);
    }
}
