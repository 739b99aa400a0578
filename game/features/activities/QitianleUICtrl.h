#pragma once
#include "game/ui/UIBase.h"

class QitianletUI_TaskItem;
class Qitianle_StageRewardCompent;
struct QitianleUI_TaskItemData;

// The window of the seven-day event: its great reward on the left, on the right the days, with the tasks and stages of
// the selected day.
class QitianleUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void Update() override;

private:
    void RefreshUI();
    void EventScoreChange();
    void ShowDay(int32_t day);
    void RefreshDays();
    void RefreshTasks();
    void OnTaskButtonClick(QitianletUI_TaskItem& row);
    void FlyPoints(Vec3 from, int32_t count);

    Label *titleText = nullptr, *desText = nullptr;

    Button* rewardIconButton = nullptr;
    Image* rewardIconImage = nullptr;
    Label* rewardIconText = nullptr;
    Button* recieveRewardButton = nullptr;
    Image* recieveRewardButtonImage = nullptr;  // dims the button
    Label* recieveRewardButtonText = nullptr;
    Node* activePointGroup = nullptr;  // the player's points, until they suffice for the great reward
    Label* activePointText = nullptr;

    ListView *dailyContent = nullptr, *taskContent = nullptr;
    std::vector<std::shared_ptr<const QitianleUI_TaskItemData>> tasks;  // in the order of the rows
    double sortedWhen = -1;  // when a claimed task last went to the end, in real time
    Qitianle_StageRewardCompent* stageRewardCompent = nullptr;
    int32_t openDays = 0;  // how many days had begun when the days were last drawn
};
