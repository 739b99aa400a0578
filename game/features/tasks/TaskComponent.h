#pragma once
#include <deque>

#include "engine/Names.h"

class TaskGameData;

// The button that leads to the tasks, on the main screen, in chapters and in the festival, with a star for each task.
// Progress appears beside it for a moment.
class TaskComponent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void RefreshAllTask();  // hidden when there are no tasks

    Event<> Event_OnTaskButtonClick;

    Button* taskButton = nullptr;
    std::vector<Image*> activeTask;  // one star for each task, by place
    Node* starBreath = nullptr;
    // How many completed tasks can be replaced by new ones. Its parent node is the badge.
    Label* taskStarsText = nullptr;
    Group* taskTip = nullptr;
    Label *taskDes = nullptr, *taskProgress = nullptr;

private:
    // Progress that has not been shown yet.
    struct TaskProgressMessage {
        std::string des;
        int32_t currentCount, totalCount;
    };

    void OnCountChanged(TaskGameData& task);
    void OnCompleted(TaskGameData& task);
    void PlayFlyAnimation(const TaskGameData& task);

    std::deque<TaskProgressMessage> tipAnimationQueue;
    bool playTipAnimation = false;
};
