#pragma once
#include "engine/Names.h"

class CommonItemFrame;
class TaskGameData;

// One of the three tasks that the task window shows side by side: its goal, its reward and, below, a button that
// completes it for gems.
class TaskItem : public Component {
public:
    void Bind(Binder& binder) override;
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

    Group* top = nullptr;
    Image* taskImage = nullptr;
    Label* taskdescribe = nullptr;
    VeliskSlider* progressSlider = nullptr;
    Label* progressText = nullptr;
    CommonItemFrame* rewardFrame = nullptr;
    Image* rewardImage = nullptr;
    Button* helpButton = nullptr;
    Image* helpButtonImage = nullptr;
    Group* bottom = nullptr;
    Button* skipButton = nullptr;
    Label* diamondCount = nullptr;
    Node *canotSkip = nullptr, *canotRefresh = nullptr;  // texts that are shown instead of the button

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
