#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

// Where a card lies on the page. When it widens, it grows towards the other side.
enum class ConsumptionAStartDer { Left, Mid, Right };

// The card of a market or a wheel. When the player opens it, it becomes as wide as the page, pushes the other cards
// aside and shows the market or wheel.
class ConsumptionActivityItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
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
    Node *leftTransform = nullptr, *rightTransform = nullptr;
    Node* activityPanel = nullptr;  // holds the market or wheel of the wide card

private:
    Button *choiceButton = nullptr, *enterButton = nullptr;
    Image* choiceButtonImage = nullptr;
    Node *lightImage = nullptr, *timeBGImage = nullptr, *enterRedDot = nullptr, *animationTransform = nullptr;
    Node* enterButtonArrowImage = nullptr;
    Label *activityNameText = nullptr, *timeText = nullptr;
    Group *canvasGroup1 = nullptr, *canvasGroup2 = nullptr;  // what the narrow and the wide card show

    ActivityTaskUIModel::Activity data;
    bool isExpand = false;
    float originalPostion = 0;  // of the card in the list, before it became wide
};
