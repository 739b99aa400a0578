#include "game/features/tasks/TaskComponent.h"

#include "engine/input/Input.h"
#include "game/core/GlobalVariable.h"
#include "game/features/tasks/TaskModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/ImageExpansion.h"
#include "game/presentation/TipFly.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/TaskRows.h"
#include "game/ui/LayerDef.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(TaskComponent)

constexpr std::string_view Task_Icon_Completed = "icon_star_2_filled", Task_Icon_NotComplete = "icon_star_2_empty";

void TaskComponent::Created()
{
    taskButton->click.Add(this, [this] { Event_OnTaskButtonClick.Raise(); });
    taskTip->node->SetActive(false);
    TaskModel::Event_TaskInitializeOver().Add(this, [this] {
        // If the last map ended while a star was changing, the rest of its animation would be shown now.
        for (Image* star : activeTask) star->node->Remove(star->node->Get<FrameAnimation>());
        RefreshAllTask();
    });
    TaskModel::Event_TaskCountChanged().Add(this, &TaskComponent::OnCountChanged);
    TaskModel::Event_OneTaskCompleted().Add(this, &TaskComponent::OnCompleted);
    UIMgr::Event_UIHide().Add(this, [this](UIBase* panel) {
        if (panel->Name() == UIDef::TaskUI) RefreshAllTask();
        if (node->IsWithin(panel->node)) tipAnimationQueue.clear();  // the player leaves the map with these tasks
    });
    UIMgr::Event_UIShow().Add(this, [this](UIBase* panel) {
        if (panel->Name() == UIDef::TaskUI) tipAnimationQueue.clear();
    });
}

void TaskComponent::Update()
{
    if (tipAnimationQueue.empty() || playTipAnimation) return;
    TaskProgressMessage tip = std::move(tipAnimationQueue.front());
    tipAnimationQueue.pop_front();
    taskDes->SetText(tip.des);
    taskProgress->SetText(Format("{0}/<color=#FFCA28FF>{1}</color>", tip.currentCount, tip.totalCount));
    playTipAnimation = true;
    // OnEnded instead of OnComplete, because a reload of the game stops all animations.
    AnimMgr::PlayTaskTipAnimation(taskTip, taskProgress, nullptr).OnEnded(this, [this] {
        taskTip->node->SetActive(false);
        playTipAnimation = false;
    });
}

void TaskComponent::RefreshAllTask()
{
    const TaskModel::TaskList& tasks = TaskModel::CurrentTaskList();
    node->SetActive(!tasks.empty());
    if (tasks.empty()) return;

    for (size_t i = 0; i < activeTask.size(); i++) {
        activeTask[i]->node->SetActive(i < tasks.size());
        bool isDone = i < tasks.size() && tasks[i]->IsCompleted();
        activeTask[i]->sprite = ComUtil::GetSprite(isDone ? Task_Icon_Completed : Task_Icon_NotComplete);
    }
    if (std::ranges::any_of(tasks, [](const auto& task) { return task->IsCompleted(); })) {
        AnimMgr::PlayTaskStarAnimation(starBreath, 1.1f);
    } else {
        Tweens::Kill(starBreath);
        starBreath->SetScale(1);
    }
    auto waiting = std::ranges::count_if(tasks, [](const auto& task) { return task->CanRefresh(); });
    taskStarsText->SetText(engine::ToText(waiting));
    taskStarsText->node->Parent()->SetActive(waiting > 0 && OnIsland());
}

void TaskComponent::OnCountChanged(TaskGameData& task)
{
    if (!node->IsActiveInTree()) return;
    auto next = task.CurrentTipNeedValue();
    if (!next || *next > float(task.CurrentCount())) return;
    task.NextTip();
    tipAnimationQueue.push_back({task.TaskDes(), task.CurrentCount(), task.TotalCount()});
}

void TaskComponent::OnCompleted(TaskGameData& task)
{
    bool hasStar = node->IsActiveInTree() && !UIMgr::IsOpen(UIDef::TaskStarUI);
    if (hasStar) PlayFlyAnimation(task);
    // The flying star changes the button when it arrives.
    if (!hasStar || UIMgr::IsOpen(UIDef::TaskUI)) RefreshAllTask();
}

// A star flies from the player's finger to its place on the button.
void TaskComponent::PlayFlyAnimation(const TaskGameData& task)
{
    size_t place = std::clamp<size_t>(size_t(task.TableData().showPos), 1, activeTask.size()) - 1;
    Ref<Image> star = activeTask[place];
    auto arrive = [this, star](TipFly& flying) {
        VFXMgr::RemoveTrailVFX(flying.node);
        if (!star->node->IsActiveInTree()) return RefreshAllTask();  // a won chapter has hidden the button
        VFXMgr::PlayGetResourceVFX(star->node->WorldPosition(), SortingLayerDef::UI_EFFECT);
        ImageExpansion::PlayImageFrameAnimationKeepSize(star.Get(), FrameAnimation::Frames("Mission", 13), 26,
                                                        Alive(this, [this] { RefreshAllTask(); }));
    };
    AnimMgr::PlayTipFlyAnimation({.startPos = UIMgr::UICamera()->ScreenToWorld(engine::Input::PointerPlace()),
                                  .iconName = std::string(Task_Icon_Completed),
                                  .endPos = star->node->WorldPosition(),
                                  .callback = Alive(this, arrive)});
}
