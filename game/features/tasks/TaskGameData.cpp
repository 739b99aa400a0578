#include "game/features/tasks/TaskGameData.h"

#include <algorithm>

#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/TaskRows.h"

TaskGameData::TaskGameData(const TaskData& row) : tableData(&row)
{
    SetTotalCount(row.count);
    if (const MapObjectData* reward = row.reward.GetOutputResult()) rewardID = reward->id;
}

TaskGameData::TaskGameData(const TaskData& row, const LocallySaveTaskData& saved)
    : recordCount(saved.recordCount),
      tableData(&row),
      currentCount(saved.taskCount),
      isCompleted(saved.isCompleted),
      rewardID(saved.rewardID)
{
    SetTotalCount(row.count);
}

LocallySaveTaskData TaskGameData::Saved() const
{
    return {.taskID = tableData->id,
            .taskCount = currentCount,
            .isCompleted = isCompleted,
            .rewardID = rewardID,
            .recordCount = recordCount};
}

bool TaskGameData::IsOfIsland() const { return tableData->level == 0; }
bool TaskGameData::IsOfFestival() const { return tableData->level >= 10000 && tableData->level <= 19999; }
bool TaskGameData::CanRefresh() const { return isCompleted && tableData->nextTask != 0; }

void TaskGameData::SetCurrentCount(int32_t count)
{
    if (isCompleted) return;
    int32_t before = std::exchange(currentCount, std::clamp(count, 0, totalCount));
    Event_OnChangeTaskCount.Raise(*this, currentCount - before);
    if (currentCount < totalCount) return;
    isCompleted = true;
    Event_OnCompleteTask.Raise(*this);
}

void TaskGameData::SetTotalCount(int32_t count)
{
    totalCount = std::max(count, 0);
    tips.clear();
    const auto tipCount = size_t(std::min(totalCount, Task_Tip_Limit));
    const float step = totalCount > Task_Tip_Limit ? float(totalCount) / Task_Tip_Limit : 1;
    for (float at = step; tips.size() < tipCount; at += step) tips.push_back(at);
    auto next = std::ranges::find_if(tips, [this](float tip) { return tip > float(currentCount); });
    currentTipCount = size_t(next - tips.begin());
}

std::optional<float> TaskGameData::CurrentTipNeedValue() const
{
    if (currentTipCount >= tips.size()) return {};
    return tips[currentTipCount];
}

std::string TaskGameData::TaskDes() const
{
    std::string describe = L10NMgr::GetText(tableData->describe);
    if (tableData->tragetIndex) {
        const MapObjectData* target = TableDataMgr::GetSingleMapObjectData(tableData->tragetIndex);
        return target ? Format(describe, L10NMgr::GetText(target->name), target->level, tableData->count) : describe;
    }
    if (tableData->targetTag) return Format(describe, L10NMgr::GetText(tableData->tagText), 0, tableData->count);
    return Format(describe, tableData->count);
}

std::shared_ptr<const Sprite> TaskGameData::TargetSprite() const
{
    return tableData->tragetIndex ? ComUtil::GetSprite(tableData->tragetIndex)
                                  : ComUtil::GetSprite(tableData->taskIcon);
}
