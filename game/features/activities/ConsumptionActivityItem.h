#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

// The card of a market or a wheel. When the player opens it, it grows as wide as the page, and the market or wheel
// appears in its place.
class ConsumptionActivityItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void Show(ActivityTaskUIModel::Activity activity);
    const ActivityTaskUIModel::Activity& Data() const { return data; }

    static constexpr float turnTime = 0.2f;  // seconds that the arrow turns before the card grows or shrinks
    void PlayImageAnimationEnter();
    void PlayImageAnimationOut();
    void InitUIAnimation();  // closes the card at once, without an animation

    Event<ConsumptionActivityItem&> Event_ActivityConsumptionButtonClick;

private:
    void Play(bool opens);
    void StopTweens();

    Button *choiceButton = nullptr, *enterButton = nullptr;
    Image* choiceButtonImage = nullptr;
    Node *lightImage = nullptr, *timeBGImage = nullptr, *enterRedDot = nullptr, *animationTransform = nullptr;
    Node* enterButtonArrowImage = nullptr;
    Label *activityNameText = nullptr, *timeText = nullptr;
    Group* canvasGroup1 = nullptr;

    ActivityTaskUIModel::Activity data;
};
