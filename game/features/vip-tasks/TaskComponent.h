#pragma once
#include <deque>

#include "engine/Names.h"

class TaskGameData;

// The plaque on the main screen and in chapters that leads to the tasks. It shows the first one that is open, a star
// for each that is done, and for a moment what the player achieves for the others.
class TaskComponent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void RefreshAllTask();  // hidden when there are no tasks

    Event<> Event_OnTaskButtonClick;

    Button* taskButton = nullptr;
    Image* taskImage = nullptr;
    Label *taskName = nullptr, *countText = nullptr;
    VeliskSlider* countSlider = nullptr;
    std::vector<Image*> activeTask;  // the stars, by the tasks' places
    Node* starBreath = nullptr;
    Label* taskStarsText = nullptr;  // how many wait to be followed by another; its parent is the badge
    Group* taskTip = nullptr;
    Label *taskDes = nullptr, *taskProgress = nullptr;

private:
    // Progress that is still to be told.
    struct TaskProgressMessage {
        std::string des;
        int32_t currentCount, totalCount;
    };

    void ShowTask();
    void OnCountChanged(TaskGameData& task);
    void OnCompleted(TaskGameData& task);
    void PlayFlyAnimation(const TaskGameData& task);

    std::shared_ptr<TaskGameData> shown;
    std::deque<TaskProgressMessage> tipAnimationQueue;
    bool playTipAnimation = false;
};
