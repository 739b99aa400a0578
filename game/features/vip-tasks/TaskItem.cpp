#include "game/features/vip-tasks/TaskItem.h"

#include "game/core/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TaskRows.h"

FIELDS(TaskItem, Component, top, taskImage, taskdescribe, progressSlider, progressText, rewardImage, helpButton,
       helpButtonImage, bottom, skipButton, diamondCount)

void TaskItem::SetData(const TaskData& task)
{
    taskImage->sprite = ComUtil::GetSprite(task.taskIcon);
    taskdescribe->SetText(L10NMgr::GetText(task.describe));
    progressSlider->SetValueWithOutAnimation(0);
    progressText->SetText(Format("0/{0}", task.count));
    if (task.reward.defaultLoot) rewardImage->sprite = ComUtil::GetSprite(task.reward.defaultLoot->itemIndex);
    diamondCount->SetText(engine::ToText(task.skipNeed));
    helpButton->node->SetActive(task.helpText != 0);
}
