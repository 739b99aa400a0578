#include "game/features/activities/ConsumptionActivityUI.h"

#include <game_data.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/features/activities/ConsumptionActivityItem.h"
#include "game/features/activities/LotteryActivityPanel.h"
#include "game/features/activities/MarketActivityUI.h"

FIELDS(ConsumptionActivityUI, Component, marketActivityUI, rouletteActivityUI, veliskWrapContent, contentParent,
       layoutTransform, treeAnimation, mask)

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
