#include <deque>

#include "engine/input/Gestures.h"
#include "engine/scene/Area.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/tasks/TaskItem.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/MapMgr.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TaskRows.h"
#include "game/ui/UIBase.h"

// The task window. When it opens, each completed task is replaced by the next one before the eyes of the player.
class TaskUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    Node* FIELD(backGround);
    Label* FIELD(title);  // only shown in the festival, where there are no task stars
    Label* FIELD(taskStar);
    Image* FIELD(taskStarImage);
    Button* FIELD(closeButton);
    Group* FIELD(taskHelpBG);
    Label* FIELD(taskHelp);
    std::vector<TaskItem*> FIELD(taskItemList);

private:
    using Task = std::shared_ptr<TaskGameData>;

    // The tasks that are still to appear in a row, one after another.
    struct Row {
        std::deque<Task> animationList;
        bool isPlaying = false;
        Tween animation;
    };

    void Refresh();
    void RefreshStars();
    void Advance(Task task);
    void PlayRows();
    void ShowHelp(const TaskItem& item);
    void Skip(const TaskItem& item);
    void Close();

    std::array<Row, 3> rows;
};
COMPONENT(TaskUICtrl)

constexpr int32_t TROPHY_BALL_ID = 72902;

void TaskUICtrl::OnCreate()
{
    closeButton->click.Add(this, &TaskUICtrl::Close);
    engine::Gestures::Event_FingerDown().Add(this,
                                             [this](const engine::Gesture&) { taskHelpBG->node->SetActive(false); });
    TaskModel::Event_OneTaskCompleted().Add(this, [this](TaskGameData&) { RefreshStars(); });
    for (TaskItem* item : taskItemList) {
        item->Event_OnRefreshItem.Add(this, [this](TaskItem& item) {
            Advance(item.Data());
            PlayRows();
        });
        item->Event_OnTaskItemHelpButtonClick.Add(this, [this](TaskItem& item) { ShowHelp(item); });
        item->Event_OnTaskItemSkipButtonClick.Add(this, [this](TaskItem& item) { Skip(item); });
    }
}

void TaskUICtrl::OnShow()
{
    UIBase::OnShow();  // first, because invisible rows do not show new counts
    Refresh();
}

void TaskUICtrl::Refresh()
{
    for (Row& row : rows) {
        row.animation.Kill();
        row = {};
    }
    bool isFestival = InFestival();
    title->node->SetActive(isFestival);
    for (Node* stars : {taskStar->node, taskStarImage->node}) stars->SetActive(!isFestival);
    taskHelpBG->node->SetActive(false);
    RefreshStars();

    const auto tasks = TaskModel::CurrentTaskList();  // a copy, because Advance changes the list
    for (size_t i = 0; i < taskItemList.size(); i++) {
        taskItemList[i]->node->SetActive(i < tasks.size());
        if (i >= tasks.size()) {
            Debug::Log("要么存在3个任务，要么没有任务，出错了，你懂的");
            continue;
        }
        taskItemList[i]->SetData(tasks[i]);
        Advance(tasks[i]);
    }
    PlayRows();
}

void TaskUICtrl::RefreshStars()
{
    taskStar->SetText(Format("{0}/{1}", PlayerData::TaskStar(), PlayerModel::TotalTaskStar()));
}

// Replaces a completed task by the next one. When the new task is complete at once, it is replaced as well, and each of
// them is shown.
void TaskUICtrl::Advance(Task task)
{
    // The window has been closed, and the player may be on another map by now. The task is replaced when the window
    // next opens.
    if (!node->IsActive()) return;
    while ((task = TaskModel::RefreshTheTask(*task))) {
        size_t place = size_t(task->TableData().showPos) - 1;
        if (place >= rows.size()) {
            Debug::Log("未知的任务投放口");
            continue;
        }
        rows[place].animationList.push_back(task);
    }
}

void TaskUICtrl::PlayRows()
{
    for (size_t i = 0; i < rows.size() && i < taskItemList.size(); i++) {
        Row& row = rows[i];
        if (row.isPlaying || row.animationList.empty()) continue;
        row.isPlaying = true;
        TaskItem& item = *taskItemList[i];
        row.animation = item.PlayRefreshTaskAnimation(row.animationList.front(), item.BarTime(), taskStarImage,
                                                      Alive(this, [this, &row, &item] {
                                                          row.isPlaying = false;
                                                          row.animationList.pop_front();
                                                          // The new task may have been completed during the animation.
                                                          if (row.animationList.empty()) Advance(item.Data());
                                                          PlayRows();
                                                      }));
    }
}

void TaskUICtrl::ShowHelp(const TaskItem& item)
{
    taskHelp->SetText(item.Data()->TableData().helpText);
    Node* bubble = taskHelpBG->node;
    bubble->SetWorldPosition(item.helpButton->node->WorldPosition());
    // The bubble goes below the button, but stays within the window.
    Vec2 place = Anchored.get(*bubble);
    float room = (Size.get(*backGround).x - Size.get(*bubble).x) / 2;
    Anchored.set(*bubble, {std::clamp(place.x, -room, room), place.y - Size.get(*bubble).y / 2 - 30});
    bubble->SetActive(true);
}

void TaskUICtrl::Skip(const TaskItem& item)
{
    if (PlayerData::CurrentGem() < item.Data()->TableData().skipNeed) {
        CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
    } else {
        TaskModel::CompleteTaskWithDiamond(*item.Data());
    }
}

void TaskUICtrl::Close()
{
    ShrinkAway();
    // Rewards that found no room lie in loot balls. The first time, a tip tells the player to tap them.
    if (!OnIsland() || PlayerProfile::LoadFristGetTrophyBall()) return;
    const MapMgr::ObjectList* balls = MapMgr::GetMapObjectEntityListByID(TROPHY_BALL_ID);
    if (!balls || balls->empty()) return;
    for (MapObject* ball : *balls)
        ClickToCollectTip::Show(*ball, L10NMgr::GetText(Words::TapMe), SenceTipEnum::TextAndIcon);
    PlayerProfile::SaveFristGetTrophyBall(1);
}
