#pragma once
#include "engine/Names.h"

struct TaskData;

// One of the three tasks that the task window shows side by side: what is asked for and, below, the way round it for
// gems. AnimMgr::PlayRefreshTaskAnimation puts the next task in its place.
class TaskItem : public Component {
public:
    void SetData(const TaskData& task);

    void Bind(Binder& binder) override;
    Group* top = nullptr;
    Image* taskImage = nullptr;
    Label* taskdescribe = nullptr;
    VeliskSlider* progressSlider = nullptr;
    Label* progressText = nullptr;
    Image* rewardImage = nullptr;
    Button* helpButton = nullptr;
    Image* helpButtonImage = nullptr;
    Group* bottom = nullptr;
    Button* skipButton = nullptr;
    Label* diamondCount = nullptr;  // what skipping costs
};
