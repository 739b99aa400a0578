#pragma once
#include "engine/Names.h"

class CommonItemFrame;
class TaskGameData;

// One of the three tasks that the task window shows side by side: its goal, its reward and, below, a button that
// completes it for gems.
class TaskItem : public Component {
public:
    void Created() override;
    void Update() override;

    void SetData(std::shared_ptr<TaskGameData> task);
    const std::shared_ptr<TaskGameData>& Data() const { return data; }
    // Replaces this completed task by the next one, while its star flies to `taskStarImage`.
    Tween PlayRefreshTaskAnimation(std::shared_ptr<TaskGameData> newData, float delay, Image* taskStarImage,
                                   std::function<void()> callback);
    float BarTime() const { return progreeTime; }  // seconds that the bar's last movement takes

    // The task was completed while the player saw it, and there is a next one.
    Event<TaskItem&> Event_OnRefreshItem;
    Event<TaskItem&> Event_OnTaskItemHelpButtonClick, Event_OnTaskItemSkipButtonClick;

    Group* FIELD(top);
    Image* FIELD(taskImage);
    Label* FIELD(taskdescribe);
    VeliskSlider* FIELD(progressSlider);
    Label* FIELD(progressText);
    CommonItemFrame* FIELD(rewardFrame);
    Image* FIELD(rewardImage);
    Button* FIELD(helpButton);
    Image* FIELD(helpButtonImage);
    Group* FIELD(bottom);
    Button* FIELD(skipButton);
    Label* FIELD(diamondCount);
    Node *FIELD(canotSkip), *FIELD(canotRefresh);  // texts that are shown instead of the button

private:
    void Redraw();
    void RefreshState();
    void RefreshPrice();
    void RefreshCount();
    void OnCompleted(TaskGameData& task);
    void OnCountChanged(TaskGameData& task, int32_t change);

    std::shared_ptr<TaskGameData> data;
    bool canRefresh = false;  // completed just now, and a next task can take its place
    float progreeTime = 0;
};
