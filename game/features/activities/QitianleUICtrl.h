#pragma once
#include "game/ui/UIBase.h"

class QitianletUI_TaskItem;
class Qitianle_StageRewardCompent;
struct QitianleUI_TaskItemData;

// The window of the seven-day event: its great reward on the left, on the right the days, with the tasks and presents
// of the one that is selected.
class QitianleUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void Update() override;

private:
    void RefreshUI();
    void ShowDay(int32_t day);
    void RefreshDays();
    void RefreshTasks();
    void EevntTaskRewardRevieve(QitianletUI_TaskItem& row);
    void FlyPoints(Vec3 from, int32_t count);

    Node* outLine = nullptr;
    Label *titleText = nullptr, *desText = nullptr;
    Button* closeButton = nullptr;

    Button* rewardIconButton = nullptr;
    Image* rewardIconImage = nullptr;
    Label* rewardIconText = nullptr;
    Button* recieveRewardButton = nullptr;
    Image* recieveRewardButtonImage = nullptr;  // dims it
    Label* recieveRewardButtonText = nullptr;
    Node* activePointGroup = nullptr;  // until there are enough
    Label* activePointText = nullptr;

    ListView *dailyContent = nullptr, *taskContent = nullptr;
    std::vector<std::shared_ptr<const QitianleUI_TaskItemData>> tasks;  // in the order of the rows
    Qitianle_StageRewardCompent* stageRewardCompent = nullptr;
    int32_t openDays = 0;  // for which they were drawn last
    double sortedAt = 0;   // when a claim last moved the rows, in real time
};
