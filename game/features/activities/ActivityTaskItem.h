#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

// A row of the list of activities: what it is and how long it lasts.
class ActivityTaskItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void Show(ActivityTaskUIModel::Activity activity, bool isSelected);
    void PlayCollectAnimation();  // it has just been chosen

    Event<const ActivityTaskUIModel::Activity&> Event_ActivityTaskChoiceButtonClick;

private:
    Button* choiceButton = nullptr;
    Image *choiceImage = nullptr, *choiceButtonImage = nullptr, *arrowImage = nullptr;
    Node *redDotImage = nullptr, *timeBGImage = nullptr;
    Label *activityNameText = nullptr, *timeText = nullptr;
    ActivityTaskUIModel::Activity data;
};
