#pragma once
#include <deque>

#include "engine/Names.h"

class TaskGameData;

// The button that leads to the tasks, on the main screen, in chapters and in the festival, with a star for each task.
// Progress appears beside it for a moment.
class TaskComponent : public Component {
public:
    void Created() override;
    void Update() override;

    void RefreshAllTask();  // hidden when there are no tasks

    Event<> Event_OnTaskButtonClick;

    Button* FIELD(taskButton);
    std::vector<Image*> FIELD(activeTask);  // one star for each task, by place
    Node* FIELD(starBreath);
    // How many completed tasks can be replaced by new ones. Its parent node is the badge.
    Label* FIELD(taskStarsText);
    Group* FIELD(taskTip);
    Label *FIELD(taskDes), *FIELD(taskProgress);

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
