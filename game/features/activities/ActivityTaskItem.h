#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

// A row in the list of activities: the name, the picture and the time that is left.
class ActivityTaskItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void Show(ActivityTaskUIModel::Activity activity, bool isSelected);
    void PlayCollectAnimation();  // lights up a row that the player has just chosen

    Event<const ActivityTaskUIModel::Activity&> Event_ActivityTaskChoiceButtonClick;

private:
    Button* choiceButton = nullptr;
    Image *choiceImage = nullptr, *choiceButtonImage = nullptr, *arrowImage = nullptr;
    Node *redDotImage = nullptr, *timeBGImage = nullptr;
    Label *activityNameText = nullptr, *timeText = nullptr;
    ActivityTaskUIModel::Activity data;
};
