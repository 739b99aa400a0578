#include "game/features/tasks/TaskStarUICtrl.h"

#include "game/core/PlayerData.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/PlayerModel.h"

FIELDS(TaskStarUICtrl, UIBase, describeText, light1, light2, light3, iconTrans)

constexpr int32_t starsCollectedText = 27300002;

void TaskStarUICtrl::OnCreate()
{
    AnimMgr::PlayRayRotationAnimation({.light1 = light1, .light2 = light2, .light3 = light3, .item = iconTrans});
}

void TaskStarUICtrl::OnShow()
{
    UIBase::OnShow();
    describeText->SetText(starsCollectedText, PlayerData::TaskStar(), PlayerModel::TotalTaskStar());
}
